const ADDRESS_LIFETIME_MS = 1000

/** Hands the user a file. Without a document or object addresses nothing happens. */
export function downloadFile(file: Blob, name: string): void {
  if (typeof document === 'undefined' || typeof URL.createObjectURL !== 'function') return
  const address = URL.createObjectURL(file)
  const link = document.createElement('a')
  link.href = address
  link.download = name
  link.hidden = true
  document.body.append(link)
  link.click()
  link.remove()
  window.setTimeout(() => URL.revokeObjectURL(address), ADDRESS_LIFETIME_MS)
}
