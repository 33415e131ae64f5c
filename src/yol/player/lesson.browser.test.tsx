import '@tuvo/ui/styles.css'
import { EMPTY_PROGRESS, EMPTY_REWARDS } from '@tuvo/lessons'
import { beforeAll, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { guestStepHash } from '../../address'
import { useLiveStudent } from '../../classroom/liveStudent'
import { initI18n } from '../../i18n'
import { actOnceOnDoubleTaps, DOUBLE_TAP_MS } from '../../platform'
import { useYolProgress } from '../../store/yolProgress'
import { useYolRewards } from '../../store/yolRewards'
import YolPage from '../YolPage'

const task = (name: string, more: object = {}) => ({
  kind: 'task',
  tool: 'body',
  text: { tr: name, en: name },
  hint: { tr: `${name}!`, en: `${name}!` },
  ...more,
})

const jumps = [task('Otur'), task('Kalk'), task('Evde zıpla', { homework: true })]
let steps = jumps

function packOf(week: number) {
  const title = { tr: 'Zıpla', en: 'Jump' }
  const music = { level: 'kutu', scaleId: 'major', cycleId: 'c8', tempo: 80 }
  return { v: 1, course: 'zunu-ile-bestecilik', week, title, ...music, steps }
}

const button = (name: string) => page.getByRole('button', { name, exact: true })
const heading = (name: string) => page.getByRole('heading', { name, level: 1 })
const bubble = page.getByTestId('yol-bubble')
const helpIs = (level: number) =>
  expect.element(page.getByTestId('yol-player')).toHaveAttribute('data-help', `${level}`)

beforeAll(() => initI18n('tr'))
beforeEach(() => {
  localStorage.clear()
  steps = jumps
  // Nothing happens by itself.
  localStorage.setItem('ravelo.yol.auto', '0')
  useYolProgress.setState({ progress: EMPTY_PROGRESS, stepsDone: {}, autoRead: false })
  useYolRewards.setState({ rewards: EMPTY_REWARDS })
  vi.stubGlobal('fetch', async (url: string) => {
    const week = Number(url.match(/hafta-(\d+)\.json$/)?.[1])
    return week <= 2 || week === 16
      ? Response.json(packOf(week))
      : new Response('', { status: 404 })
  })
})

test('a lesson stays a lesson to its end, and then its homework begins anew', async () => {
  const screen = await render(<YolPage hash="#yol/hafta-01?odev=1" />)
  await expect.element(page.getByText('1. hafta · Kutu')).toBeVisible()
  await button('Başla').click()

  // The button is marked as disabled, but still answers.
  await button('Sonraki').click({ force: true })
  await expect.element(bubble).toHaveTextContent('Önce bu adımı yap.')
  await button('Yaptım').click()
  await button('Sonraki').click()
  await expect.element(page.getByText('Adım 2 / 2')).toHaveFocus()
  await button('Yaptım').click()
  await button('Haftayı bitir').click()

  await expect.element(heading("Zunu'ya çal")).toHaveFocus()
  await button('Atla').click()
  await expect.element(heading('1. hafta tamam!')).toBeVisible()
  await expect.element(page.getByRole('status')).toHaveTextContent('Bir yıldız kazandın!')
  // The second tap of a double one falls through.
  const homework = page.getByRole('link', { name: 'Ödevi şimdi yap' }).element()
  expect(getComputedStyle(homework).pointerEvents).toBe('none')
  await expect.element(page.getByText('Sonraki hafta', { exact: true })).not.toBeInTheDocument()
  await page.getByRole('link', { name: 'Ödevi şimdi yap' }).click()

  await expect.element(page.getByText('Haftanın ödevi · Kutu')).toBeVisible()
  await button('Başla').click()
  await button('Yaptım').click()
  await button('Ödevi bitirdim').click()
  await expect.element(heading('1. hafta ödevi tamam!')).toBeVisible()
  const nextWeek = page.getByRole('link', { name: 'Sonraki hafta' })
  await expect.element(nextWeek).toHaveAttribute('href', '#yol/hafta-02')
  expect(useYolProgress.getState().progress).toMatchObject({ completed: [1], homeworkPending: [] })

  // Played again, the lesson has no finished steps.
  await screen.rerender(<YolPage hash="#yol/hafta-01" />)
  await button('Başla').click()
  await expect.element(button('Sonraki')).toHaveAttribute('aria-disabled', 'true')
})

test('the last week promises no next one, and leads back to the path', async () => {
  useYolProgress.setState({ progress: { ...EMPTY_PROGRESS, completed: [15] } })
  steps = jumps.slice(1)
  await render(<YolPage hash="#yol/hafta-16?odev=1" />)
  await button('Başla').click()
  await button('Yaptım').click()
  await button('Haftayı bitir').click()
  await button('Atla').click()
  await expect.element(heading('16. hafta tamam!')).toBeVisible()
  await expect.element(page.getByText('sonraki hafta açılır')).not.toBeInTheDocument()
  await page.getByRole('link', { name: 'Ödevi şimdi yap' }).click()
  await button('Başla').click()
  await button('Yaptım').click()
  await button('Ödevi bitirdim').click()
  await expect.element(heading('16. hafta ödevi tamam!')).toBeVisible()
  await expect.element(page.getByRole('link', { name: 'Sonraki hafta' })).not.toBeInTheDocument()
  await expect.element(page.getByRole('link', { name: 'Yola dön' })).toHaveClass('pri')
})

test('the piece of a finished lesson is not there when the lesson begins again', async () => {
  const draft = () => localStorage.getItem('ravelo.yol.piece.v1.h01')
  steps = [task('Yaz', { tool: 'grid' })]
  await render(<YolPage hash="#yol/hafta-01?adim=1" />)
  await expect.poll(draft).not.toBeNull()
  await button('Yaptım').click()
  await button('Haftayı bitir').click()
  await button('Atla').click()
  await expect.element(heading('1. hafta tamam!')).toBeVisible()
  await expect.poll(draft).toBeNull()
})

test('a lesson that was left goes on at its next step, with the piece written in it', async () => {
  const draft = () => localStorage.getItem('ravelo.yol.piece.v1.h01')
  steps = [task('Otur'), task('Yaz', { tool: 'grid' }), task('Oku')]
  const first = await render(<YolPage hash="#yol/hafta-01" />)
  await button('Başla').click()
  await button('Yaptım').click()
  await button('Sonraki').click()
  await expect.poll(draft).not.toBeNull()
  const written = draft()
  await first.unmount()

  // As after a restart of the app.
  useYolProgress.setState({ stepsDone: {} })
  await render(<YolPage hash="#yol/hafta-01" />)
  await button('Başla').click()
  await expect.element(page.getByText('Adım 2 / 3')).toHaveFocus()
  expect(draft()).toBe(written)
})

test('a tap on Zunu keeps the step here, with its help, until the next tap', async () => {
  localStorage.removeItem('ravelo.yol.auto')
  localStorage.setItem('ravelo.yol.idleMs', '300')
  await render(<YolPage hash="#yol/hafta-01?adim=1" />)
  const zunu = page.getByRole('button', { name: 'Durdur', exact: true }).first()
  await zunu.click()
  await expect.element(zunu).toHaveAttribute('aria-pressed', 'true')
  await helpIs(1)
  await button('Yaptım').click()
  await expect.element(button('Sonraki')).toHaveAttribute('aria-disabled', 'false')
  await new Promise((resolve) => setTimeout(resolve, 2000))
  await expect.element(heading('Adım 1 / 2')).toBeVisible()
  await zunu.click()
  await expect.element(heading('Adım 2 / 2')).toHaveFocus()
})

test('a child who does nothing is helped in three stages, until a touch', async () => {
  localStorage.setItem('ravelo.yol.idleMs', '300')
  await render(<YolPage hash="#yol/hafta-01?adim=1" />)
  await expect.element(bubble).toHaveTextContent('Otur!')
  const said: (string | null)[] = []
  const observer = new MutationObserver(() => said.push(bubble.element().textContent))
  observer.observe(bubble.element(), { characterData: true, childList: true, subtree: true })

  await expect.element(bubble).toHaveTextContent('Birlikte yapalım! Şimdi bak.')
  // Nothing sounds on this step, so Zunu repeats the task instead of saying "listen once more".
  expect(said).toEqual(['İpucu: Otur!', 'Otur!', 'Birlikte yapalım! Şimdi bak.'])
  observer.disconnect()
  localStorage.removeItem('ravelo.yol.idleMs')
  await page.getByText('Adım 1 / 2').click()
  await expect.element(bubble).toHaveTextContent(/^(Otur!|İpucu: Otur!)$/)
})

test('Zunu asks what the round of a game asks', async () => {
  const level = { task: 'count', target: [2, 3], ask: 'last' }
  const levels = [level, { ...level, target: [3, 2] }]
  steps = [task('Boncuk', { tool: 'game', game: { kind: 'group', levels } })]
  await render(<YolPage hash="#yol/hafta-01?adim=1" />)
  await expect.element(bubble).toHaveTextContent('Son sepette kaç boncuk var?')
})

test('help comes also after a tune that was left while it sounded', async () => {
  localStorage.setItem('ravelo.yol.idleMs', '300')
  steps = [task('Otur'), task('Dinle', { tool: 'listen', play: [1, 3, 5, 1, 3, 5, 1, 3, 5, 1] })]
  await render(<YolPage hash="#yol/hafta-01?adim=2" />)
  await page.getByTestId('yol-play').click()
  await button('Önceki').click()
  await helpIs(1)
})

test('on a phone neither what Zunu says nor the stones of a tune push the play button', async () => {
  await page.viewport(360, 800)
  onTestFinished(() => page.viewport(1200, 900))
  const longest = 'Dinle, soruya cevap ver. Alçak ses kalın, yüksek ses ince'
  steps = [task(longest, { tool: 'listen', play: [1, 3] }), task('Otur')]
  await render(
    <div id="root">
      <YolPage hash="#yol/hafta-01?adim=1" />
    </div>,
  )
  const play = page.getByTestId('yol-play')
  await expect.element(bubble).toHaveTextContent(longest)
  const top = () => play.element().getBoundingClientRect().top
  const before = top()
  await button('Sonraki').click({ force: true })
  await expect.element(bubble).toHaveTextContent('Önce bu adımı yap.')
  expect(top()).toBe(before)
  await play.click()
  await expect.element(button('Bir daha çal')).toBeEnabled()
  await expect.element(page.getByTestId('yol-strip')).toBeVisible()
  // What was down comes up again.
  await expect.poll(top).toBe(before)
})

test('whoever comes back to a lesson with every step done ends it when it likes', async () => {
  localStorage.removeItem('ravelo.yol.auto')
  useYolProgress.setState({ stepsDone: { 1: [0, 1] } })
  await render(<YolPage hash="#yol/hafta-01" />)
  await button('Başla').click()
  await expect.element(heading('Adım 2 / 2')).toHaveFocus()
  await new Promise((resolve) => setTimeout(resolve, 2000))
  await button('Haftayı bitir').click()
  await expect.element(heading("Zunu'ya çal")).toHaveFocus()
})

test('a double tap goes back one step, and on by one that is done', async () => {
  onTestFinished(actOnceOnDoubleTaps())
  steps = [task('Otur'), task('Kalk'), task('Zıpla')]
  useYolProgress.setState({ stepsDone: { 1: [0, 1, 2] } })
  await render(<YolPage hash="#yol/hafta-01?adim=3" />)
  await button('Önceki').dblClick()
  await expect.element(heading('Adım 2 / 3')).toBeVisible()
  await button('Önceki').click()
  await button('Sonraki').dblClick()
  await expect.element(heading('Adım 2 / 3')).toBeVisible()
})

test('Zunu reads the step again as help while reading is on, but never over its tune', async () => {
  localStorage.setItem('ravelo.yol.idleMs', '500')
  const read = vi.spyOn(HTMLMediaElement.prototype, 'play')
  const narrated = { sesAdim: 1, ses: false }
  steps = [task('Otur', narrated), task('Duy ve yaz', { tool: 'dictation', ...narrated })]
  const screen = await render(<YolPage hash="#yol/hafta-01?adim=1" />)
  await expect.element(button('Bu adımı sesli dinle')).toBeVisible()
  await helpIs(3)
  expect(read).not.toHaveBeenCalled()
  useYolProgress.setState({ autoRead: true })
  await page.getByText('Adım 1 / 2').click()
  await expect.element(bubble).toHaveTextContent('Bir daha dinle, sonra dene!')
  await expect.poll(() => read.mock.calls.length).toBe(1)
  await helpIs(2)
  await screen.unmount()

  await render(<YolPage hash="#yol/hafta-01?adim=2" />)
  await page.getByTestId('dictation-start').click()
  // The dictation may come later than the first help.
  read.mockClear()
  await helpIs(3)
  expect(read).not.toHaveBeenCalled()
  read.mockRestore()
})

test('a lesson begins with a tune of last week to play back', async () => {
  localStorage.removeItem('ravelo.yol.auto')
  useYolProgress.setState({ progress: { ...EMPTY_PROGRESS, completed: [1] } })
  steps = [task('Dinle', { tool: 'listen', play: [3, 0, 1] })]
  await render(<YolPage hash="#yol/hafta-02" />)
  await button('Başla').click()
  await expect.element(heading('Geçen haftayı hatırla')).toHaveFocus()
  await expect.element(page.getByText(/^Şimdi sen çal/)).toBeVisible()

  await page.getByTestId('yol-pad-1').click()
  await expect.element(page.getByText('Tekrar dene!')).toBeVisible()
  // The second half of a double tap is no mistake.
  await page.getByTestId('yol-pad-3').dblClick()
  await expect.element(page.getByText(/^Şimdi sen çal/)).toBeVisible()
  await page.getByTestId('yol-pad-1').click()
  await expect.element(page.getByText('Adım 1 / 1')).toHaveFocus()
})

test("a class plays a step of a locked week, which leaves no trace on the child's own path", async () => {
  steps = [task('Otur'), task('Yaz', { tool: 'grid' }), task('Kalk')]
  const trace = () => [
    Object.keys(localStorage).filter((key) => /steps|piece|sureler/.test(key)),
    useYolProgress.getState(),
  ]
  const before = trace()
  const hash = guestStepHash(2, 1, 'ders')
  window.location.hash = hash
  const screen = await render(<YolPage hash={hash} />)
  await expect.element(heading('Adım 2 / 3')).toBeVisible()
  await expect.element(page.getByRole('link', { name: 'Derse dön' })).toBeVisible()
  await expect.element(button('Yaptım')).toBeVisible()
  expect(window.location.hash).toBe(hash)
  // The player counts whole seconds.
  await new Promise((resolve) => setTimeout(resolve, 1500))
  await button('Yaptım').click()
  await button('Derse dön').click()
  await expect.poll(() => window.location.hash).toBe('#ders')
  await screen.unmount()
  await expect.poll(trace).toEqual(before)
})

test('whoever plays for the class may go back once the lesson has moved on', async () => {
  const step = {
    kind: 'home_game',
    payload: { rounds: 1, level: 'kutu', scaleId: 'major' },
  } as const
  const entry = (sentAt: number, isNew: boolean) => ({
    ...{ activity: { ...step, id: `${sentAt}`, sentAt }, isNew },
    ...{ closed: false, submitted: false },
  })
  useLiveStudent.setState({ openId: '1', inbox: [entry(1, false)] })
  const hash = guestStepHash(2, 1, 'ders')
  window.location.hash = hash
  const screen = await render(<YolPage hash={hash} />)
  await button('Derse dön').click({ force: true })
  await expect.element(bubble).toHaveTextContent('Önce bu adımı yap.')
  useLiveStudent.setState({ inbox: [entry(2, true), entry(1, false)] })
  await expect.element(bubble).toHaveTextContent('Öğretmeninden yeni etkinlik')
  // Sooner it would be the second half of a double tap.
  await new Promise((resolve) => setTimeout(resolve, DOUBLE_TAP_MS))
  await button('Derse dön').click()
  await expect.poll(() => window.location.hash).toBe('#ders')
  await screen.unmount()
  useLiveStudent.getState().leave()
})

test('says why there is no lesson', async () => {
  const screen = await render(<YolPage hash="#yol/hafta-03" />)
  const locked = 'Bu hafta henüz kilitli. 2. haftayı bitirince açılır.'
  await expect.element(page.getByText(locked)).toBeVisible()
  await expect.element(page.getByRole('heading', { name: '3. hafta' })).toBeVisible()
  // A finished week can be played again, whatever is open before it.
  useYolProgress.setState({ progress: { ...EMPTY_PROGRESS, completed: [3] } })
  await expect.element(page.getByRole('alert')).toHaveTextContent(/yüklenemedi/)
  await screen.unmount()
})
