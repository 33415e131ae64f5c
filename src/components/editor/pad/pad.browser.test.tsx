import { createPiece } from '@tuvo/kiremo'
import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import { useEditorStore } from '../../../store/editor'
import { Pad } from './Pad'

const reports: string[] = []

function showPads() {
  return render(
    <>
      <input aria-label="name" />
      <Pad onPadDown={(p) => reports.push(`+${p}`)} onPadUp={(p) => reports.push(`-${p}`)} />
    </>,
  )
}

beforeAll(() => initI18n('tr'))
beforeEach(() => {
  reports.length = 0
  useEditorStore.getState().resetPiece(createPiece({ level: 'ravelo' }))
  useEditorStore.getState().setPadLayout('single')
})

test('keys play the pads, but not while a name is typed', async () => {
  await showPads()
  await userEvent.keyboard('a8')
  expect(reports).toEqual(['+60', '-60', '+72', '-72'])
  await userEvent.type(page.getByLabelText('name'), 'as')
  expect(reports).toHaveLength(4)
  await userEvent.click(page.getByRole('button', { name: /^2\. derece/ }))
  await userEvent.keyboard('a')
  expect(reports.slice(4)).toEqual(['+62', '-62', '+60', '-60'])
})

test('no pad hangs: its key may come up elsewhere, the window or the pad may go', async () => {
  const screen = await showPads()
  await userEvent.keyboard('{s>}')
  page.getByLabelText('name').element().focus()
  await userEvent.keyboard('{/s}')
  expect(reports).toEqual(['+62', '-62'])

  await userEvent.keyboard('{Tab}{d>}')
  window.dispatchEvent(new Event('blur'))
  expect(reports.slice(2)).toEqual(['+64', '-64'])
  await userEvent.keyboard('{/d}{f>}')
  await screen.unmount()
  expect(reports.slice(4)).toEqual(['+65', '-65'])
  await userEvent.keyboard('{/f}')
})

test('a square shows each row three steps above the one below it', async () => {
  useEditorStore.getState().setPadLayout('grid4')
  await showPads()
  const pads = page.getByRole('button', { name: /derece/ }).elements()
  expect(pads.map((pad) => pad.firstChild?.textContent).join('')).toBe('3456712345671234')
  expect(pads.filter((pad) => pad.querySelector('kbd')?.textContent === 'F')).toHaveLength(2)
})

test.each([0, 1])('a screen reader plays a pad too, and counts %s clicks', async (detail) => {
  vi.useFakeTimers()
  await showPads()
  const [pad] = page.getByRole('button', { name: /^1\. derece/ }).elements()
  pad.dispatchEvent(new PointerEvent('click', { bubbles: true, detail }))
  expect(reports).toEqual(['+60'])
  vi.advanceTimersByTime(300)
  expect(reports).toEqual(['+60', '-60'])
  vi.useRealTimers()
})
