/*
 * Chooses the time grid on which clips are written as a piece. The shortest note picks the step,
 * the step turns the meter into a cycle and beat groups, and what doesn't fit falls back to a
 * plain value with a loss told in words. Ticks are brought to 960 a quarter note first, so clips
 * of different resolution compare alike.
 */
import type { PieceTime, StepValue } from '@tuvo/theory'
import type { KorvoClips } from './read'

const QUARTER_TICKS = 960
const LONGEST_CYCLE = 64
const FALLBACK_CYCLE = 16

interface GridStep {
  stepValue: StepValue
  /** At 960 a quarter note. */
  ticks: number
}

const sixteenth: GridStep = { stepValue: '1/16', ticks: QUARTER_TICKS / 4 }
const longerSteps: GridStep[] = [
  { stepValue: '1/4', ticks: QUARTER_TICKS },
  { stepValue: '1/8', ticks: QUARTER_TICKS / 2 },
]

/** The longest step in which a note of so many ticks, at 960 a quarter note, can be written. */
export function clipsStepValue(shortest: number): GridStep {
  // Relies on the longest step standing first: 960 gives quarters, 700 eighths, 300 sixteenths.
  return longerSteps.find(({ ticks }) => shortest >= ticks) ?? sixteenth
}

export interface ClipsGrid {
  time: PieceTime
  /** Korvo's ticks as steps, not rounded. */
  toSteps(ticks: number): number
  losses: string[]
}

/** Steps, cycle, beat groups and tempo for the clips, and what had to be changed in them. */
export function gridForClips({ ppq, tempo, meter, tracks }: KorvoClips): ClipsGrid {
  const scaled = (ticks: number) => (ticks * QUARTER_TICKS) / ppq
  const notes = tracks.flatMap(({ clips }) => clips.flatMap((clip) => clip.notes))
  // Without notes the start value is a sixteenth; infinity would choose quarters for empty clips.
  const shortest = notes.reduce(
    (least, { durationTicks }) => Math.min(least, scaled(durationTicks)),
    notes.length > 0 ? Number.POSITIVE_INFINITY : sixteenth.ticks,
  )
  const step = clipsStepValue(shortest)
  // Steps in one beat of the meter: in 7/8 on eighths 3840 / 8 / 480 = 1, but 0.5 on quarters.
  const beatSteps = (QUARTER_TICKS * 4) / meter.den / step.ticks

  const measure = meter.num * beatSteps
  const fits = Number.isInteger(measure) && measure >= 1 && measure <= LONGEST_CYCLE
  const cycleSteps = fits ? measure : FALLBACK_CYCLE

  const groups = meter.groups.map((beats) => Math.round(beats * beatSteps))
  // Rounded groups may vanish or no longer fill the cycle; then the cycle becomes one group.
  const isGrouped =
    groups.every((steps) => steps > 0) &&
    groups.reduce((sum, steps) => sum + steps, 0) === cycleSteps

  // Also rounds to a whole number, so 120.5 becomes 121 and is reported.
  const bpm = Math.min(400, Math.max(20, Math.round(tempo.bpm)))
  return {
    time: {
      stepValue: step.stepValue,
      cycleSteps,
      grouping: isGrouped ? groups : [cycleSteps],
      tempo: { bpm, per: '1/4' },
      swing: 0,
    },
    toSteps: (ticks) => scaled(ticks) / step.ticks,
    losses: [
      ...(shortest < step.ticks ? ['adım değerinden kısa notalar 1/16 ızgaraya yuvarlandı'] : []),
      ...(fits ? [] : ['ölçü uzunluğu adıma sığmıyor, 16 adımlı döngü kullanıldı']),
      ...(isGrouped ? [] : [`gruplama [${meter.groups.join(',')}] adıma aktarılamadı`]),
      ...(bpm === tempo.bpm ? [] : [`tempo ${tempo.bpm} ${bpm}'e kırpıldı`]),
    ],
  }
}
