/*
 * Draws a coloured box with a number under the notes for each of their degrees. Labels are
 * gathered from all measures first, because one pair of chords that overlaps makes the whole row
 * switch from side by side to stacked. The height it answers grows with the number of layers, so
 * the caller can make room.
 */
import { colorOfDegree } from '@tuvo/theory'
import { addSvgElement } from './context'
import { type DrawnMeasure, headCenter } from './measure'

const BAND_HEIGHT = 26
const BOX_SIZE = 15
const BOX_SPACING = 16
const DARK_INK = '#1B1640'

interface ChordLabel {
  center: number
  degrees: number[]
}

function labelsOf({ items, notes }: DrawnMeasure): ChordLabel[] {
  // Items and drawn notes share their index; anything but a chord gets no label.
  return items.flatMap((item, i) =>
    item.kind === 'chord' ? [{ center: headCenter(notes[i]), degrees: item.degreeLabels }] : [],
  )
}

function halfWidth({ degrees }: ChordLabel): number {
  // Three degrees take 16 * 2 + 15 = 47, so half is 23.5.
  return (BOX_SPACING * (degrees.length - 1) + BOX_SIZE) / 2
}

function touchNext(label: ChordLabel, index: number, all: readonly ChordLabel[]): boolean {
  const next = all[index + 1]
  // Two single stones never cause stacking, however close they stand, since it would not make them
  // narrower. The last label has no next one and does not count.
  const isChord = next && Math.max(label.degrees.length, next.degrees.length) > 1
  return isChord && label.center + halfWidth(label) > next.center - halfWidth(next)
}

function addBox(parent: Element, degree: number, x: number, y: number): void {
  // A degree outside 1 to 7 gets the colour for null and a question mark.
  const isKnown = degree >= 1 && degree <= 7
  const color = colorOfDegree(isKnown ? degree : null)
  addSvgElement(parent, 'rect', {
    x,
    y,
    width: BOX_SIZE,
    height: BOX_SIZE,
    rx: 4,
    fill: color.hex,
    stroke: 'none',
  })
  const label = {
    x: x + BOX_SIZE / 2,
    y: y + 11.5,
    fill: isKnown ? color.textColor : DARK_INK,
    stroke: 'none',
    'font-family': 'system-ui, sans-serif',
    'font-size': 11,
    'font-weight': 'bold',
    'text-anchor': 'middle',
  }
  addSvgElement(parent, 'text', label, isKnown ? String(degree) : '?')
}

/**
 * Draws the colours of the stones under their notes: those of a chord side by side or, where
 * chords stand too close for that, one above the other. Answers the height this takes.
 */
export function drawDegreeLabels(
  parent: Element,
  measures: readonly DrawnMeasure[],
  y: number,
): number {
  const group = addSvgElement(parent, 'g', { class: 'rv-staff-degrees' })
  const labels = measures.flatMap(labelsOf)
  const isStacked = labels.some(touchNext)
  // Without labels nothing touches, so the maximum is never taken of an empty list.
  const layers = isStacked ? Math.max(...labels.map(({ degrees }) => degrees.length)) : 1
  for (const label of labels) {
    const left = label.center - (isStacked ? BOX_SIZE / 2 : halfWidth(label))
    label.degrees.forEach((degree, key) => {
      // The first degree lies lowest: of three, it is drawn at y + 32 and the last at y.
      if (isStacked) addBox(group, degree, left, y + BOX_SPACING * (label.degrees.length - 1 - key))
      else addBox(group, degree, left + BOX_SPACING * key, y)
    })
  }
  // One layer takes 26, three take 26 + 32 = 58.
  return BAND_HEIGHT + BOX_SPACING * (layers - 1)
}
