import '@tuvo/ui/styles.css'
import { levelRows } from '@tuvo/theory'
import { beforeAll, expect, test, vi } from 'vitest'
import { cdp, page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../i18n'
import { MiniPad } from './MiniPad'

beforeAll(() => initI18n('tr'))

test('a touch plays at once and only once, a key plays by its place in the row', async () => {
  const onTap = vi.fn()
  const taps = () => onTap.mock.calls.splice(0).flat()
  await render(
    <>
      <input aria-label="Ad" />
      <MiniPad rows={levelRows('kutu', 'major')} onTap={onTap} />
    </>,
  )
  const third = page.getByTestId('yol-pad-3')
  third.element().dispatchEvent(new PointerEvent('pointerdown', { bubbles: true }))
  expect(taps()).toEqual([3])
  third.element().dispatchEvent(new MouseEvent('click', { bubbles: true, detail: 1 }))
  expect(taps()).toEqual([])

  await userEvent.keyboard('1234')
  expect(taps()).toEqual([1, 3, 5])
  await userEvent.keyboard('{Control>}1{/Control}')
  await userEvent.type(page.getByRole('textbox'), '12')
  expect(taps()).toEqual([])
  await userEvent.keyboard('{Tab}{Enter}')
  expect(taps()).toEqual([1])
})

test('the upper home is a pad of its own', async () => {
  const onTap = vi.fn()
  const rows = levelRows('ravelo', 'major')
  await render(<MiniPad rows={rows} lit={8} glow={1} onTap={onTap} />)
  await userEvent.keyboard('8')
  expect(onTap).toHaveBeenCalledExactlyOnceWith(8)
  await expect.element(page.getByTestId('yol-pad-8')).toHaveClass('is-lit')
  await expect.element(page.getByTestId('yol-pad-8')).toHaveAccessibleName('1. derece, üst')
  await expect.element(page.getByTestId('yol-pad-1')).toHaveClass('is-glow')
  await expect.element(page.getByTestId('yol-pad-1')).not.toHaveClass('is-lit')
})

test('a hand that slides on its pad leaves the other hand its sound', async () => {
  const onTap = vi.fn()
  await render(<MiniPad rows={levelRows('kutu', 'major')} onTap={onTap} />)
  const frame = window.frameElement!.getBoundingClientRect()
  // The frame may be shown smaller than it is.
  const scale = frame.width / window.innerWidth
  const middleOf = (testId: string) => {
    const pad = page.getByTestId(testId).element().getBoundingClientRect()
    return {
      x: frame.left + (pad.left + pad.width / 2) * scale,
      y: frame.top + (pad.top + pad.height / 2) * scale,
    }
  }
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: object[]) =>
    cdp().send('Input.dispatchTouchEvent', { type, touchPoints } as never)
  const hand = { ...middleOf('yol-pad-1'), id: 1 }
  await touch('touchStart', hand)
  for (let way = 0; way < 50; way += 10) await touch('touchMove', { ...hand, y: hand.y + way })
  await touch('touchStart', { ...hand, y: hand.y + 50 }, { ...middleOf('yol-pad-5'), id: 2 })
  await touch('touchEnd')
  expect(onTap.mock.calls).toEqual([[1], [5]])
})
