/*
 * Turns a staff into the text of an SVG file that carries its own glyph font.
 * `renderPieceStaffSvg` draws a piece in a container off the screen and passes the result to
 * `exportStaffSvg`, which works on a clone, so a picture on the page keeps its mark and size.
 */
import type { Piece } from '@tuvo/kiremo'
import { layoutStaff } from '../layout'
import { addSvgElement } from './context'
import { renderEngravedStaff } from './engraved'
import { GLYPH_FONT, glyphFontDataUrl, loadStaffFont } from './font'
import { PLAYING_CLASS } from './highlight'
import type { RenderedStaff } from './render'

const STAFF_EXPORT_WIDTH = 960

/** The picture as a file of its own. */
export async function exportStaffSvg({ svg, width, height }: RenderedStaff): Promise<string> {
  const copy = svg.cloneNode(true) as SVGSVGElement
  copy.setAttribute('width', String(width))
  copy.setAttribute('height', String(height))
  for (const playing of copy.querySelectorAll(`.${PLAYING_CLASS}`))
    playing.classList.remove(PLAYING_CLASS)

  const font = await glyphFontDataUrl()
  const rule = `@font-face{font-family:"${GLYPH_FONT}";src:url("${font}") format("woff2")}`
  copy.prepend(addSvgElement(copy, 'style', {}, rule))
  return `<?xml version="1.0" encoding="UTF-8"?>\n${new XMLSerializer().serializeToString(copy)}`
}

/** The whole piece as in print, drawn out of sight. */
export async function renderPieceStaffSvg(piece: Piece): Promise<string> {
  // Comes before any drawing, as notes measured in a fallback font would get other widths and
  // places.
  await loadStaffFont()
  const container = document.createElement('div')
  container.setAttribute('aria-hidden', 'true')
  Object.assign(container.style, {
    position: 'fixed',
    left: '-10000px',
    width: `${STAFF_EXPORT_WIDTH}px`,
  })
  document.body.append(container)
  try {
    const rendered = renderEngravedStaff(container, layoutStaff(piece), {
      mode: 'engraved',
      width: STAFF_EXPORT_WIDTH,
      showDegrees: true,
      cycleSteps: piece.time.cycleSteps,
    })
    // The await keeps the container in place until the file is written; it is removed after a
    // failure as well.
    return await exportStaffSvg(rendered)
  } finally {
    container.remove()
  }
}
