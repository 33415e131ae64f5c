import { beforeAll, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import { makeTestEnv } from '../testEnv'
import EchoGame from './EchoGame'

const config = { kind: 'echo', degrees: [1, 3, 5], rounds: 2, endOn: 1 } as const
const game = page.getByTestId('yol-echo')
const status = page.getByTestId('yol-echo-status')
const stones = () => game.element().getAttribute('data-seq')?.split(',') ?? []
const play = (stone: string) => page.getByTestId(`yol-pad-${stone}`).click()

beforeAll(() => initI18n('tr'))

test('a wrong stone lets the round be heard again, and every round won adds a stone', async () => {
  const { env, heard } = makeTestEnv()
  await render(<EchoGame env={env} config={{ ...config, degrees: [...config.degrees] }} />)
  await play('1')
  expect(env.ctl.activity).not.toHaveBeenCalled()

  await page.getByRole('button', { name: 'Dinle' }).click()
  await expect.element(status).toHaveTextContent('Sıra sende!')
  await play('1') // every round begins away from home
  expect(env.onNo).toHaveBeenCalledExactlyOnceWith('Olmadı. Bir daha dinle, sonra çal.')
  await vi.waitFor(() => expect(heard).toHaveLength(2), { timeout: 2000 })
  expect(heard[1]).toEqual(heard[0])

  await expect.element(status).toHaveTextContent('Sıra sende!')
  for (const stone of stones()) await play(stone)
  await expect.element(status).toHaveTextContent('Güzel! Bir nota daha.')
  await expect.element(status, { timeout: 2000 }).toHaveTextContent('Sıra sende!')
  expect(heard[2]).toHaveLength(3)
  expect(env.onOk).not.toHaveBeenCalled()
  for (const stone of stones()) await play(stone)
  expect(env.onOk).toHaveBeenCalledOnce()
})

test('a child who hesitates hears the round again and sees its stones', async () => {
  const { env, heard } = makeTestEnv()
  const spec = { ...config, degrees: [...config.degrees] }
  const { rerender } = await render(<EchoGame env={env} config={spec} />)
  await page.getByRole('button', { name: 'Dinle' }).click()
  await expect.element(status).toHaveTextContent('Sıra sende!')
  await rerender(<EchoGame env={{ ...env, help: 3 }} config={spec} />)
  expect(heard).toHaveLength(2)
  await expect.element(page.getByTestId('yol-echo-reveal')).toBeVisible()
  const first = stones()[0] ?? ''
  await expect.element(page.getByTestId(`yol-pad-${first}`)).toHaveClass('is-glow', 'is-strong')
})
