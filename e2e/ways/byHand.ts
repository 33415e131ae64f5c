import {
  anchorAccepted,
  arrowsReadSolution,
  beatWay,
  chatSolution,
  diceWay,
  formWay,
  layersWay,
  type NestLevel,
  nestSolution,
  ownMotifSolution,
  patternWay,
  STORY_DIAL_VALUES,
  sandwichSolution,
  stampSolution,
  toGameNote,
  towerSolution,
  trainSolution,
  tuneArrows,
} from '@tuvo/lessons'
import { countTo, offeredTunes, padsOf, type Ways } from './way'

/** Games in which a child lays, builds or writes something, and hears what it has made. */
export const byHand = {
  async anchor(child, { segments }) {
    for (const [kite, segment] of segments.entries()) {
      await child.touch(`yol-anchor-kite-${kite}`)
      await child.listenTo(`yol-anchor-${anchorAccepted(segment)[0]}`)
    }
    await child.touch('yol-anchor-play')
  },
  async arrows(child, level) {
    if (level.mode === 'read') {
      const way = arrowsReadSolution(level.start, level.arrows, level.degrees)!
      // Where two arrows in a row are equal, a double tap may have followed both.
      for (let next = 1; next < way.length; next = Number(await child.sees('idx')) + 1)
        await child.touch(`yol-pad-${way[next]}`)
      return
    }
    await child.listenTo('yol-arrows-hear')
    if (level.mode === 'pick') return child.touch(`yol-arrows-row-${await child.sees('answer')}`)
    const deck = await child.seesList('deck')
    for (const arrow of tuneArrows(level.tune, level.degrees)) {
      const card = deck.indexOf(arrow)
      deck[card] = 'laid'
      await child.touch(`yol-arrows-card-${card}`)
    }
  },
  async beat(child, game, scene) {
    for (const [row, squares] of (beatWay(game, scene) as number[][]).entries())
      await child.touch(...squares.map((square) => `yol-beat-${game.rows[row]}-${square}`))
    await child.touch('yol-beat-play')
  },
  async bridge(child) {
    for (const [gap, degree] of (await child.seesList('expected')).entries())
      await child.touch(`yol-bridge-stone-${degree}`, `yol-bridge-slot-${gap}`)
  },
  async chat(child, { cards = [], pairs = 1, echoStart = false }) {
    for (const [bubble, card] of chatSolution(cards, pairs, echoStart)!.entries())
      await child.touch(`yol-chat-card-${card}`, `yol-chat-bubble-${bubble}`)
  },
  climb: (child, { route }) => child.touch(...padsOf(route.slice(1))),
  async dice(child, game, scene) {
    await child.touch('yol-dice-roll')
    const thrown = (await child.until('the dice', () => child.sees('faces'))).split('|')
    const dice = game.dice.map((die, at) =>
      die.filter((face) => Object.values(face).join(':') === thrown[at]),
    )
    const [{ tune }] = diceWay({ ...game, dice }, scene) as { tune: number[] }[]
    await child.touch(...tune.map((degree) => `yol-dice-stone-${degree}`))
  },
  async ending(child, { tunes, endings, home }) {
    const isHome = (degree: number) => degree === 1 || degree === 8
    for (const tune of tunes.keys()) {
      const ending = endings.find((degree) => isHome(degree) === tune < home)
      await child.touch(`yol-ending-stone-${ending}`)
      await child.listenTo(`yol-ending-slot-${tune}`)
    }
  },
  async form(child, game, scene) {
    const [low, high] = game.degrees ?? []
    for (const [wagon, { write = 0 }] of game.wagons.entries())
      await child.touch(...padsOf(countTo(write).map((at) => (at < wagon ? high : low))))
    for (const id of formWay(game, scene) as string[]) await child.touch(`yol-form-add-${id}`)
    await child.touch('yol-form-play')
  },
  async gap(child) {
    await child.listenTo('yol-gap-hear')
    for (const [hole, degree] of (await child.seesList('correct')).entries())
      await child.touch(`yol-gap-cand-${degree}`, `yol-gap-hole-${hole}`)
  },
  async jigsaw(child) {
    for (const piece of (await child.seesList('order')).keys()) {
      const place = child.page.getByTestId(`yol-slot-${piece}`).getByRole('button')
      await child.touch(`yol-piece-${piece}`, place)
    }
  },
  async ladder(child, { order }) {
    if (order === 'heard') await child.listenTo('yol-ladder-hear')
    const stones = await child.seesList('stones')
    for (const [place, degree] of (await child.seesList('target')).entries())
      await child.touch(`yol-ladder-stone-${stones.indexOf(degree)}`, `yol-ladder-slotbtn-${place}`)
  },
  async layers(child, game, scene) {
    for (const [slot, degree] of (layersWay(game, scene) as number[]).entries())
      if (degree) await child.touch(`yol-layers-brush-${degree}`, `yol-layers-slot-${slot}`)
    await child.touch('yol-layers-play')
  },
  async medley(child, { pieces, rule }) {
    const tunes = await offeredTunes(child, 'medley')
    await child.touch(...countTo(pieces).map((tune) => tunes.nth(tune)), 'yol-medley-go')
    const bridge = countTo(rule.type === 'count' ? rule.k : 1).map(() => 1)
    for (let gap = 1; gap < pieces; gap++) await child.touch(...padsOf(bridge))
    await child.touch('yol-medley-play')
  },
  nest: (child, level) => {
    const [, ...stones] = nestSolution(level as NestLevel)!
    return child.touch(...stones.map((stone) => `yol-nest-stone-${stone}`))
  },
  async pattern(child, game, scene) {
    const cell = patternWay(game, scene) as number[]
    const missing = game.gaps?.map((gap) => cell[gap % cell.length]) ?? cell
    await child.touch(...missing.map((degree) => `yol-pattern-stone-${degree}`))
    if (game.task === 'design') await child.touch('yol-pattern-play')
  },
  async program(child, { count = 3 }) {
    const tunes = await offeredTunes(child, 'program')
    for (const row of countTo(count)) {
      const loudness = row === count - 1 ? 'loud' : 'soft'
      await child.touch(tunes.first(), `yol-program-speed-${row}-mid`)
      await child.touch(`yol-program-loud-${row}-${loudness}`)
    }
    for (const row of countTo(count)) {
      // On a phone only one row at a time is open.
      const closed = child.page.locator('[aria-expanded=false]')
      const title = child.page.getByTestId(`yol-program-open-${row}`).and(closed)
      if ((await title.count()) > 0) await child.touch(title)
      await child.listenTo(`yol-program-play-${row}`)
    }
  },
  async proof(child) {
    const tune = await child.seesList('tune')
    for (const [at, note] of tune.entries()) {
      const written = await child.seesList('written')
      if (written[at] === note) continue
      await child.touch(`yol-proof-stone-${at}`)
      if (written.length < tune.length) await child.touch('yol-proof-insert')
      await child.touch(`yol-proof-pick-${note.split(':')[0]}`)
    }
    await child.touch('yol-proof-check')
  },
  async sandwich(child, level) {
    const { bread, filling } = sandwichSolution(level)!
    await child.touch(`yol-sandwich-bread-${bread.id}`)
    const ready = level.fillings?.find(({ notes }) => notes === filling)
    if (ready) await child.touch(`yol-sandwich-filling-${ready.id}`)
    else
      for (const [slot, { d, len }] of filling.map(toGameNote).entries()) {
        await child.touch(`yol-sandwich-slot-${slot}`, `yol-sandwich-stone-${d}`)
        if (len > 1) await child.touch(`yol-sandwich-slot-${slot}`, 'yol-sandwich-length')
      }
    await child.touch('yol-sandwich-make')
  },
  async stage(child, { count = 1 }) {
    const tunes = await offeredTunes(child, 'stage')
    await child.touch(...countTo(count).map((tune) => tunes.nth(tune)), 'yol-stage-go')
  },
  async stamp(child, level, { pads }) {
    const motif = level.motif ?? ownMotifSolution(level, pads)!
    // The game may have taken a tune from the lesson as the child's stamp: then there is none to
    // make.
    if ((await child.page.getByTestId('yol-stamp-ok').count()) > 0)
      await child.touch(...motif.map((degree) => `yol-stamp-key-${degree}`), 'yol-stamp-ok')
    for (const { start, shift } of stampSolution({ ...level, motif })!)
      await child.touch(`yol-stamp-cell-${shift}-${start}`)
    await child.touch('yol-stamp-play')
  },
  async story(child, { dials, scenes }) {
    for (const [at, { accept }] of scenes.entries()) {
      await child.untilSeen('scene', at)
      for (const dial of dials) {
        const [value] = accept[dial] ?? STORY_DIAL_VALUES[dial]
        await child.touch(`yol-story-${dial}-${value}`)
      }
      await child.touch('yol-story-play')
    }
  },
  async tower(child, game) {
    if (game.task === 'find') await child.listenTo('yol-tower-target')
    await child.touch(...towerSolution(game)!.map((degree) => `yol-tower-stone-${degree}`))
  },
  async train(child, level) {
    if (level.match) await child.listenTo('yol-train-hear')
    await child.touch(...trainSolution(level)!.map((kind) => `yol-train-yard-${kind}`))
  },
  async translate(child, { tune, from }) {
    for (const { d, len } of tune.map(toGameNote)) {
      if (len > 1) await child.touch('yol-translate-long')
      if (from === 'staff') await child.touch(`yol-pad-${d}`)
      else await child.touchOn(child.page.getByTestId(`yol-translate-staff-row-${d}`), [0.5, 0.5])
    }
  },
  async weather(child, { tune }) {
    const clouds = [3, 6, 7].filter((degree) => tune.includes(degree))
    await child.touch(...clouds.map((degree) => `yol-weather-cloud-${degree}`), 'yol-weather-play')
  },
} satisfies Partial<Ways>
