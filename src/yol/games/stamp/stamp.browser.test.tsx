import type { StampLevel } from '@tuvo/lessons'
import { beforeAll, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import { appendYolTune } from '../../tunes/tunes'
import { makeTestEnv } from '../testEnv'
import { pass, press, runOnFastTime } from '../testTime'
import StampGame from './StampGame'

beforeAll(() => initI18n('tr'))
runOnFastTime()

const stamp = (shift: number, column: number) => press(`yol-stamp-cell-${shift}-${column}`)
const given: StampLevel = { motif: [3, 2, 1], cols: 9, shifts: [-1, 0, 2], count: 3 }

async function renderLevels(...levels: StampLevel[]) {
  const { env, given, heard } = makeTestEnv('ravelo')
  await render(<StampGame {...given} config={{ kind: 'stamp', levels }} />)
  return { env, heard }
}
async function hear() {
  await press('yol-stamp-play')
  await pass(5000)
}

test('the piece is judged when it was heard, each rule with its own sentence', async () => {
  const { env, heard } = await renderLevels({ ...given, minRepeat: 1, minUp: 1, endHome: true })
  await stamp(0, 3)
  // A stamp takes its columns at every height.
  await stamp(2, 4)
  await hear()
  expect(heard).toHaveLength(2)
  expect(env.onNo).toHaveBeenLastCalledWith('Tam 3 damga bas.')

  await stamp(0, 0)
  await stamp(0, 6)
  await hear()
  expect(env.onNo).toHaveBeenLastCalledWith('Bir damgayı daha yukarı bas.')
  await press('yol-stamp-undo')
  await stamp(2, 6)
  await hear()
  expect(env.onNo).toHaveBeenLastCalledWith('Son damga ev sesinde bitsin. Biraz kaydır.')

  await press('yol-stamp-placed-1')
  await press('yol-stamp-undo')
  await stamp(2, 0)
  await stamp(0, 6)
  await press('yol-stamp-play')
  expect(heard.at(-1)).toEqual([64, 62, 60, 67, 65, 64, 64, 62, 60])
  expect(env.onOk).not.toHaveBeenCalled()
  await pass(5000)
  expect(env.onOk).toHaveBeenCalledOnce()
})

test('the child writes a motif first, which serves the next round too', async () => {
  const own: StampLevel = { own: {}, cols: 9, shifts: [0, 1], count: 2, minUp: 1 }
  const { env } = await renderLevels(own, own)
  for (const degree of [1, 3, 5]) await press(`yol-stamp-key-${degree}`)
  await press('yol-stamp-ok')
  await stamp(0, 0)
  await stamp(1, 3)
  await hear()
  await pass(1400)
  expect(page.getByTestId('yol-stamp').element().getAttribute('data-motif')).toBe('1,3,5')
  await press('yol-stamp-ok')
  await press('yol-stamp-change')
  expect(page.getByTestId('yol-stamp-ok').query()).not.toBeNull()
  expect(env.onOk).not.toHaveBeenCalled()
})

test('what was played in the lesson becomes the stamp, until the child wants another one', async () => {
  appendYolTune({ week: 1, at: '2026-01-01T10:00:00Z', notes: [3, 5, 4, 1] })
  await renderLevels({ own: { from: 'lesson' }, cols: 9, shifts: [0, 1], count: 2 })
  await expect.element(page.getByRole('img', { name: 'Parçandan aldım' })).toBeVisible()
  await press('yol-stamp-change')
  expect(page.getByTestId('yol-stamp').element().getAttribute('data-motif')).toBe('')
  localStorage.clear()
})

test('a motif that can never win is not accepted', async () => {
  const { env } = await renderLevels({
    own: {},
    cols: 6,
    shifts: [0, 1],
    count: 2,
    endHome: true,
  })
  for (const degree of [1, 3, 5]) await press(`yol-stamp-key-${degree}`)
  await press('yol-stamp-ok')
  expect(env.onNo).toHaveBeenCalledExactlyOnceWith(
    'Bu motifle olmuyor. Son sesi değiştirip tekrar dene.',
  )
})
