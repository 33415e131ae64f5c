/*
 * Resolves whatever names or describes a scale to a catalogue row, and converts between pitches
 * and degrees with it. Both conversions measure from a tonic: the one passed in, else the
 * description's own, else the row's default. They refuse scales without degrees, and for pitches
 * in the scale they are each other's inverse.
 */
import { FULL_CATALOG, pitchSystemById, rowById } from './catalog'
import type {
  CatalogScale,
  DegreePosition,
  PitchSystemId,
  ScaleDescription,
  ScaleLike,
} from './types'

/**
 * Tells the two object forms apart by three keys; an object lacking one of them is treated as a
 * description.
 */
function isRow(scale: CatalogScale | ScaleDescription): scale is CatalogScale {
  return 'names' in scale && 'region' in scale && 'status' in scale
}

function hasSameDegrees(scale: CatalogScale, degrees: number[]): boolean {
  return (
    scale.degrees.length === degrees.length && scale.degrees.every((step, i) => step === degrees[i])
  )
}

const systemOfKind: Record<CatalogScale['kind'], PitchSystemId> = {
  scale: 'edo12',
  makam: 'edo53',
  maqam: 'edo24',
}

/**
 * The kind picks the pitch system unless one is given, and the system supplies the octave and the
 * fallback tonic, 60 for edo12 and 0 otherwise. The degrees are copied, so later changes to the
 * description do not reach the row.
 */
function customScale(description: ScaleDescription): CatalogScale {
  const { id } = description
  const kind =
    description.kind === 'makam' || description.kind === 'maqam' ? description.kind : 'scale'
  const system = description.system ?? systemOfKind[kind]
  return {
    id: id ?? description.kind ?? 'custom',
    kind,
    system,
    names: id ? { tr: id, en: id } : { tr: 'Özel', en: 'Custom' },
    degrees: [...description.degrees],
    octave: description.octave ?? pitchSystemById(system).octave,
    defaultTonic: description.tonic ?? description.defaultTonic ?? (system === 'edo12' ? 60 : 0),
    region: ['tr', 'intl'],
    status: 'approved',
  }
}

/** The row of an id or of a description as piece files carry it; a row comes back unchanged. */
export function resolveScale(scale: ScaleLike): CatalogScale {
  if (typeof scale === 'string') return rowById(FULL_CATALOG.scales, scale, 'Bilinmeyen dizi')
  if (isRow(scale)) return scale
  const { scales } = FULL_CATALOG
  // The id is tried first, but a row without degrees does not count, so that the description's own
  // degrees can decide. Next comes the first row with equal degrees, and last a custom row.
  return (
    scales.find((row) => row.id === scale.id && row.degrees.length > 0) ??
    scales.find((row) => hasSameDegrees(row, scale.degrees)) ??
    customScale(scale)
  )
}

/** The pitch of degree 1 when a piece chooses none. */
export function tonicOf(scale: ScaleLike): number {
  // Only a description can carry a tonic of its own; ids and rows fall through to the default.
  const ownTonic = typeof scale === 'object' && 'tonic' in scale ? scale.tonic : undefined
  return ownTonic ?? resolveScale(scale).defaultTonic
}

export function demandDegrees(scale: CatalogScale): void {
  if (scale.degrees.length === 0)
    throw new RangeError(`${scale.id}: dizi değeri yok (TODO(kurucu))`)
}

export function degreeOfPitch(p: number, scale: ScaleLike, tonic?: number | null): DegreePosition {
  const row = resolveScale(scale)
  demandDegrees(row)
  const offset = p - (tonic ?? tonicOf(scale))
  // Rounding down, not towards zero, keeps rest between 0 and octave - 1 below the tonic too: 59
  // on 60 gives octave -1, rest 11.
  const octave = Math.floor(offset / row.octave)
  const rest = offset - octave * row.octave
  // Counting the steps not above rest gives the nearest degree at or below it. This relies on
  // degrees that rise from 0, so that at least one is counted.
  const degree = row.degrees.filter((step) => step <= rest).length
  const inScale = row.degrees[degree - 1] === rest
  const position = { degree, octave, inScale }
  // The extra field appears only when the scale was passed as an id; rows and descriptions get the
  // plain position.
  return typeof scale === 'string' && !inScale ? { ...position, nearestLower: degree } : position
}

export function pitchOfDegree(
  degree: number,
  octave: number,
  scale: ScaleLike,
  tonic?: number | null,
): number {
  const row = resolveScale(scale)
  demandDegrees(row)
  // Anything but a whole number from 1 to the length reads undefined here, so 0, 8 and 2.5 are
  // refused alike in a seven-note scale.
  const step = row.degrees[degree - 1]
  if (step === undefined)
    throw new RangeError(`${row.id}: derece ${degree} yok (1–${row.degrees.length})`)
  return (tonic ?? tonicOf(scale)) + octave * row.octave + step
}
