import { isFreshDegree, punctMark, punctTopDegree } from '@tuvo/lessons'
import { countTo, padsOf, type Ways } from './way'

/** Games in which a child hears something, and shows what it was. */
export const byEar = {
  async canon(child, { offset }) {
    await child.listenTo('yol-canon-play')
    await child.touch(`yol-canon-answer-${offset}`)
  },
  async duet(child, { rounds = 3 }) {
    for (const round of countTo(rounds)) {
      await child.untilSeen('round', round + 1)
      await child.listenTo('yol-duet-replay')
      const [, ...further] = await child.seesList('question')
      await child.touch(...padsOf([...further.map(() => 3), 1]))
    }
  },
  async echo(child, { rounds = 3 }) {
    for (const round of countTo(rounds)) {
      await child.untilSeen('round', round + 1)
      await child.listenTo('yol-echo-replay')
      await child.untilSeen('phase', 'play')
      await child.touch(...padsOf(await child.seesList('seq')))
    }
  },
  async elevator(child, { routes = [] }) {
    for (const [round, floors] of routes.entries()) {
      await child.untilSeen('round', round)
      await child.listenTo('yol-elevator-hear')
      for (const floor of floors) {
        await child.touch(`yol-elevator-floor-${floor}`)
        await child.untilSeen('moving', 'false')
      }
    }
  },
  async group(child, { task, target = [] }) {
    const beads = countTo(target.length - 1).map((group) =>
      target.slice(0, group + 1).reduce((sum, length) => sum + length),
    )
    if (task === 'make') return child.touch(...beads.map((bead) => `yol-group-bead-${bead - 1}`))
    if (task === 'count') {
      await child.listenTo('yol-group-play')
      return child.touch(`yol-group-answer-${target.at(-1)}`)
    }
    for (const card of [0, 1, 2]) await child.listenTo(`yol-group-listen-${card}`)
    const answer = await child.page.getByTestId('yol-group-cards').getAttribute('data-answer')
    await child.touch(`yol-group-pick-${answer}`)
  },
  async hide(child, { task }) {
    await child.listenTo('yol-hide-mix')
    const answer = Number(await child.sees('answer'))
    if (task === 'how-many') return child.touch(`yol-hide-count-${answer}`)
    if (task === 'low-high') await child.listenTo(`yol-hide-rung-${answer - 1}`)
    const mix = await child.seesList('mix')
    for (let card = 0; !mix.includes(await child.sees('picked')); card++)
      await child.listenTo(`yol-hide-card-${card}`)
    await child.touch('yol-hide-confirm')
  },
  async lineup(child) {
    await child.listenTo('yol-lineup-suspect')
    await child.listenTo(`yol-lineup-${await child.sees('answer')}`)
    await child.touch('yol-lineup-accuse')
  },
  async maze(child, { forks }) {
    for (const fork of forks.keys()) {
      await child.untilSeen('fork', fork)
      await child.listenTo('yol-maze-hear')
      await child.touch(`yol-maze-go-${await child.sees('correct')}`)
    }
  },
  async mode(child, { task }) {
    if (task === 'turn') return child.touch('yol-mode-sad', 'yol-mode-play')
    for (const version of [0, 1]) await child.listenTo(`yol-mode-play-${version}`)
    await child.touch(`yol-mode-pick-${await child.sees('minor-side')}`)
  },
  async moodsort(child) {
    const modes = await child.seesList('modes')
    for (const [at, bubble] of (await child.seesList('order')).entries()) {
      await child.listenTo(`yol-moodsort-bubble-${bubble}`)
      await child.touch(`yol-moodsort-${modes[at]}`)
    }
  },
  async newcolor(child, { task, items = [], tunes = [], fresh = [2, 4] }) {
    await child.listenTo('yol-newcolor-hear')
    for (const round of countTo(Math.max(items.length, tunes.length))) {
      await child.untilSeen('index', round)
      await child.quiet()
      if (task === 'hide') await child.touch(`yol-newcolor-stone-${await child.sees('answer')}`)
      else if (!isFreshDegree(items[round], fresh)) await child.touch('yol-newcolor-old')
      else await child.touch('yol-newcolor-new', `yol-newcolor-which-${items[round]}`)
    }
  },
  async pairs(child) {
    const deal = await child.seesList('deal')
    for (const card of countTo(deal.length))
      await child.listenTo(`yol-pairs-card-${deal.indexOf(String(card))}`)
  },
  async punct(child, { tunes = [], comma = false, top }) {
    const highest = punctTopDegree(tunes, top)
    await child.listenTo('yol-punct-hear')
    for (const [round, tune] of tunes.entries()) {
      await child.untilSeen('index', round)
      await child.quiet()
      await child.touch(`yol-punct-${punctMark(tune, highest, comma)}`)
    }
  },
  async spot(child, { change }) {
    await child.listenTo('yol-spot-play')
    await child.touch(`yol-spot-b-${change.index}`)
  },
  async twin(child, { task, asks = [] }) {
    if (task === 'pair') {
      const highs = await child.seesList('highs')
      for (const [low, degree] of (await child.seesList('lows')).entries())
        await child.touch(`yol-twin-low-${low}`, `yol-twin-high-${highs.indexOf(degree)}`)
      return
    }
    for (const round of asks.keys()) {
      await child.untilSeen('round', round)
      await child.listenTo('yol-twin-question')
      const answer = await child.sees('answer')
      await child.listenTo(`yol-twin-listen-${answer}`)
      await child.touch(`yol-twin-pick-${answer}`)
    }
  },
} satisfies Partial<Ways>
