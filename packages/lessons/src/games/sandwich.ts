/*
 * Describes tunes by four two-valued features and requires a bread and a filling that differ in
 * enough of them. A level either lists its fillings or has one written from given degrees, and
 * checkLevel follows a separate branch for each. Both the check and sandwichSolution rest on
 * tuneFeatures and differingFeatures, and each gives differ its own default of 2, so the two
 * defaults must stay equal.
 */
import * as s from '../schema'
import {
  byLevel,
  checkSections,
  degree,
  degreesOf,
  findList,
  formSection,
  type GameNote,
  game,
  outsideLevel,
  type Report,
  soundingNotes,
  throughLevels,
  toGameNote,
  totalLength,
  type Way,
  withLevels,
} from './kit'

const sections = s.array(formSection).min(2).max(4).optional()

const levelSchema = s.strictObject({
  breads: sections,
  fillings: sections,
  write: s.int().min(3).max(6).optional(),
  degrees: s.array(degree).min(3).max(8).optional(),
  differ: s.int().min(1).max(3).optional(),
})
export type SandwichLevel = s.infer<typeof levelSchema>

/** What a child can hear of a tune at once, each in two values. */
export const SANDWICH_FEATURE_VALUES = {
  height: ['high', 'low'],
  speed: ['fast', 'slow'],
  length: ['long', 'short'],
  dir: ['up', 'down'],
} as const
export type SandwichFeature = keyof typeof SANDWICH_FEATURE_VALUES
export type TuneFeatures = {
  [Feature in SandwichFeature]: (typeof SANDWICH_FEATURE_VALUES)[Feature][number]
}
/**
 * differingFeatures compares just the features listed here, so one added to
 * SANDWICH_FEATURE_VALUES must be added here too.
 */
export const SANDWICH_FEATURES = ['height', 'speed', 'length', 'dir'] as const

/**
 * The ends decide first; only when they are equal does the balance of upward and downward steps
 * count, and a tie is rising. For 3 5 4 3 the steps are +1, -1, -1, so the tune falls.
 */
function isRising(degrees: number[]): boolean {
  const moves = degrees.slice(1).map((degree, i) => Math.sign(degree - degrees[i]))
  const wholeWay = degrees.length > 0 ? degrees[degrees.length - 1] - degrees[0] : 0
  const balance = moves.reduce((sum, move) => sum + move, 0)
  return wholeWay > 0 || (wholeWay === 0 && balance >= 0)
}

export function tuneFeatures(notes: GameNote[]): TuneFeatures {
  const tune = notes.map(toGameNote)
  const sounding = soundingNotes(tune)
  const degrees = degreesOf(sounding)
  // Divides by the number of sounding notes, with 0 for a silent tune, which therefore comes out
  // low, slow, short and up.
  const mean = (sum: number) => (sounding.length > 0 ? sum / sounding.length : 0)
  const meanDegree = mean(degrees.reduce((sum, degree) => sum + degree, 0))
  // Speed divides the sounding notes by the length of the whole tune, rests included, while length
  // averages the sounding notes alone. Two notes of length 2 give 2 / 4 = 0.5, slow, and a mean of
  // 2, long.
  return {
    height: meanDegree >= 4.5 ? 'high' : 'low',
    speed: sounding.length > 0 && sounding.length / totalLength(tune) >= 0.7 ? 'fast' : 'slow',
    length: mean(totalLength(sounding)) >= 1.5 ? 'long' : 'short',
    dir: isRising(degrees) ? 'up' : 'down',
  }
}

export function differingFeatures(a: TuneFeatures, b: TuneFeatures): SandwichFeature[] {
  return SANDWICH_FEATURES.filter((feature) => a[feature] !== b[feature])
}

function checkLevel(level: SandwichLevel, allowed: number[], report: Report) {
  const { breads, fillings, write, degrees, differ = 2 } = level
  if (!breads) return report('breads gerekir')
  const sections = [...breads, ...(fillings ?? [])]
  checkSections(sections, allowed, report)
  if (sections.some(({ notes }) => soundingNotes(notes.map(toGameNote)).length === 0))
    report('her bölümde çalan nota olmalı')
  // A filling yet to be written has no features to compare, so this branch checks only its
  // settings and returns before the pair test.
  if (write) {
    if (!degrees) report('write için degrees gerekir')
    if (fillings) report('write seviyesinde fillings olmaz')
    if (degrees && outsideLevel(degrees, allowed)) report('derece basamakta yok')
    if (differ === 3 && degrees && !(degrees.some((d) => d <= 4) && degrees.some((d) => d >= 5)))
      report('differ 3 için degrees hem alçak (<=4) hem yüksek (>=5) içermeli')
    return
  }
  if (!fillings) return report('fillings (ya da write) gerekir')
  if (degrees) report('degrees yalnız write ile')
  const fillingFeatures = fillings.map(({ notes }) => tuneFeatures(notes))
  const isApart = (bread: TuneFeatures) =>
    fillingFeatures.some((filling) => differingFeatures(bread, filling).length >= differ)
  if (!breads.some(({ notes }) => isApart(tuneFeatures(notes))))
    report('hiçbir ekmek-iç çifti differ kadar ayrılmıyor')
}

export const sandwichGame = game({
  schema: withLevels('sandwich', levelSchema),
  minutes: { first: 2.5, further: 1.5 },
  check: byLevel('seviye', checkLevel),
})

const long = (d: number) => ({ d, len: 2 })

/** A bread and a filling that differ enough; a written filling has notes of one length. */
export function sandwichSolution(level: SandwichLevel) {
  const { breads = [], fillings = [], write, degrees = [], differ = 2 } = level
  for (const bread of breads) {
    const features = tuneFeatures(bread.notes)
    const isApart = (filling: GameNote[]) =>
      differingFeatures(features, tuneFeatures(filling)).length >= differ
    // Four sounding notes of length 1 are fast and short (4 / 4 and 1); at length 2 they are slow
    // and long (4 / 8 and 2). The second search can therefore reach breads that the first cannot.
    const filling = write
      ? (findList(degrees, [write], isApart) ?? findList(degrees.map(long), [write], isApart))
      : fillings.map(({ notes }) => notes).find(isApart)
    if (filling) return { bread, filling }
  }
  return undefined
}

export const sandwichWay: Way<typeof sandwichGame> = (game) => throughLevels(game, sandwichSolution)
