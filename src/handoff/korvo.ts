/** The origin of a web address; nothing for any other text. */
export function webOrigin(address: string): string | null {
  try {
    const { protocol, origin } = new URL(address)
    return protocol === 'https:' || protocol === 'http:' ? origin : null
  } catch {
    return null
  }
}

/** Where Korvo is, when it isn't served beside this app. */
export function korvoPeerAddress(): string | null {
  const address: string = import.meta.env.VITE_KORVO_ADDRESS ?? ''
  return webOrigin(address) && address
}

/** Only windows of these origins may exchange pieces with this one. */
export function korvoAllowedOrigins(): string[] {
  const addresses: string = import.meta.env.VITE_KORVO_ORIGINS ?? ''
  return addresses.split(/[\s,]+/).flatMap((address) => webOrigin(address) ?? [])
}
