/*
 * Sets out what each level shows and offers: its rows, cycles, scales, notation and features. Two
 * small helpers write the offers, either for both regions or for one. The order within an offer
 * list matters, since lookups by level return rows in that order.
 */
import type { CatalogLevel, LevelOffer, Region } from '../types'

/**
 * Leaving the region out is what makes an offer hold everywhere. The generic Id keeps the literal
 * ids in the type instead of widening them to string.
 */
const offers = <Id extends string>(...ids: Id[]): LevelOffer<Id>[] => ids.map((id) => ({ id }))
const offersIn = <Id extends string>(region: Region, ...ids: Id[]): LevelOffer<Id>[] =>
  ids.map((id) => ({ id, region }))

/**
 * Written out by hand, so a new cycle has to be added here as well. Three levels share this one
 * array, and a change made to it in place would show in all of them.
 */
const everyCycle = offers('c8', 'c16', 'c12', 'c6', 'c5', 'c7', 'c9')

/**
 * An offer can name a scale that is not shown yet: huseyni stands here, but scalesForLevel leaves
 * it out while it has no degrees. A row's own region list counts too, so the maqams offered by
 * yazar without a region still appear only in 'intl'. In tamkoma, rast is listed once per region
 * because each region has its own list.
 */
export const levels: CatalogLevel[] = [
  {
    id: 'kutu',
    names: { tr: 'Kutu' },
    rows: { mode: 'degrees', degrees: [1, 3, 5], upper: false },
    cycles: offers('c8'),
    scales: offers('major', 'minor'),
    notation: 'off',
    features: ['return-home', 'rhythm-dictation', 'sections'],
    status: 'approved',
  },
  {
    id: 'satir',
    names: { tr: 'Satır' },
    rows: { mode: 'degrees', degrees: [1, 2, 3, 4, 5], upper: false },
    cycles: [...offers('c8', 'c16', 'c9'), ...offersIn('intl', 'c12', 'c6')],
    scales: offers('major', 'minor'),
    notation: 'faint',
    features: ['melody-dictation', 'write-while-playing'],
    status: 'approved',
  },
  {
    id: 'ravelo',
    names: { tr: 'Ravelo' },
    rows: { mode: 'degrees', degrees: [1, 2, 3, 4, 5, 6, 7], upper: true },
    cycles: offers('c16', 'c12', 'c6', 'c7', 'c9'),
    scales: offers('major', 'minor', 'harmonic-minor'),
    notation: 'open-aligned',
    features: ['transpose', 'switch-scale', 'two-tracks'],
    status: 'approved',
  },
  {
    id: 'kopru',
    names: { tr: 'Köprü' },
    rows: { mode: 'degrees', degrees: [1, 2, 3, 4, 5, 6, 7], upper: true },
    cycles: everyCycle,
    scales: [
      ...offers('major', 'minor', 'harmonic-minor'),
      ...offersIn('tr', 'rast'),
      ...offers('dorian', 'mixolydian', 'lydian', 'phrygian'),
      ...offersIn('intl', 'pentatonic-major', 'pentatonic-minor', 'blues'),
    ],
    notation: 'open-aligned-or-writing',
    features: ['usul-strip-tr', 'modes-tr', 'notation-writing'],
    status: 'approved',
  },
  {
    id: 'tamkoma',
    names: { tr: 'Tam koma' },
    rows: { mode: 'all-steps' },
    cycles: everyCycle,
    scales: [
      ...offersIn('tr', 'rast', 'huseyni', 'nihavend', 'ussak', 'hicaz', 'kurdilihicazkar'),
      ...offersIn('intl', 'rast', 'maqam-rast', 'maqam-bayati'),
    ],
    notation: 'open',
    features: ['full-koma-view'],
    status: 'approved',
  },
  {
    id: 'yazar',
    names: { tr: 'Yazar' },
    rows: { mode: 'scale', upper: true },
    cycles: everyCycle,
    scales: offers(
      'major',
      'minor',
      'harmonic-minor',
      'dorian',
      'phrygian',
      'lydian',
      'mixolydian',
      'pentatonic-major',
      'pentatonic-minor',
      'blues',
      'rast',
      'huseyni',
      'nihavend',
      'ussak',
      'hicaz',
      'kurdilihicazkar',
      'maqam-rast',
      'maqam-bayati',
    ),
    notation: 'open',
    features: ['export-package', 'open-in-korvo'],
    status: 'approved',
  },
]
