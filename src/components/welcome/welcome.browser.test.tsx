import { createInstance } from 'i18next'
import { I18nextProvider, initReactI18next } from 'react-i18next'
import { afterEach, beforeEach, expect, it, onTestFinished, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { getNarrationElement } from '../../audio'
import { type CloudSession, cloudClient, useCloudSync } from '../../cloud'
import { actOnceOnDoubleTaps } from '../../platform'
import { useYolProgress } from '../../store/yolProgress'
import WelcomePage from './WelcomePage'

const texts = createInstance()
await texts.use(initReactI18next).init({ lng: 'tr', resources: {}, react: { useSuspense: false } })

const weekOne = '#yol/hafta-01'

async function openWelcome(answer: Response) {
  vi.spyOn(window, 'fetch').mockResolvedValue(answer)
  const screen = await render(
    <I18nextProvider i18n={texts}>
      <WelcomePage />
    </I18nextProvider>,
  )
  const start = screen.getByTestId('welcome-student').element() as HTMLElement
  const mood = () => screen.container.querySelector('[data-mood]')?.getAttribute('data-mood')
  return { screen, start, mood }
}

const noNarration = () => new Response('the page', { headers: { 'content-type': 'text/html' } })
const narration = () => new Response(null, { headers: { 'content-type': 'audio/mpeg' } })

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  window.location.hash = '#hos'
  useYolProgress.setState({ autoRead: true })
})

afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
  window.location.hash = ''
})

it('plays its tune before the path opens, and a second tap skips it', async () => {
  const { start, mood } = await openWelcome(noNarration())
  start.click()
  await expect.poll(() => mood()).toBe('playing')
  await vi.advanceTimersByTimeAsync(1500)
  expect(window.location.hash).toBe('#hos')
  await vi.advanceTimersByTimeAsync(500)
  expect(window.location.hash).toBe(weekOne)

  window.location.hash = '#hos'
  start.click()
  expect(window.location.hash).toBe(weekOne)
})

it('lets a double tap skip its tune', async () => {
  onTestFinished(actOnceOnDoubleTaps())
  const { start } = await openWelcome(noNarration())
  await userEvent.dblClick(start)
  expect(window.location.hash).toBe(weekOne)
})

it('lets Zunu greet, but not for ever, and falls silent when the screen is left', async () => {
  const play = vi.spyOn(HTMLMediaElement.prototype, 'play').mockResolvedValue()
  const { screen, start, mood } = await openWelcome(narration())
  await vi.advanceTimersByTimeAsync(100)
  start.click()
  await vi.advanceTimersByTimeAsync(2000)
  await expect.poll(() => mood()).toBe('talking')
  expect(play).toHaveBeenCalled()
  expect(getNarrationElement()?.src).toContain('acilis.tr.mp3')
  expect(window.location.hash).toBe('#hos')

  const pause = vi.spyOn(HTMLMediaElement.prototype, 'pause')
  await vi.advanceTimersByTimeAsync(5000)
  expect(window.location.hash).toBe(weekOne)
  await screen.unmount()
  expect(pause).toHaveBeenCalled()
})

it('leaves a child alone who takes another way while the greeting loads', async () => {
  let refuse = () => {}
  vi.spyOn(HTMLMediaElement.prototype, 'play').mockImplementation(
    () => new Promise((_, reject) => (refuse = () => reject(new DOMException('', 'AbortError')))),
  )
  const { screen, start, mood } = await openWelcome(narration())
  await vi.advanceTimersByTimeAsync(100)
  start.click()
  await vi.advanceTimersByTimeAsync(2000)
  await expect.poll(() => mood()).toBe('talking')
  window.location.hash = '#giris?kod=1'
  await screen.unmount()
  refuse()
  await vi.advanceTimersByTimeAsync(100)
  expect(window.location.hash).toBe('#giris?kod=1')
})

it('leads a teacher to her desk who is quicker than the news that she is signed in', async () => {
  cloudClient.enabled = true
  useCloudSync.setState({ ready: false, session: null })
  const { screen } = await openWelcome(noNarration())
  await screen.getByTestId('welcome-adult').click()
  // The pictures of the page have loaded only now.
  window.dispatchEvent(new PageTransitionEvent('pageshow'))
  await expect.element(screen.getByTestId('welcome-adult')).toBeDisabled()
  expect(window.location.hash).toBe('#hos')
  useCloudSync.setState({ ready: true, session: { role: 'teacher' } as CloudSession })
  await expect.poll(() => window.location.hash).toBe('#ogretmen')
  cloudClient.enabled = false
})

it('opens the path at once where narration does not start by itself', async () => {
  useYolProgress.setState({ autoRead: false })
  const { start } = await openWelcome(narration())
  start.click()
  expect(window.location.hash).toBe(weekOne)
})
