import { keyAccidentalOf } from '../keySignature'
import type { KeySignature, StaffItem, StaffKey } from '../model'

export type Sign = NonNullable<StaffKey['accidental']>

/**
 * The accidentals to draw for the keys of each item. One holds for its line or space until the bar
 * ends: it isn't repeated, and a later note without it needs a sign of its own.
 */
export function signsToDraw(
  items: readonly StaffItem[],
  keySignature: KeySignature,
): (Sign | null)[][] {
  const held = new Map<string, Sign>()
  const signOf = ({ letter, octave, accidental }: StaffKey): Sign | null => {
    const inKey = keyAccidentalOf(keySignature, letter) ?? 'n'
    const place = `${letter}${octave}`
    const wanted = accidental ?? inKey
    const isHeld = wanted === (held.get(place) ?? inKey)
    held.set(place, wanted)
    return isHeld ? null : wanted
  }
  return items.map((item) => (item.kind === 'chord' ? item.keys.map(signOf) : []))
}
