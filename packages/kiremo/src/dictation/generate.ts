import { cycleById, type LevelId } from '@tuvo/theory'
import { pickRandom, type Random } from '../random'
import { degreeRows, homeRow } from './rows'
import type { DictationNote } from './set'

export interface DictationSettings {
  level: LevelId
  scaleId: string
  cycleId: string
  /** Twice as many notes, at the levels that are ready for them. */
  enrich?: boolean
}

const ONSET_CHANCE = 0.45
const LONGEST_BEAT = 2

/** A rhythm on the home note. */
export function generateHomeRhythm(settings: DictationSettings, random: Random): DictationNote[] {
  const { steps } = cycleById(settings.cycleId)
  const { p } = homeRow(degreeRows(settings.level, settings.scaleId))
  const onsets = Array.from({ length: steps }, (_, step) => step).filter(
    (step) => step === 0 || random() < ONSET_CHANCE,
  )
  return onsets.map((step, index) => {
    const next = onsets[index + 1] ?? steps
    return { p, step, len: Math.min(next - step, LONGEST_BEAT) }
  })
}

/** Whether a level's children are ready for more notes. */
export function canEnrich(level: string): boolean {
  return level === 'ravelo' || level === 'kopru'
}

function halves(steps: number): number[] {
  const first = Math.floor(steps / 2)
  return first > 0 ? [first, steps - first] : [steps]
}

/** A melody with a note on each beat group, which comes home at the end. */
export function generateDictationMelody(
  settings: DictationSettings,
  random: Random,
): DictationNote[] {
  const { grouping } = cycleById(settings.cycleId)
  const rows = degreeRows(settings.level, settings.scaleId)
  const home = homeRow(rows)
  const isRich = settings.enrich && canEnrich(settings.level)
  const lengths = isRich ? grouping.flatMap(halves) : grouping
  let step = 0
  return lengths.map((len, index) => {
    const { p } = index === lengths.length - 1 ? home : pickRandom(random, rows)
    const note = { p, step, len }
    step += len
    return note
  })
}

export function generateDictationNotes(
  settings: DictationSettings,
  random: Random,
): DictationNote[] {
  const generate = settings.level === 'kutu' ? generateHomeRhythm : generateDictationMelody
  return generate(settings, random)
}
