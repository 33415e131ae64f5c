import { beforeAll, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import { makeTestEnv } from '../testEnv'
import SpotGame from './SpotGame'

const stone = (name: string) => page.getByTestId(`yol-spot-${name}`)

beforeAll(() => initI18n('tr'))

test('the changed stone is found by ear: first both tunes, then one stone of the second', async () => {
  const { env, heard } = makeTestEnv()
  const config = { kind: 'spot', change: { index: 3, degree: 5 } } as const
  await render(<SpotGame env={env} play={[1, 3, 5, 1]} config={config} />)
  await expect.element(stone('b-3')).toBeDisabled()
  await page.getByRole('button', { name: 'Dinle' }).click()
  expect(heard).toEqual([[60, 64, 67, 60, 60, 64, 67, 67]])

  await expect.element(stone('b-3')).toBeEnabled()
  expect(stone('a-3').element().tagName).toBe('SPAN')
  await stone('b-1').click()
  expect(env.onNo).toHaveBeenCalledExactlyOnceWith('Olmadı. Bir daha dinle.')
  await expect.element(stone('b-3')).toBeDisabled()
  await vi.waitFor(() => expect(heard).toHaveLength(2), { timeout: 2000 })

  await stone('b-3').click()
  expect(env.onOk).toHaveBeenCalledOnce()
  await expect.element(stone('b-3')).toHaveAttribute('data-state', 'ok')
})
