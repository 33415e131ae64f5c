/*
 * Draws a whole piece as lines of measures, one below the other, in a single SVG. The widths the
 * measures want are broken into lines, and `drawLine` draws each line and answers the height by
 * which the next one moves down. A line is drawn at its plain height first and then shifted as a
 * group, since only the drawn notes tell how much room they need above. The drawn measures are
 * gathered in the order of the model, so the highlighter can find them by index.
 */
import { measureWidth } from '../measure'
import type { StaffMeasure, StaffModel } from '../model'
import { addSvgElement, openStaffContext, type StaffContext, setPictureSize } from './context'
import { drawDegreeLabels } from './degrees'
import { degreesTop, riseAbove } from './extent'
import { highlighter } from './highlight'
import { Barline, type Stave } from './library'
import { breakStaffLines } from './lines'
import { type DrawnMeasure, drawMeasure } from './measure'
import type { StaffRenderer } from './render'
import { AEU_KEY_SPACING, createStave, drawStaveStart } from './staveStart'

/**
 * The height of a line whose notes need no extra room; `drawLine` adds what high notes, low notes
 * and degree labels take.
 */
const LINE_HEIGHT = 150
const MARGIN = 8
const MIN_WIDTH = 320

/** What clef, key and time take from the first measure of a line. */
function lineStartExtra({ keySignature }: StaffModel): number {
  // Three signs in the key give 22 + 40 + 45 + 26 = 133. The time is counted for every line,
  // though only the first shows it, so that one number serves all line breaks.
  return 22 + 40 + AEU_KEY_SPACING * keySignature.accidentals.length + 26
}

const LETTER_SHIFT = -2
/** At the beginning of a line the letter keeps clear of clef and key. */
const LETTER_SHIFT_AFTER_CLEF = 8
const LETTER_SIZE = 12

/** Writes a section's letter above the stave and its first note, and answers where it begins. */
function writeSectionLetter(
  parent: Element,
  stave: Stave,
  { notes }: DrawnMeasure,
  letter: string,
  shift: number,
): number {
  const x = stave.getNoteStartX() + shift
  // Only notes that begin left of the letter's right edge can push it up.
  const below = notes
    .map((note) => note.getBoundingBox())
    .filter((box) => box.getX() < x + LETTER_SIZE)
  // With the top line at 50 and a note reaching up to 30, the baseline is min(40, 26) = 26, and
  // the answer is 14.
  const y = Math.min(stave.getYForLine(0) - 10, ...below.map((box) => box.getY() - 4))
  const place = {
    class: 'rv-staff-section',
    x,
    y,
    stroke: 'none',
    'font-family': 'system-ui, sans-serif',
    'font-size': LETTER_SIZE,
    'font-weight': 'bold',
  }
  addSvgElement(parent, 'text', place, letter)
  return y - LETTER_SIZE
}

interface PlacedMeasure {
  measure: StaffMeasure
  x: number
  width: number
}

interface LineSettings {
  y: number
  isFirst: boolean
  isLast: boolean
  showDegrees: boolean
}

/** Draws one line and answers its height. */
function drawLine(
  context: StaffContext,
  model: StaffModel,
  measures: readonly PlacedMeasure[],
  { y, isFirst, isLast, showDegrees }: LineSettings,
): { drawn: DrawnMeasure[]; height: number } {
  // Staves, notes, letters and labels all go into this group, so one shift moves them together.
  const line: SVGElement = context.openGroup()
  const staves = measures.map(({ x, width }) => createStave(x, y, width))
  if (isLast) staves[staves.length - 1].setEndBarType(Barline.type.END)
  const letterTops: number[] = []
  const drawn = measures.map(({ measure }, i) => {
    const stave = staves[i]
    // Clef and key move the start of the notes, so they must be in place before the width is taken
    // below.
    if (i === 0) drawStaveStart(context, stave, model, isFirst)
    else stave.setContext(context).drawWithStyle()
    const width = stave.getNoteEndX() - stave.getNoteStartX() - 14
    const drawnMeasure = drawMeasure(context, stave, model, measure, width)
    const shift = i === 0 ? LETTER_SHIFT_AFTER_CLEF : LETTER_SHIFT
    letterTops.push(writeSectionLetter(line, stave, drawnMeasure, measure.section, shift))
    return drawnMeasure
  })

  const labelsTop = degreesTop(staves[0], drawn)
  const labelsHeight = showDegrees ? drawDegreeLabels(line, drawn, labelsTop) : 0
  context.closeGroup()

  // All these heights are from before the shift. A letter whose top is 12 above y asks for a rise
  // of 12.
  const rise = Math.max(riseAbove(y, drawn), ...letterTops.map((top) => Math.ceil(y - top)))
  if (rise > 0) line.setAttribute('transform', `translate(0 ${rise})`)
  // The difference of the two `degreesTop` values is how far low notes push the labels down. A
  // rise of 12, a push of 20 and labels of 18 make 12 + 20 + 150 + 18 = 200.
  return {
    drawn,
    height: rise + labelsTop - degreesTop(staves[0], []) + LINE_HEIGHT + labelsHeight,
  }
}

/** All measures in lines, as in print. */
export const renderEngravedStaff: StaffRenderer = (container, model, options) => {
  const context = openStaffContext(container)
  const startRoom = lineStartExtra(model)
  const wanted = model.measures.map((measure) => measureWidth(measure.items))
  // A measure that is wider than the page makes the picture wider.
  const widestLine = startRoom + Math.max(0, ...wanted) + 2 * MARGIN
  const width = Math.max(MIN_WIDTH, options.width, widestLine)
  const lines = breakStaffLines(wanted, width - 2 * MARGIN, startRoom)

  const drawn: DrawnMeasure[] = []
  let y = 6
  lines.forEach((widths, index) => {
    let x = MARGIN
    const placed = widths.map((measureRoom, i) => {
      // The line breaker leaves the start room out of its widths, so the first measure gets it
      // back here.
      const ownWidth = i === 0 ? measureRoom + startRoom : measureRoom
      // `drawn` grows only after a line is finished, so its length is the index of this line's
      // first measure.
      const place = { measure: model.measures[drawn.length + i], x, width: ownWidth }
      x += ownWidth
      return place
    })
    const line = drawLine(context, model, placed, {
      y,
      isFirst: index === 0,
      isLast: index === lines.length - 1,
      showDegrees: options.showDegrees,
    })
    drawn.push(...line.drawn)
    y += line.height
  })

  const { svg } = context
  const height = y + 10
  setPictureSize(svg, width, height)
  const highlight = highlighter(drawn, options.cycleSteps)
  return { svg, width, height, geometry: null, highlight }
}
