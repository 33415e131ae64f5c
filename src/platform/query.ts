/** A parameter of the address; nothing when it is absent or empty. */
export function readQuery(name: string): string | null {
  return new URLSearchParams(window.location.search).get(name) || null
}

/** Takes a parameter out of the address without reloading or a new history entry. */
export function removeQuery(name: string): void {
  const address = new URL(window.location.href)
  address.searchParams.delete(name)
  window.history.replaceState(window.history.state, '', address)
}
