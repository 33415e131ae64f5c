import { expect, it } from 'vitest'
import { renderHook } from 'vitest-browser-react'
import { CloudError } from './error'
import { useAction } from './useAction'

it('turns the outcome of an action into a message', async () => {
  const { result, act } = await renderHook(useAction)
  const run = (...inputs: Parameters<typeof result.current.run>) =>
    act(async () => {
      await result.current.run(...inputs)
    })

  await run(() => Promise.reject(new CloudError('offline')))
  expect(result.current).toMatchObject({
    message: { key: 'cloud.error.offline', kind: 'error' },
    busy: false,
  })
  await run(() => Promise.reject(new TypeError('broken')))
  expect(result.current.message).toEqual({ key: 'cloud.error.server', kind: 'error' })
  await run(async () => 1, { key: 'settings.title', kind: 'ok' })
  expect(result.current.message).toEqual({ key: 'settings.title', kind: 'ok' })
})
