import { mapTimeline, WAGON_LENGTHS } from '@tuvo/lessons'
import type { Child } from '../child'
import { countTo, offeredTunes, padsOf, type Ways } from './way'

/** How long a child takes to answer a light: now longer, now shorter. */
const REACTIONS_MS = [150, 400, 275]

/** The page's time at which a run begins, once it is known. */
const zeroOf = (child: Child) =>
  child.until('the run', async () => Number(await child.sees('zero')))

/** Touches a pad at these times of a run, in milliseconds from its beginning. */
async function keepTime(child: Child, toy: string, times: number[]) {
  const zero = await zeroOf(child)
  await child.touchInTime(times.map((ms) => ({ ms: zero + ms, toy })))
}

/** Answers each light of a run, which asks for a touch on the pad of its sound. */
async function answerLights(child: Child, sounds: { toy: string }[]) {
  const due: { ms: number; toy: string }[] = []
  for (let next = 0; ['count', 'run'].includes(await child.sees('phase')); await child.wait(20)) {
    const now = await child.now()
    if ((await child.seesLit()) >= next) {
      due.push({ ms: now + REACTIONS_MS[next % REACTIONS_MS.length], toy: sounds[next].toy })
      next += 1
    }
    if (due[0]?.ms <= now) await child.touchInTime([due.shift()!])
  }
}

/** The sounds of a run, each with its time and its pad. */
async function soundsOf(child: Child, padOf: (degree: string) => string) {
  const zero = await zeroOf(child)
  return (await child.seesList('targets')).map((target) => {
    const [ms, degree] = target.split(':')
    return { ms: zero + Number(ms), toy: padOf(degree) }
  })
}

/**
 * Touches the pad of every sound of a run in time. Where nothing may move, the child doesn't see
 * the sounds coming, and waits for their lights.
 */
async function meetSounds(child: Child, padOf: (degree: string) => string) {
  const sounds = await soundsOf(child, padOf)
  if (await child.isStill()) await answerLights(child, sounds)
  else await child.touchInTime(sounds)
}

/** Games in which it matters when a child touches. */
export const inTime = {
  async applause(child, { tune, loud }) {
    if (!tune) await child.touch((await offeredTunes(child, 'applause')).first())
    await child.touch('yol-applause-start')
    const padOf = (degree: string) => `yol-pad-${degree}`
    if (loud !== 'end') return meetSounds(child, padOf)
    const sounds = await soundsOf(child, padOf)
    const end = Math.ceil((2 / 3) * sounds.length)
    const pedal = { ms: sounds[end].ms - 400, toy: 'yol-applause-pedal' }
    await child.touchInTime([...sounds.slice(0, end), pedal, ...sounds.slice(end)])
  },
  async clap(child, { pattern }, { squareMs }) {
    await child.touch('yol-clap-listen')
    await child.untilSeen('stage', 'yours')
    const now = await child.now()
    const claps = countTo(pattern.length).map((clap) => {
      const squares = pattern.slice(0, clap).reduce((sum, length) => sum + length, 0)
      return { ms: now + 600 + squares * squareMs, toy: 'yol-clap-pad' }
    })
    await child.touchInTime(claps)
  },
  async countin(child, { keep = 8 }) {
    await child.touch('yol-countin-start')
    const beatMs = Number(await child.sees('beat'))
    const beats = countTo(keep).map((beat) => beat * beatMs)
    await keepTime(child, 'yol-countin-pad', beats)
  },
  async freeze(child, { pattern }) {
    await child.touch('yol-freeze-start')
    const beatMs = Number(await child.sees('beat'))
    const beats = pattern.flatMap((sounds, beat) => (sounds ? [beat * beatMs] : []))
    await keepTime(child, 'yol-freeze-pad', beats)
  },
  async hold(child, { seq }) {
    await child.touch('yol-hold-start')
    const round = child.page.getByTestId('yol-hold-round')
    const factOf = async (name: string) => Number(await round.getAttribute(`data-${name}`))
    const stepMs = await factOf('step-ms')
    let ms = await child.until('the run', () => factOf('zero'))
    for (const block of seq) {
      if (block === 'short') await child.touchInTime([{ ms, toy: 'yol-hold-pad' }])
      if (block === 'long') await child.holdInTime('yol-hold-pad', ms, 1.7 * stepMs)
      ms += WAGON_LENGTHS[block] * stepMs
    }
  },
  async hunt(child, { motif }) {
    await child.listenTo('yol-hunt-motif-play')
    await child.touch('yol-hunt-start')
    const noteMs = Number(await child.sees('note'))
    const copies = (await child.seesList('targets')).map(Number)
    // A child recognises a copy only by its last note.
    const lastNotes = copies.map((first) => (first + motif.length - 1) * noteMs + 200)
    await keepTime(child, 'yol-hunt-pad', lastNotes)
  },
  async limp(child, { bars = 2 }) {
    await child.touch('yol-limp-start')
    const barMs = Number(await child.sees('bar'))
    const starts = (await child.seesList('starts')).map(Number)
    const zero = await zeroOf(child)
    const steps = countTo(bars).flatMap((bar) => starts.map((ms) => zero + bar * barMs + ms))
    const feet = ['yol-limp-left', 'yol-limp-right']
    await child.touchInTime(steps.map((ms, step) => ({ ms, toy: feet[step % 2] })))
  },
  async map(child, { sections = [], form = [] }, { squareMs }) {
    const { boundaries, blocks } = mapTimeline(sections, form)
    await child.touch('yol-map-play')
    // A child touches only after it has heard the change.
    const changes = boundaries.map((square) => square * squareMs + 300)
    await keepTime(child, 'yol-map-pad', changes)
    await child.untilSeen('phase', 'label')
    const parts = [...new Set(blocks.map(({ id }) => id))]
    await child.touch(...blocks.map(({ id }) => `yol-map-letter-${'ABCDE'[parts.indexOf(id)]}`))
  },
  async rain(child) {
    if ((await child.sees('speed')) === 'slow') {
      await child.touch('yol-rain-start')
      await child.untilSeen('speed', 'normal')
    }
    await child.touch('yol-rain-start')
    await meetSounds(child, (degree) => `yol-rain-pad-${degree}`)
  },
  async rhythm(child) {
    await child.touch('yol-rhythm-start')
    await meetSounds(child, () => 'yol-rhythm-pad')
  },
  async sightread(child, { tune }) {
    await child.touch(...padsOf(tune as number[]), 'yol-sightread-start')
    await meetSounds(child, (degree) => `yol-pad-${degree}`)
  },
  async swap(child) {
    for (const role of ['bass', 'melody']) {
      await child.untilSeen('role', role)
      await child.touch('yol-swap-start')
      await meetSounds(child, (degree) => `yol-swap-pad-${degree}`)
    }
  },
  async trace(child, { tune = [] }) {
    await child.touch('yol-trace-start')
    for (const [note, degree] of tune.entries()) {
      await child.untilSeen('lit', note)
      await child.wait(REACTIONS_MS[note % REACTIONS_MS.length])
      await child.touch(`yol-trace-pick-${degree}`)
    }
  },
} satisfies Partial<Ways>
