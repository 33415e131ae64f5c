import { levelRows } from '@tuvo/theory'
import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { StaffView4f } from './StaffView4f'
import { buildStaffMap } from './staffMap'
import '@tuvo/ui/styles.css'

const map = buildStaffMap(levelRows('ravelo', 'major'), 'major')
const slot = { step: null, long: false, state: 'idle' } as const

async function showStaff(disabled = false) {
  const onPick = vi.fn()
  await render(
    <div className="tema tema-gunduz" style={{ width: 320 }}>
      <StaffView4f
        map={map}
        notes={[slot, slot, slot, slot, slot, slot]}
        active={1}
        onPick={onPick}
        disabled={disabled}
        label="Dizek"
        testId="staff"
      />
    </div>,
  )
  const staff = page.getByTestId('staff').element()
  const box = staff.getBoundingClientRect()
  /** The height of a line or a space on the screen. */
  const heightOf = (step: number) => box.top + ((4 + (9 - step) * 11) / 140) * box.height
  const finger = (type: string, clientY: number, pointerId = 1) =>
    staff.dispatchEvent(
      new PointerEvent(`pointer${type}`, {
        bubbles: true,
        pointerId,
        isPrimary: pointerId === 1,
        clientX: box.left + 90,
        clientY,
      }),
    )
  return { onPick, finger, heightOf, bottom: box.bottom }
}

test('a finger slides to the place it means, and the note follows', async () => {
  const { onPick, finger, heightOf, bottom } = await showStaff()
  finger('down', heightOf(2))
  await expect.element(page.getByTestId('staff-preview')).toHaveAttribute('data-step', '2')
  finger('move', heightOf(4))
  await expect.element(page.getByTestId('staff-preview')).toHaveAttribute('data-step', '4')
  finger('down', heightOf(0), 2)
  finger('up', heightOf(0), 2)
  expect(onPick).not.toHaveBeenCalled()
  finger('up', bottom + 200)
  expect(onPick).toHaveBeenCalledExactlyOnceWith(map.lo)
  await expect.element(page.getByTestId('staff-preview')).not.toBeInTheDocument()

  finger('down', heightOf(2))
  await expect.element(page.getByTestId('staff-preview')).toBeInTheDocument()
  finger('cancel', heightOf(2))
  await expect.element(page.getByTestId('staff-preview')).not.toBeInTheDocument()
  finger('up', heightOf(2))
  expect(onPick).toHaveBeenCalledOnce()
})

test('every step is a button of its own, large enough at any size', async () => {
  const { onPick } = await showStaff()
  const third = page.getByRole('button', { name: 'Dizek 3' })
  expect(third.element().getBoundingClientRect().height).toBeGreaterThanOrEqual(56)
  ;(third.element() as HTMLElement).focus()
  await userEvent.keyboard('{Enter}')
  expect(onPick).toHaveBeenCalledExactlyOnceWith(map.lo + 2)
  // As a screen reader does it in Firefox.
  third.element().dispatchEvent(new PointerEvent('click', { bubbles: true, detail: 1 }))
  expect(onPick).toHaveBeenCalledTimes(2)
})

test('a locked staff keeps the focus and takes no notes', async () => {
  const { onPick, finger, heightOf } = await showStaff(true)
  const first = page.getByRole('button', { name: 'Dizek 1' })
  ;(first.element() as HTMLElement).focus()
  await userEvent.keyboard(' ')
  finger('down', heightOf(2))
  finger('up', heightOf(2))
  await expect.element(first).toHaveFocus()
  expect(onPick).not.toHaveBeenCalled()
})
