import { beforeAll, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../i18n'
import { flows } from './flows'
import { Prompt } from './GameArea'
import { HeadInfo, HeadInfoProvider, HeadSlot, useSaidTask } from './HeadInfo'
import { RoundContext } from './Rounds'

beforeAll(() => initI18n('tr'))

test('what moves into the header and back stays the same, with all it holds', async () => {
  await page.viewport(1200, 800)
  await render(
    <HeadInfoProvider>
      <header>
        <HeadInfo part="info" />
      </header>
      <main>
        <HeadSlot slot="hint">
          <input aria-label="Ad" />
        </HeadSlot>
      </main>
    </HeadInfoProvider>,
  )
  const field = page.getByLabelText('Ad')
  await field.fill('Zunu')
  const element = field.element()
  const place = () => element.closest('header, main')?.tagName
  expect(place()).toBe('HEADER')

  await page.viewport(600, 800)
  await expect.poll(place).toBe('MAIN')
  await page.viewport(1200, 800)
  await expect.poll(place).toBe('HEADER')
  expect(field.element()).toBe(element)
  await expect.element(field).toHaveValue('Zunu')
})

test('the verdict finds its place on every screen, and takes no other room before', async () => {
  await page.viewport(600, 800)
  const filled: Node[] = []
  const observer = new MutationObserver((changes) =>
    filled.push(...changes.map(({ target }) => target)),
  )
  observer.observe(document.body, { childList: true, subtree: true })
  await render(
    <HeadInfoProvider>
      <header>
        <HeadInfo part="verdict" isNarrow />
      </header>
      <main>
        <HeadSlot slot="verdict">Tekrar dene</HeadSlot>
      </main>
      <footer>
        <HeadInfo part="verdict" />
      </footer>
    </HeadInfoProvider>,
  )
  const place = () =>
    page.getByText('Tekrar dene').element().closest('header, main, footer')?.tagName
  await expect.poll(place).toBe('HEADER')
  observer.disconnect()
  expect(filled.filter((element) => page.getByRole('main').element().contains(element))).toEqual([])
  await page.viewport(1200, 800)
  await expect.poll(place).toBe('FOOTER')
  await page.viewport(600, 800)
  await expect.poll(place).toBe('HEADER')
})

const Zunu = () => {
  const task = useSaidTask()
  return <output>{task?.isNew ? task.text : 'the lesson'}</output>
}

test('Zunu says what a round asks, and the words of the lesson where there is but one', async () => {
  const game = (total: number, task: string) => (
    <HeadInfoProvider>
      <Zunu />
      <RoundContext value={{ flow: flows.round, index: 0, total, won: 0, isWon: false }}>
        <Prompt key={total} task={task} />
      </RoundContext>
    </HeadInfoProvider>
  )
  const zunu = page.getByRole('status').first()
  const { rerender } = await render(game(2, 'Old or new?'))
  await expect.element(zunu).toHaveTextContent('Old or new?')
  await rerender(game(1, 'Old or new?'))
  await expect.element(zunu).toHaveTextContent('the lesson')
  await rerender(game(1, 'Which new one?'))
  await expect.element(zunu).toHaveTextContent('Which new one?')
})
