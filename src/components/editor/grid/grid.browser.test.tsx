import { createPiece, firstPiece, type Piece, placeNote } from '@tuvo/kiremo'
import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import { DOUBLE_TAP_MS } from '../../../platform'
import { useEditorStore } from '../../../store/editor'
import { useBorrowedEditor } from '../useBorrowedEditor'
import { Grid } from './Grid'

const store = useEditorStore.getState
const grid = () => page.getByRole('grid')
const melody = () =>
  store().piece.sections[store().piece.current]!.melody.map(({ p, step, len }) => [p, step, len])

/** Sends a pointer to the middle of a cell; rows count from the top. */
function point(type: string, row: number, step: number, pointerId = 1, pointerType = '') {
  const sheet = grid().element()
  const cells = sheet.querySelector('.board-steps')!.getBoundingClientRect()
  const rows = sheet.querySelectorAll('.board-row').length
  const clientX = cells.left + ((step + 0.5) * cells.width) / store().piece.time.cycleSteps
  const clientY = cells.top + ((row + 0.5) * cells.height) / rows
  const pointer = { bubbles: true, pointerId, pointerType, clientX, clientY }
  sheet.dispatchEvent(new PointerEvent(type, pointer))
}

beforeAll(async () => {
  await initI18n('tr')
  // Made-up pointers can't be captured.
  vi.spyOn(Element.prototype, 'setPointerCapture').mockReturnValue()
})
beforeEach(() => {
  store().resetPiece(createPiece({ level: 'satir' }))
  store().setCoverNotes(false)
})

test('a stone is placed, pulled longer and shorter, and taken away', async () => {
  const onPreviewPitch = vi.fn()
  await render(<Grid onPreviewPitch={onPreviewPitch} />)
  point('pointerdown', 4, 2)
  expect(melody()).toEqual([[60, 2, 1]])
  point('pointermove', 4, 9, 2)
  for (const step of [3, 5, 4, 0]) point('pointermove', 4, step)
  expect(melody()).toEqual([[60, 2, 1]])
  expect(store().undoStack).toHaveLength(5)
  point('pointermove', 4, 4)
  point('pointerup', 4, 4)
  point('pointermove', 4, 9)
  expect(melody()).toEqual([[60, 2, 3]])
  point('pointerdown', 4, 4)
  expect(melody()).toEqual([])
  expect(onPreviewPitch.mock.calls).toEqual([[60]])
})

test('a double tap places a stone, and a later one takes it away', async () => {
  await render(<Grid />)
  const doubleTap = () => {
    for (const type of ['pointerdown', 'pointerup', 'pointerdown', 'pointerup']) point(type, 4, 2)
  }
  doubleTap()
  expect(melody()).toEqual([[60, 2, 1]])
  await new Promise((resolve) => setTimeout(resolve, DOUBLE_TAP_MS))
  doubleTap()
  expect(melody()).toEqual([])
})

test('each click of a mouse counts', async () => {
  await render(<Grid />)
  const click = () => ['pointerdown', 'pointerup'].map((type) => point(type, 4, 2, 1, 'mouse'))
  click()
  expect(melody()).toEqual([[60, 2, 1]])
  click()
  expect(melody()).toEqual([])
})

test('all steps are equally wide, whatever their lines', async () => {
  const { container } = await render(<Grid />)
  const steps = [...container.querySelectorAll('.board-steps > i')]
  const widths = steps.map((step) => step.getBoundingClientRect().width)
  expect(Math.max(...widths) - Math.min(...widths)).toBeLessThan(0.1)
})

test('a tall board opens at its stones, also where they lie far apart', async () => {
  const commas = createPiece({ level: 'tamkoma', scaleId: 'rast', tonic: 0 })
  const far = [0, 52].reduce((piece, p, i) => placeNote(piece, { p, step: i * 4, len: 2 }), commas)
  store().resetPiece(far)
  const { container } = await render(
    <div style={{ display: 'grid', gridTemplateRows: 'minmax(0, 1fr)', height: 300 }}>
      <Grid />
    </div>,
  )
  const board = container.querySelector('.board-scroll')!.getBoundingClientRect()
  const stones = [...container.querySelectorAll('.board-note')]
  expect(stones).toHaveLength(2)
  const seen = stones.map((stone) => stone.getBoundingClientRect())
  expect(seen.some(({ top, bottom }) => top >= board.top && bottom <= board.bottom)).toBe(true)
})

test('a finger that scrolls the page leaves the piece as it was', async () => {
  await render(<Grid />)
  point('pointerdown', 0, 0)
  point('pointercancel', 0, 0)
  document.dispatchEvent(new Event('scroll'))
  expect(melody()).toEqual([])
  point('pointerdown', 0, 1)
  point('pointercancel', 0, 1)
  expect(melody()).toEqual([[67, 1, 1]])
})

test('the keys do all that a finger does', async () => {
  await render(<Grid />)
  ;(grid().element() as HTMLElement).focus()
  await userEvent.keyboard('{ArrowLeft}{ArrowDown}{ArrowUp} ')
  expect(melody()).toEqual([[62, 15, 1]])
  await userEvent.keyboard('{ArrowRight}{Enter}{Shift>}{ArrowRight}{ArrowRight}{/Shift}')
  expect(melody()[0]).toEqual([62, 0, 3])
  await expect
    .element(page.getByRole('gridcell', { selected: true, includeHidden: true }))
    .toHaveAccessibleName(/2\. derece, 1\. adım, 3 adım$/)
  await userEvent.keyboard('{ArrowRight}{Delete}')
  expect(melody()).toEqual([[62, 15, 1]])
  // The row of the focus goes: the keys start again at the lowest.
  store().setLevel('kutu')
  await expect.poll(() => grid().element().querySelectorAll('.board-row').length).toBe(3)
  await userEvent.keyboard(' ')
  expect(melody()[0]).toEqual([60, 0, 1])
})

test('an answer is shown with its marks and cannot be changed', async () => {
  store().resetPiece(firstPiece())
  const before = melody()
  const marks = [
    { p: 60, step: 0, correct: true },
    { p: 64, step: 2, correct: false },
    { p: 64, step: 7, correct: false },
  ]
  await render(<Grid review={{ marks, ghosts: [{ p: 62, step: 1, len: 2 }] }} />)
  await expect.element(grid()).toHaveAttribute('aria-readonly', 'true')
  expect(page.getByRole('img', { name: 'doğru' }).elements()).toHaveLength(1)
  expect(page.getByRole('img', { name: 'yanlış' }).elements()).toHaveLength(1)
  await expect.element(page.getByRole('gridcell', { name: 'kaçan taş' })).toBeVisible()
  point('pointerdown', 0, 0)
  ;(grid().element() as HTMLElement).focus()
  await userEvent.keyboard(' ')
  expect(melody()).toEqual(before)
})

function Borrower({ piece }: { piece: Piece }) {
  return useBorrowedEditor(piece) ? <Grid /> : null
}

test("a covered board takes no stones for the child's own piece, but does for a borrowed one", async () => {
  store().setCoverNotes(true)
  const own = await render(<Grid />)
  point('pointerdown', 0, 0)
  expect(melody()).toEqual([])
  await own.unmount()

  await render(<Borrower piece={createPiece({ level: 'kutu' })} />)
  await expect.element(grid()).toBeVisible()
  point('pointerdown', 0, 0)
  expect(melody()).toEqual([[67, 0, 1]])
})

test("screens that borrow the editor one after another give the child's own piece back", async () => {
  const own = placeNote(createPiece({ title: 'Benim' }), { p: 60, step: 0, len: 1 })
  store().resetPiece(own)
  const titled = (title: string) => <Borrower key={title} piece={createPiece({ title })} />
  const screen = await render(titled('Bir'))
  expect(store().piece.title).toBe('Bir')
  await screen.rerender(titled('İki'))
  expect(store().piece.title).toBe('İki')
  await screen.unmount()
  expect(store().piece).toBe(own)
})

test('a board that is higher than its place opens at its stones', async () => {
  const tune = placeNote(createPiece({ level: 'ravelo' }), { p: 62, step: 0, len: 1 })
  store().resetPiece(tune)
  const { container } = await render(
    <div style={{ display: 'grid', gridTemplateRows: 150 }}>
      <Grid />
    </div>,
  )
  const place = container.querySelector('.board-scroll')!.getBoundingClientRect()
  const stone = container.querySelector('.board-note')!.getBoundingClientRect()
  expect(stone.top).toBeGreaterThan(place.top)
  expect(stone.bottom).toBeLessThan(place.bottom)
})
