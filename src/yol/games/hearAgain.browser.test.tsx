import type { ReactNode } from 'react'
import { beforeAll, expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../i18n'
import CanonGame from './canon/CanonGame'
import DuetGame from './duet/DuetGame'
import EchoGame from './echo/EchoGame'
import HideGame from './hide/HideGame'
import LineupGame from './lineup/LineupGame'
import MazeGame from './maze/MazeGame'
import NewcolorGame from './newcolor/NewcolorGame'
import SpotGame from './spot/SpotGame'
import { makeTestEnv } from './testEnv'
import { pass, press, runOnFastTime } from './testTime'

beforeAll(() => initI18n('tr'))
runOnFastTime()

type Given = ReturnType<typeof makeTestEnv>['given']

interface Listening {
  kind: string
  show: (given: Given) => ReactNode
  listen: string
  /** What a wrong answer touches. */
  mistake: (fact: (name: string) => number) => string[]
  /**
   * Whether its button works while it sounds, and while it waits to be repeated after a mistake.
   */
  acts: [whileSounding: boolean, afterMistake: boolean]
}

const play = [1, 3, 5, 1]
const games: Listening[] = [
  {
    kind: 'spot',
    show: (given) => (
      <SpotGame {...given} play={play} config={{ kind: 'spot', change: { index: 3, degree: 5 } }} />
    ),
    listen: 'yol-spot-play',
    mistake: () => ['yol-spot-b-1'],
    acts: [false, true],
  },
  {
    kind: 'canon',
    show: (given) => (
      <CanonGame
        {...given}
        play={play}
        config={{ kind: 'canon', task: 'hear', ask: 'late', offset: 2, other: 1 }}
      />
    ),
    listen: 'yol-canon-play',
    mistake: () => ['yol-canon-answer-1'],
    acts: [false, true],
  },
  {
    kind: 'maze',
    show: (given) => (
      <MazeGame
        {...given}
        config={{ kind: 'maze', forks: [{ target: [5, 1, 5], distractors: [[1, 5]] }] }}
      />
    ),
    listen: 'yol-maze-hear',
    mistake: (fact) => [`yol-maze-go-${1 - fact('correct')}`],
    acts: [true, true],
  },
  {
    kind: 'lineup',
    show: (given) => (
      <LineupGame {...given} config={{ kind: 'lineup', degrees: [1, 2, 3, 4, 5], seed: 3 }} />
    ),
    listen: 'yol-lineup-suspect',
    mistake: (fact) => [`yol-lineup-${(fact('answer') + 1) % 4}`, 'yol-lineup-accuse'],
    acts: [true, true],
  },
  {
    kind: 'hide',
    show: (given) => (
      <HideGame
        {...given}
        config={{ kind: 'hide', task: 'how-many', degrees: [1, 3, 5, 7], voices: 3, count: 2 }}
      />
    ),
    listen: 'yol-hide-mix',
    mistake: () => ['yol-hide-count-3'],
    acts: [true, true],
  },
  {
    kind: 'echo',
    show: (given) => (
      <EchoGame {...given} config={{ kind: 'echo', degrees: [1, 3, 5], rounds: 1, endOn: 1 }} />
    ),
    listen: 'yol-echo-replay',
    mistake: () => ['yol-pad-1'],
    acts: [false, false],
  },
  {
    kind: 'duet',
    show: (given) => (
      <DuetGame
        {...given}
        config={{ kind: 'duet', degrees: [1, 3, 5], rounds: 1, questions: [[3, 5]] }}
      />
    ),
    listen: 'yol-duet-replay',
    mistake: () => ['yol-pad-5', 'yol-pad-3'],
    acts: [false, false],
  },
  {
    kind: 'newcolor',
    show: (given) => (
      <NewcolorGame {...given} config={{ kind: 'newcolor', task: 'sound', items: [2] }} />
    ),
    listen: 'yol-newcolor-hear',
    mistake: () => ['yol-newcolor-new', 'yol-newcolor-which-4'],
    acts: [false, false],
  },
]

test.each(games)(
  'what $kind has played is heard anew when the child asks, and never twice',
  async ({ kind, show, listen, mistake, acts: [whileSounding, afterMistake] }) => {
    const { env, given, heard } = makeTestEnv('ravelo')
    await render(show(given))
    const game = document.querySelector(`[data-testid=yol-${kind}]`)
    await press(listen)
    await pass(500)
    await press(listen)
    expect(heard).toHaveLength(whileSounding ? 2 : 1)
    await pass(8000)

    for (const toy of mistake((name) => Number(game?.getAttribute(`data-${name}`))))
      await press(toy)
    expect(env.onNo).toHaveBeenCalledOnce()
    const before = heard.length
    await pass(750)
    await press(listen)
    expect(heard).toHaveLength(before + Number(afterMistake))
    await pass(8000)
    expect(heard).toHaveLength(before + 1)
  },
)
