/*
 * Makes staves and writes clef, key and time at their beginning. Keys with a name are left to the
 * library, while comma signs are written as text into room that was kept free for them. Each thing
 * added moves the start of the notes, so the order of the calls in `drawStaveStart` decides where
 * everything lands. `drawNarrowStart` uses the same steps on a stave without visible lines.
 */
import { keyAccidentalPosition, keyNameOf } from '../keySignature'
import type { KeySignature, StaffModel } from '../model'
import type { StaffContext } from './context'
import { Barline, Stave } from './library'
import { heightOf, signGlyph } from './notes'

export const AEU_KEY_SPACING = 15
const TIME_PADDING = 15

function aeuKeyWidth({ notation, accidentals }: KeySignature): number {
  return notation === 'aeu' ? AEU_KEY_SPACING * accidentals.length + 4 : 0
}

function drawAeuKeySignature(context: StaffContext, stave: Stave, model: StaffModel, x: number) {
  model.keySignature.accidentals.forEach(({ letter, accidental }, index) => {
    const position = keyAccidentalPosition(letter, accidental, model.clef)
    const y = heightOf(position, model.clef, stave)
    context.fillText(signGlyph(accidental), x + AEU_KEY_SPACING * index, y)
  })
}

export function createStave(x: number, y: number, width: number): Stave {
  const stave = new Stave(x, y, width)
  stave.setStyle({ strokeStyle: 'black' })
  stave.setDefaultLedgerLineStyle({ strokeStyle: 'black', lineWidth: 1.5 })
  return stave
}

/** Writes clef, key and, at the beginning of the piece, time; then draws the stave. */
export function drawStaveStart(
  context: StaffContext,
  stave: Stave,
  model: StaffModel,
  hasTime: boolean,
): void {
  stave.addClef(model.clef)
  const keyName = keyNameOf(model.keySignature)
  if (keyName && keyName !== 'C') stave.addKeySignature(keyName)
  // Taken before the time is added, so that comma signs begin right after the clef.
  const keyX = stave.getNoteStartX() + 5
  const keyWidth = aeuKeyWidth(model.keySignature)
  if (hasTime) {
    const { num, den } = model.timeSignature
    // The time moves right by the width of the comma signs: two of them take 34, which makes a
    // padding of 49. Without a time, the notes themselves are moved.
    stave.addTimeSignature(`${num}/${den}`, TIME_PADDING + keyWidth)
  } else if (keyWidth > 0) stave.setNoteStartX(stave.getNoteStartX() + keyWidth)
  stave.setContext(context).drawWithStyle()
  if (keyWidth > 0) drawAeuKeySignature(context, stave, model, keyX)
}

/** Writes clef, key and time over a stave's lines, condensed where the room is too narrow. */
export function drawNarrowStart(context: StaffContext, model: StaffModel, room: number): void {
  const start = new Stave(0, 0, room)
  start.setBegBarType(Barline.type.NONE).setEndBarType(Barline.type.NONE)
  start.setConfigForLines(Array.from({ length: 5 }, () => ({ visible: false })))
  const group: SVGElement = context.openGroup()
  drawStaveStart(context, start, model, true)
  context.closeGroup()
  // The stave begins at 0, so the start of its notes is the width used. If that is 100 and the
  // room 80, the group is scaled to 0.8 across, and heights stay as they are.
  const squeeze = room / start.getNoteStartX()
  if (squeeze < 1) group.setAttribute('transform', `scale(${squeeze} 1)`)
}
