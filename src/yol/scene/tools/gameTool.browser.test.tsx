import '@tuvo/ui/styles.css'
import { beforeAll, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import { makeTestEnv } from '../../games/testEnv'
import { pass, press, runOnFastTime } from '../../games/testTime'
import { MadeInLesson } from '../../kit/useMade'
import type { Scene } from '../useStepScene'
import { GameTool } from './GameTool'
import '../step.css'

beforeAll(() => initI18n('tr'))
runOnFastTime()

test('whoever comes back to a won game finds what it has made there', async () => {
  const { env, given } = makeTestEnv()
  const lesson = new Map()
  const game = { kind: 'pattern', task: 'design', degrees: [1, 3, 5], cols: 4, rows: 1, len: 2 }
  const show = (isDone: boolean) => {
    const scene = { ...given, env: { ...env, isDone }, task: { game, play: [1, 3] }, index: 4 }
    return render(
      <MadeInLesson value={lesson}>
        <div style={{ display: 'flex', width: 900, height: 600 }}>
          <GameTool scene={scene as unknown as Scene} />
        </div>
      </MadeInLesson>,
    )
  }
  const pattern = page.getByTestId('yol-pattern')
  const first = await show(false)
  await expect.element(pattern).toBeInTheDocument()
  for (const stone of [5, 3]) await press(`yol-pattern-stone-${stone}`)
  await press('yol-pattern-play')
  await pass(2000)
  expect(env.onOk).toHaveBeenCalledOnce()
  await first.unmount()
  await show(true)
  await expect.element(pattern).toHaveAttribute('data-fills', '5,3')
})
