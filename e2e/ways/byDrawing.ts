import { byPitch, drawWay, glideRoute, mirrorTune } from '@tuvo/lessons'
import type { Spot } from '../child'
import { countTo, line, middleOf, offeredTunes, type Ways } from './way'

const ROW: Spot[1] = 0.5
/** How far a line stays away from the edges. */
const EDGE = 0.04
/** The volumes between which the line has to lead, from 0 (soft) to 1 (loud). */
const swells = { grow: [0.1, 0.9], fade: [0.9, 0.1], hill: [0.1, 0.9, 0.1] }
const echo: Spot[] = [
  [EDGE, 0.1],
  [0.49, 0.1],
  [0.51, 0.9],
  [1 - EDGE, 0.9],
]

/** Spots from the left to the right, equally far apart, at these heights from the bottom. */
const across = (heights: number[]): Spot[] =>
  heights.map((height, at) => [EDGE + ((1 - 2 * EDGE) * at) / (heights.length - 1), 1 - height])

/** Games in which a finger draws, slides or conducts. */
export const byDrawing = {
  async conduct(child, { task, own }) {
    if (own) await child.touch((await offeredTunes(child, 'conduct')).first())
    const beats = (await child.seesList('tune')).length
    const swing = (beat: number) => (task === 'quiet' ? 0.4 * (1 - beat / beats) : 0.1)
    const spots = countTo(beats).flatMap((beat): Spot[] => [
      [(beat + 0.3) / beats, ROW],
      [(beat + 0.8) / beats, ROW - swing(beat)],
    ])
    const beatMs = (beat: number) => (task === 'accel' ? 650 - (400 * beat) / beats : 450)
    await child.draw('yol-conduct-area', spots, (leg) => beatMs(leg / 2) / 2)
  },
  async draw(child, game, scene) {
    const bands = game.degrees ?? scene.pads
    const heights = (drawWay(game, scene) as number[]).map((band) => middleOf(band, bands.length))
    const field = child.page.getByTestId('yol-draw-canvas').locator('.band-field')
    await child.draw(field, line(across(heights)))
  },
  async glide(child, game) {
    const stones = byPitch(game.degrees)
    const placeOf = (degree: number) => middleOf(stones.indexOf(degree), stones.length)
    const route = glideRoute(game)!.map((degree): Spot => [placeOf(degree), ROW])
    await child.draw('yol-glide-row', line(route))
  },
  async mirror(child, game) {
    const stones = byPitch(game.degrees)
    const answer = mirrorTune(game)!
    const spots = answer.map(
      (degree, column): Spot => [
        middleOf(column, answer.length),
        1 - middleOf(stones.indexOf(degree), stones.length),
      ],
    )
    await child.draw(child.page.getByTestId('yol-mirror-bottom').locator('.band-field'), spots)
  },
  async paint(child, { steps = 8, pattern = 'ss' }) {
    let square = 0
    for (const length of [...pattern].map((letter) => (letter === 'l' ? 2 : 1))) {
      const last = square + length - 1
      const ends = [square, last].map((at): Spot => [middleOf(at, steps), ROW])
      await child.draw('yol-paint-track', ends)
      square += length
    }
  },
  async swell(child, { shape, own, len = 5, degrees }) {
    const tune = countTo(len).map((at) => degrees[at % degrees.length])
    if (own) await child.touch(...tune.map((degree) => `yol-swell-pick-${degree}`))
    const field = child.page.getByTestId('yol-swell-canvas').locator('.band-field')
    await child.draw(field, line(shape === 'echo' ? echo : across(swells[shape])))
  },
  async tempo(child, { task, bpm = 100, order }) {
    if (task === 'which') {
      for (const card of [0, 1]) await child.listenTo(`yol-tempo-listen-${card}`)
      return child.touch(`yol-tempo-pick-${await child.sees('answer')}`)
    }
    await child.touch('yol-tempo-start')
    const lever = child.page.getByTestId('yol-tempo-lever')
    const ends = { 'faster-slower': [1, 0], 'slower-faster': [0, 1] }[order ?? 'faster-slower']
    const [least, most] = await lever.evaluate((input: HTMLInputElement) => [input.min, input.max])
    const same = (bpm - Number(least)) / (Number(most) - Number(least))
    for (const [zone, speed] of (task === 'match' ? [same] : ends).entries()) {
      await child.untilSeen('zone', zone)
      await child.draw(lever, [[speed, ROW]])
    }
  },
} satisfies Partial<Ways>
