/*
 * Plays the gap game in a browser with fast time and a test environment, laying stones by test id
 * and reading the state back from data attributes. Both tests depend on order: a stone is picked
 * and then a hole pressed, and time must pass before wrong stones are gone or the win is reported.
 */
import { beforeAll, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import { makeTestEnv } from '../testEnv'
import { pass, press, runOnFastTime } from '../testTime'
import GapGame from './GapGame'

const game = page.getByTestId('yol-gap')
/**
 * All facts come back as text: the fills are joined by commas and an open hole is an underscore,
 * as in "3,_".
 */
const fact = (name: string) => game.element().getAttribute(`data-${name}`)

/**
 * The hole counts among the holes, not among the notes: with holes [1, 2], hole 0 is the second
 * note of the tune.
 */
async function fill(hole: number, degree: number) {
  await press(`yol-gap-cand-${degree}`)
  await press(`yol-gap-hole-${hole}`)
}

beforeAll(() => initI18n('tr'))
runOnFastTime()

test('a wrong stone falls out while the right one stays, and the whole tune wins', async () => {
  const { env, given, heard } = makeTestEnv()
  await render(
    <GapGame
      {...given}
      play={[1, 3, 5]}
      config={{ kind: 'gap', holes: [1, 2], distractors: [1], blind: true }}
    />,
  )
  await press('yol-gap-hear')
  expect(fact('phase')).toBe('hear')
  await pass(2000)
  await fill(0, 3)
  expect(env.onNo).not.toHaveBeenCalled()
  await fill(1, 1)
  expect(env.onNo).toHaveBeenCalledExactlyOnceWith(
    "Henüz olmadı. Zunu'yu bir daha dinle, taşları dene.",
  )
  // Zunu may be heard again at once, as he says.
  await press('yol-gap-hear')
  // Degrees 1, 3 and 5 sound as 60, 64 and 67. The middle entry is the child's own tune, with the
  // wrong 1 in its last hole.
  expect(heard).toEqual([
    [60, 64, 67],
    [60, 64, 60],
    [60, 64, 67],
  ])
  await pass(2000)
  expect(fact('fill')).toBe('3,_')

  await fill(1, 5)
  expect(fact('phase')).toBe('compare')
  // The fourth entry holds six notes, two passes of the same tune, since the filled tune now
  // equals the given one.
  expect(heard[3]).toEqual([60, 64, 67, 60, 64, 67])
  await pass(4000)
  expect(env.onOk).toHaveBeenCalledOnce()
})

test('a laid stone can be taken out, and what follows a wrong answer is left alone', async () => {
  const { given } = makeTestEnv()
  // The missing degree is 3, so both distractors are wrong stones wherever they are laid.
  const config = { kind: 'gap' as const, holes: [1], distractors: [1, 5] }
  await render(<GapGame {...given} play={[1, 3, 5]} config={config} />)
  await fill(0, 5)
  await press('yol-gap-hole-0')
  expect(fact('fill')).toBe('_')
  await fill(0, 1)
  await pass(500)
  // The 5 replaces the 1 half a second after it. It must outlast the clearing that belongs to the
  // 1, and fall out only after its own wait.
  await fill(0, 5)
  await pass(500)
  expect(fact('fill')).toBe('5')
  await pass(500)
  expect(fact('fill')).toBe('_')
})
