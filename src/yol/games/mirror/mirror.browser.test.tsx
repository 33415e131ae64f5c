import { beforeAll, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import type { GameConfig } from '../../kit'
import { makeTestEnv } from '../testEnv'
import { fingerOn } from '../testFinger'
import { TestRoom } from '../testRoom'
import { pass, press, runOnFastTime } from '../testTime'
import MirrorGame from './MirrorGame'

const finger = fingerOn('yol-mirror-bottom', '.band-field')
const game = page.getByTestId('yol-mirror')
const config: GameConfig<'mirror'> = {
  kind: 'mirror',
  degrees: [1, 2, 3, 4, 5],
  axis: 3,
  tune: [1, 2, 4],
}

/** Drags through the columns, over these stones. */
const lay = (...degrees: number[]) =>
  finger.draw(
    ...degrees.map((degree, column): [number, number] => [(column + 0.5) / 3, (5.5 - degree) / 5]),
  )

beforeAll(() => initI18n('tr'))
runOnFastTime()

test('only a whole answer is judged, and the right one is heard beside the tune', async () => {
  const { env, given, heard } = makeTestEnv('satir')
  await render(
    <TestRoom>
      <MirrorGame {...given} config={config} />
    </TestRoom>,
  )
  await lay(5, 4)
  await pass(1100)
  expect(env.onNo).not.toHaveBeenCalled()
  for (const [answer, refusal] of [
    [[1, 2, 4], 'Olmadı. Aynısını değil, aynasını kur: yukarı çıkan aşağı insin.'],
    [[5, 4, 3], 'Bir nota dışında doğru! Ayna çizgisinden uzaklığına bak.'],
    [[5, 5, 5], 'Olmadı. Her nota ayna çizgisinden kaç basamak uzak? O kadar öbür yana koy.'],
  ] as const) {
    await lay(...answer)
    await pass(1100)
    expect(env.onNo).toHaveBeenLastCalledWith(refusal)
  }
  await press('yol-mirror-clear')
  expect(game.element().getAttribute('data-answer')).toBe(',,')

  await lay(5, 4, 2)
  await pass(1100)
  expect(game.element().getAttribute('data-segment')).toBe('zunu')
  await pass(2000)
  expect(game.element().getAttribute('data-segment')).toBe('you')
  await pass(2000)
  expect(env.onOk).not.toHaveBeenCalled()
  await pass(1500)
  expect(heard.map((sounds) => sounds.length)).toEqual([3, 3, 6])
  expect(env.onOk).toHaveBeenCalledOnce()
})
