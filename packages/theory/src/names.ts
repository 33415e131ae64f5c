/*
 * Turns a pitch number into the text shown for it, and chooses a region and a naming from a
 * language tag. The naming's kind decides the path: pitch-class namings go through the staff
 * spelling, the two degree-based kinds through the pitch's place in the scale. Null means that the
 * naming has no name for the pitch, so callers have to handle it.
 */
import { namingById } from './catalog'
import { NATURAL_LETTERS } from './letters'
import { degreeOfPitch, resolveScale, tonicOf } from './scales'
import { spellPitch } from './spelling'
import type {
  CatalogNaming,
  CatalogScale,
  Locale,
  Names,
  NamingId,
  Region,
  ScaleLike,
} from './types'

/** The namings that the settings offer. */
export const NAMING_OPTIONS = ['solfege', 'letters', 'numbers'] as const satisfies NamingId[]

/**
 * An empty English name counts as absent too, so the Turkish one stands in.
 */
export function localizedName(row: { names: Names }, locale: Locale): string {
  return (locale === 'en' && row.names.en) || row.names.tr
}

/**
 * Just the first two characters count, so 'tr-TR' and 'TR' both match; null or undefined is not
 * Turkish.
 */
function isTurkish(language: string | null | undefined): boolean {
  return language?.slice(0, 2).toLowerCase() === 'tr'
}

export function regionForLanguage(language?: string | null): Region {
  return isTurkish(language) ? 'tr' : 'intl'
}

export function defaultNamingFor(language?: string | null): 'solfege' | 'letters' {
  return isTurkish(language) ? 'solfege' : 'letters'
}

/** Named as the staff writes it. */
function pitchClassName(
  p: number,
  scale: CatalogScale,
  tonic: number,
  naming: CatalogNaming,
): string | null {
  if (scale.system !== 'edo12') return null
  const { letter, alteration } = spellPitch(p, scale, tonic)
  // Zero alteration repeats the sign no times and leaves the bare name; 2 gives 'F♯♯'.
  const sign = alteration < 0 ? naming.flat : naming.sharp
  return naming.names[NATURAL_LETTERS.indexOf(letter)] + sign.repeat(Math.abs(alteration))
}

/** What a pitch is called; null when the naming has no name for it. */
export function noteNameFor(
  p: number,
  scale: ScaleLike,
  naming: string | CatalogNaming,
  locale: Locale = 'tr',
  tonic?: number | null,
): string | null {
  const scaleRow = resolveScale(scale)
  const home = tonic ?? tonicOf(scale)
  const namingRow = namingById(naming)
  if (namingRow.kind !== 'degree' && namingRow.kind !== 'scale-degree-names')
    return pitchClassName(p, scaleRow, home, namingRow)

  const { degree, inScale } = degreeOfPitch(p, scaleRow, home)
  // A pitch between two degrees is named after the lower one: 61 in major on 60 is '1↑'.
  if (namingRow.kind === 'degree') return inScale ? `${degree}` : `${degree}↑`
  const degreeNames = scaleRow.degreeNames?.[locale] ?? scaleRow.degreeNames?.tr
  return (inScale && degreeNames?.[degree - 1]) || null
}
