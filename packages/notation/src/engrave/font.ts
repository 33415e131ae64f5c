import fontUrl from '@vexflow-fonts/bravura/bravura.woff2?url'
import { VexFlow } from './library'

export const GLYPH_FONT = 'Bravura'

async function loadFontFace(): Promise<void> {
  if (typeof FontFace !== 'undefined') {
    const face = new FontFace(GLYPH_FONT, `url(${fontUrl})`, { display: 'block' })
    document.fonts.add(await face.load())
  }
  VexFlow.setFonts(GLYPH_FONT)
}

let loading: Promise<void> | undefined

/** Must be done before anything is measured. A failed load is tried again at the next call. */
export function loadStaffFont(): Promise<void> {
  loading ??= loadFontFace().catch((error: unknown) => {
    loading = undefined
    throw error
  })
  return loading
}

/** The font written into an address, for files that carry it along. */
export async function glyphFontDataUrl(): Promise<string> {
  const response = await fetch(fontUrl)
  if (!response.ok) throw new Error(`${GLYPH_FONT} okunamadı: ${response.status}`)
  const font = new Blob([await response.arrayBuffer()], { type: 'font/woff2' })
  return new Promise((resolve, reject) => {
    const reader = new FileReader()
    reader.onload = () => resolve(String(reader.result))
    reader.onerror = () => reject(reader.error)
    reader.readAsDataURL(font)
  })
}
