/*
 * Draws staves in a browser document and checks the resulting SVG by its measured boxes, classes
 * and markup. The font is loaded once before the tests, because the size of the notes depends on
 * it, and each test starts with a fresh host as the only child of the body. Pieces from `pieceOf`
 * pass through `layoutStaff` into `renderStaff`, except in the last test, where
 * `renderPieceStaffSvg` does the layout and brings its own container.
 */
import { timeOfCycle } from '@tuvo/theory'
import { beforeAll, beforeEach, expect, test } from 'vitest'
import { layoutStaff } from '..'
import { type Place, pieceOf } from '../testPiece'
import { exportStaffSvg, loadStaffFont, renderPieceStaffSvg, renderStaff } from '.'

const aligned = { mode: 'aligned', width: 800, showDegrees: true, cycleSteps: 16 } as const
const engraved = { ...aligned, mode: 'engraved' } as const
let host: HTMLElement

beforeAll(loadStaffFont)
beforeEach(() => {
  document.body.replaceChildren()
  host = document.body.appendChild(document.createElement('div'))
})

const notesIn = (element: Element) => [...element.querySelectorAll('[data-kind=chord]')]

test('note heads stand over the columns of their steps', () => {
  // Each place is a pitch, a step and a length, so these five notes fill one column each.
  const places: Place[] = [0, 2, 3, 7, 15].map((step) => [61 + step, step, 1])
  const { geometry, svg } = renderStaff(host, layoutStaff(pieceOf(places)), aligned)
  expect(geometry?.columnWidth).toBe(42)
  const left = svg.getBoundingClientRect().left
  const centers = notesIn(svg).map((note) => {
    const head = note.querySelector('.vf-notehead path')?.getBoundingClientRect()
    // A note whose head isn't found counts as 0, which fails the check below, as the smallest
    // centre expected there is 149.
    return head ? head.left + head.width / 2 - left : 0
  })
  expect(centers).toHaveLength(5)
  // The first column begins at 128, so the note on step 2 belongs at 128 + 2.5 * 42 = 233, give or
  // take half a pixel.
  places.forEach(([, step], i) => {
    expect(Math.abs(centers[i] - (128 + (step + 0.5) * 42))).toBeLessThan(0.5)
  })
})

test('the picture holds very high and very low notes, and measures wider than the page', () => {
  const far = pieceOf([
    [108, 0, 2],
    [24, 2, 2],
    [110, 8, 1],
    [61, 9, 1],
  ])
  // The second run asks for only 100 pixels, less than the engraved staff's minimum, so the
  // picture must grow to hold its measure.
  for (const options of [aligned, { ...engraved, width: 100 }]) {
    const { svg } = renderStaff(host, layoutStaff(far), options)
    const picture = svg.getBoundingClientRect()
    for (const shape of svg.querySelectorAll('path, rect')) {
      const { top, bottom, right } = shape.getBoundingClientRect()
      expect(top).toBeGreaterThanOrEqual(picture.top)
      expect(bottom).toBeLessThanOrEqual(picture.bottom)
      expect(right).toBeLessThanOrEqual(picture.right)
    }
  }
})

test('notes beyond all hearing do not make the picture endless', () => {
  // Both the pitches and the octave of a spelling have to be brought within drawable octaves, or
  // the ledger lines would decide the height.
  const endless = pieceOf([
    [1e12, 0, 2],
    [-1e12, 2, 2],
    [60, 4, 2, { spell: 'C999999' }],
  ])
  const { height } = renderStaff(host, layoutStaff(endless), aligned)
  expect(height).toBeLessThan(1000)
})

test('every length, rest and accidental can be drawn in either clef', () => {
  const lengths: Place[] = [
    [61, 0, 1],
    [70, 1, 3],
    [63, 5, 2],
    [63, 8, 6],
  ]
  const high = pieceOf(lengths)
  // Two octaves down, the same lengths and signs are tried in the low range.
  const low = pieceOf(lengths.map(([p, step, len]) => [p - 24, step, len]))
  const commas = { pitchSystem: 'edo53', scaleId: 'rast', tonic: 0 } as const
  // Steps of 4 commas climb from 0 to 56, just past an octave of 53.
  const rast = Array.from({ length: 15 }, (_, i): Place => [i * 4, i, 1])
  const pieces = [high, low, pieceOf([[60, 0, 16]]), pieceOf([]), pieceOf(rast, commas)]
  const odd = pieceOf(lengths, { time: timeOfCycle('c9'), tonic: 66 })
  for (const piece of [...pieces, odd]) {
    for (const options of [aligned, engraved]) {
      const { svg } = renderStaff(host, layoutStaff(piece), options)
      // This holds for the empty piece too, whose bar still has a rest to draw.
      expect(svg.querySelectorAll('[data-kind]')).not.toHaveLength(0)
    }
  }
})

test("a section's letter stands above a high first note, and within the picture", () => {
  const highest: Place[] = [
    [91, 0, 4],
    [60, 4, 12],
  ]
  const { svg } = renderStaff(host, layoutStaff(pieceOf(highest)), engraved)
  const letter = svg.querySelector('.rv-staff-section')!.getBoundingClientRect()
  expect(letter.bottom).toBeLessThan(notesIn(svg)[0].getBoundingClientRect().top + 2)
  expect(letter.top).toBeGreaterThanOrEqual(svg.getBoundingClientRect().top)
})

test('the sounding note is marked, but not in an exported file', async () => {
  const places: Place[] = [
    [60, 0, 4],
    [64, 4, 4],
  ]
  const sections = pieceOf(places).sections
  // B has the same two notes as A, so the list holds four notes, and step 5 of measure 1 falls on
  // the last.
  const piece = pieceOf(places, { sections: { ...sections, B: sections.A }, order: ['A', 'B'] })
  const rendered = renderStaff(host, layoutStaff(piece), engraved)
  const marked = () => notesIn(rendered.svg).map((note) => note.matches('.rv-staff-playing'))
  rendered.highlight(1, 5)
  expect(marked()).toEqual([false, false, false, true])
  rendered.highlight(0, 3)
  expect(marked()).toEqual([true, false, false, false])

  // The first note is still marked here, so the export itself has to take the mark off.
  const file = await exportStaffSvg(rendered)
  expect(file).not.toContain('rv-staff-playing')
  expect(new DOMParser().parseFromString(file, 'image/svg+xml').querySelector('parsererror')).toBe(
    null,
  )
  rendered.highlight(0, null)
  expect(marked()).not.toContain(true)
})

test('a piece becomes a picture of its own and leaves nothing behind', async () => {
  const file = await renderPieceStaffSvg(pieceOf([[60, 0, 4]]))
  expect(file).toMatch(/^<\?xml version="1.0" encoding="UTF-8"\?>\n<svg/)
  expect(file).toContain('src:url("data:font/woff2;base64,')
  // Only the host is left, so the container used for drawing has gone.
  expect(document.body.children).toHaveLength(1)
})
