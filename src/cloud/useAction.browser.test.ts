import { createElement } from 'react'
import { expect, it, vi } from 'vitest'
import { render, renderHook } from 'vitest-browser-react'
import { CloudError } from './error'
import { useCloudSync } from './sync'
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

it('checks once after a refusal whether the backend still knows the sign-in', async () => {
  const checkSession = vi.fn(async () => {})
  useCloudSync.setState({ checkSession })
  const { result, act } = await renderHook(useAction)
  for (const code of ['forbidden', 'unauthorized'] as const)
    await act(async () => {
      await result.current.run(() => Promise.reject(new CloudError(code)))
    })
  expect(checkSession).toHaveBeenCalledOnce()
})

function Sender({ send }: { send: () => Promise<void> }) {
  const { busy, run } = useAction()
  return createElement(
    'button',
    { type: 'button', disabled: busy, onClick: () => run(send) },
    'Send',
  )
}

it('leaves the focus on the button that was disabled meanwhile', async () => {
  let answer = () => {}
  const send = () => new Promise<void>((resolve) => (answer = resolve))
  const screen = await render(createElement(Sender, { send }))
  const button = screen.getByRole('button')
  button.element().focus()
  await button.click()
  await expect.poll(() => document.activeElement).toBe(document.body)
  answer()
  await expect.element(button).toHaveFocus()
})
