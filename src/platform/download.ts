import { runsAsAppleApp } from './appleApp'

const ADDRESS_LIFETIME_MS = 1000

function download(file: Blob, name: string): void {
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

/** Hands the user a file. Without a document or object addresses nothing happens. */
export function downloadFile(file: Blob, name: string): void {
  if (typeof document === 'undefined' || typeof URL.createObjectURL !== 'function') return
  // When the app runs from an iPad's home screen, a download would open over it, with no way back.
  const files = [new File([file], name, { type: file.type })]
  if (!runsAsAppleApp() || !navigator.canShare?.({ files })) {
    download(file, name)
    return
  }
  navigator.share({ files }).catch((error: DOMException) => {
    const isClosed = error.name === 'AbortError'
    if (!isClosed) download(file, name)
  })
}
