/*
 * Rehearses the step scheduler without audio or real time. `rehearse` gives it a clock that stands
 * still until the test moves it, and logs what it reports through its callbacks. Unless a test
 * changes the time, a cycle has 16 steps of 0.1875 s, so 3 s. The expected times are therefore the
 * start at 10, plus an offset of 0.04 s, plus whole steps.
 */
import { createPiece, type Piece, type PieceNote, type SectionLetter } from '@tuvo/kiremo'
import { describe, expect, it } from 'vitest'
import { StepScheduler } from './scheduler'
import { stepSecondsFor } from './timing'

function note(step: number, len = 1): PieceNote {
  return { p: 60, step, len, vel: 96 }
}

function pieceOf(
  sections: Partial<Record<SectionLetter, PieceNote[]>>,
  given: Partial<Piece> = {},
) {
  // `given` is spread last, so it may override anything, the sections included.
  const lists = Object.entries(sections).map(([letter, melody]) => [letter, { melody, bass: [] }])
  return { ...createPiece(), sections: Object.fromEntries(lists), ...given } as Piece
}

/** A scheduler on a clock that the test moves, with everything it reports. */
function rehearse(piece: Piece) {
  // The callbacks read this object at each call, so a test can swap the piece or the click while
  // it plays. The clock starts at 10 so that times counted from zero would stand out.
  const stage = { piece, now: 10, hasClick: true }
  const log = {
    notes: [] as { at: number; duration: number; section: string }[],
    clicks: [] as { at: number; accent: boolean }[],
    sections: [] as string[],
    stops: 0,
  }
  const scheduler = new StepScheduler({
    getPiece: () => stage.piece,
    getNow: () => stage.now,
    isClickEnabled: () => stage.hasClick,
    onScheduleNote: (_, time, duration, section) => log.notes.push({ at: time, duration, section }),
    onScheduleClick: (time, accent) => log.clicks.push({ at: time, accent }),
    onSectionChange: (section, index) => log.sections.push(`${index}${section}`),
    onStop: () => {
      log.stops += 1
    },
  })
  /** Lets the clock run, ticking as a page timer does. */
  const run = (seconds: number, tickSec = 0.025) => {
    const until = stage.now + seconds
    // The clock moves before each tick and may end up to one tick past `until`.
    while (stage.now < until) {
      stage.now += tickSec
      scheduler.tick()
      scheduler.advanceVisualFrame()
    }
  }
  return { stage, log, scheduler, run }
}

/**
 * Times are sums of fractions such as 0.1875 and 0.04, so they are compared to nine digits.
 */
const near = (value: number) => expect.closeTo(value, 9)

describe('StepScheduler', () => {
  it('hands its first steps over at once, however late it starts', () => {
    const { log, scheduler } = rehearse(pieceOf({ A: [note(0), note(1)] }))
    scheduler.start('loop', { startOffsetSec: 0.3 })
    // No tick has run yet, so the note came from `start` itself. The second one, at 10.4875, must
    // not be there.
    expect(log.notes).toMatchObject([{ at: near(10.3) }])
  })

  it('plays the order once, section by section, and stops at its end', () => {
    const piece = pieceOf({ A: [note(0)], B: [note(4, 2)] }, { order: ['A', 'B', 'A'] })
    const { log, scheduler, run } = rehearse(piece)
    scheduler.start('sequence')
    // Brings the clock to about 19.0, just before the last section ends at 19.04; the next 0.1 s
    // passes that point.
    run(3 * 16 * 0.1875)
    expect(log.stops).toBe(0)
    run(0.1)
    expect(log.stops).toBe(1)
    expect(scheduler.isRunning()).toBe(false)
    expect(log.sections).toEqual(['0A', '1B', '2A'])
    // A note sounds for 92 % of its length: 0.1875 becomes 0.1725. B's note lies 16 + 4 = 20 steps
    // after the start, and the second A begins at 32.
    expect(log.notes).toEqual([
      { at: near(10.04), duration: near(0.1725), section: 'A' },
      { at: near(10.04 + 20 * 0.1875), duration: near(0.345), section: 'B' },
      { at: near(10.04 + 32 * 0.1875), duration: near(0.1725), section: 'A' },
    ])
  })

  it('plays the current section once or for ever', () => {
    const piece = pieceOf({ A: [note(0)], B: [note(0)] }, { order: ['A', 'B'], current: 'B' })
    const once = rehearse(piece)
    once.scheduler.start('once')
    once.run(10)
    expect(once.log.notes.map(({ section }) => section)).toEqual(['B'])
    expect(once.log.stops).toBe(1)

    const loop = rehearse(piece)
    loop.scheduler.start('loop')
    // A pass begins every 3 s, the tenth at 37.04. The clock stops near 39, before the eleventh at
    // 40.04.
    loop.run(29)
    expect(loop.log.notes.map(({ section }) => section)).toEqual(Array(10).fill('B'))
    loop.scheduler.stop()
    // Stopping twice must be reported once.
    loop.scheduler.stop()
    expect(loop.log.stops).toBe(1)
    expect(loop.scheduler.tick()).toEqual([])
  })

  it('keeps exact time when page timers come late', () => {
    const { log, scheduler, run } = rehearse(
      pieceOf({ A: Array.from({ length: 16 }, (_, i) => note(i)) }),
    )
    scheduler.start()
    // Ticks of 105 ms, about four times the usual gap; 30 s hold some 160 steps.
    run(30, 0.105)
    expect(log.notes.length).toBeGreaterThan(150)
    // Each expected time is multiplied out from the start, not added to the one before, so even a
    // small drift would show.
    expect(log.notes.map(({ at }) => at)).toEqual(
      log.notes.map((_, index) => near(10.04 + index * 0.1875)),
    )
  })

  it('clicks at every group, accents the cycle, and follows the switch', () => {
    const { stage, log, scheduler, run } = rehearse(pieceOf({ A: [note(0)] }))
    scheduler.start()
    // Stops at about 11.4, before the third group's click at 11.54 has been handed over.
    run(1.4)
    stage.hasClick = false
    run(5)
    expect(log.clicks).toEqual([
      { at: near(10.04), accent: true },
      { at: near(10.04 + 4 * 0.1875), accent: false },
    ])
  })

  it('takes a new tempo and a shorter cycle from the next step on', () => {
    const { stage, scheduler } = rehearse(pieceOf({ A: [note(3)] }))
    scheduler.start()
    // Moves the clock until a tick hands over a step. Returning just the first is enough, as a
    // tick of 25 ms is far shorter than a step.
    const nextStep = () => {
      let steps = scheduler.tick()
      while (steps.length === 0) {
        stage.now += 0.025
        steps = scheduler.tick()
      }
      return steps[0]
    }
    // Plays on until step 12 has been handed over, so the change below meets step 13.
    while (nextStep().step < 12);
    const time = { ...stage.piece.time, cycleSteps: 10, grouping: [5, 5] }
    stage.piece = { ...stage.piece, time: { ...time, tempo: { bpm: 160, per: '1/4' } } }
    const [first, second] = [nextStep(), nextStep()]
    // In a cycle of ten, step 13 becomes step 3, where the piece has its note.
    expect([first.step, second.step]).toEqual([3, 4])
    expect(first.notes).toHaveLength(1)
    // At 160 beats a quarter lasts 0.375 s and a sixteenth 0.09375 s, half of what it was.
    expect(second.time - first.time).toBeCloseTo(0.09375, 9)
  })

  it('finds the step nearest to what is heard', () => {
    const { stage, scheduler, run } = rehearse(pieceOf({}))
    expect(scheduler.nearestStepAt()).toBe(0)
    scheduler.start()
    // Half a step beyond step 15, the last of the cycle, and before the next cycle begins.
    run(15.5 * 0.1875 + 0.04)
    const lastStep = 10.04 + 15 * 0.1875
    const heardAt = (steps: number, latency = 0) =>
      scheduler.nearestStepAt(lastStep + steps * 0.1875 + latency, latency)
    // 0.6 of a step later the next step is nearer, and that is 0 of the new cycle; 0.6 earlier it
    // is 14. The last case is heard 0.2 s late, and with that latency taken off it is 15 again.
    expect([heardAt(0.4), heardAt(0.6), heardAt(-0.6), heardAt(0.4, 0.2)]).toEqual([15, 0, 14, 15])
    expect(stage.now).toBeGreaterThan(lastStep)
  })
})

// At 80 quarters a minute a quarter lasts 0.75 s and a sixteenth a fourth of that, 0.1875 s. A
// twelfth is a third of a quarter, hence 1 / 3 s at 60.
describe('stepSecondsFor', () => {
  it.each([
    ['1/16', 80, '1/4', 0.1875],
    ['1/8', 96, '1/4', 0.3125],
    ['1/8', 240, '1/8', 0.25],
    ['1/12', 60, '1/4', 1 / 3],
  ] as const)('%s at %i a %s lasts %f s', (stepValue, bpm, per, seconds) => {
    expect(stepSecondsFor(stepValue, { bpm, per })).toBeCloseTo(seconds, 12)
  })
})
