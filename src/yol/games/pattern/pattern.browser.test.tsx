import { beforeAll, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import { makeTestEnv } from '../testEnv'
import { pass, press, runOnFastTime } from '../testTime'
import PatternGame from './PatternGame'

beforeAll(() => initI18n('tr'))
runOnFastTime()

const fact = (name: string) =>
  page.getByTestId('yol-pattern').element().getAttribute(`data-${name}`)

async function write(...degrees: number[]) {
  for (const degree of degrees) await press(`yol-pattern-stone-${degree}`)
}

test('a mended carpet plays from its first cell to its last', async () => {
  const { env, given, heard } = makeTestEnv()
  const carpet = { degrees: [1, 3], cols: 4, rows: 1, cell: [1, 3], gaps: [1, 2] }
  await render(<PatternGame {...given} config={{ kind: 'pattern', task: 'fill', ...carpet }} />)
  await write(3)
  expect(env.onNo).not.toHaveBeenCalled()
  await write(3)
  expect(env.onNo).toHaveBeenLastCalledWith('Desen her 2 taşta bir tekrar eder. Dolu taşlara bak.')
  expect(fact('wrong')).toBe('1')
  await write(1)
  expect(heard).toEqual([[60, 64, 60, 64]])
  expect(env.onOk).not.toHaveBeenCalled()
  await pass(1400)
  expect(env.onOk).toHaveBeenCalledOnce()
})

test("the child's own pattern goes round below the tune, and must keep its rules", async () => {
  const { env, given, heard } = makeTestEnv()
  const rules = { len: 2, startOn: 1, noRepeat: true as const }
  await render(
    <PatternGame
      {...given}
      play={[3, 5]}
      config={{ kind: 'pattern', task: 'design', degrees: [1, 3], cols: 4, rows: 1, ...rules }}
    />,
  )
  await write(3, 1)
  expect(env.onNo).toHaveBeenLastCalledWith('Desen 1 ile başlamalı.')
  await press('yol-pattern-slot-0')
  await write(1)
  expect(env.onNo).toHaveBeenLastCalledWith(
    'Yan yana iki aynı taş olmasın (sondaki ile baştaki de).',
  )
  await press('yol-pattern-play')
  await pass(1100)
  expect(env.onNo).toHaveBeenCalledTimes(3)

  await press('yol-pattern-slot-1')
  await write(3)
  await press('yol-pattern-play')
  expect(heard.at(-1)).toEqual([64, 67, 48, 52])
  await pass(1100)
  expect(env.onOk).toHaveBeenCalledOnce()
})
