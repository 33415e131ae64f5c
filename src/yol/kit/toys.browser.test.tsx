import { levelRows } from '@tuvo/theory'
import { type ReactNode, useState } from 'react'
import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../i18n'
import { actOnceOnDoubleTaps, DOUBLE_TAP_MS, installTapClickFix } from '../../platform'
import { Hit } from '../dunya'
import {
  ChoiceCard,
  DragPiece,
  GameStone,
  MachineButton,
  MiniPad,
  PressPad,
  SlotPlace,
  starterTunes,
  ToyButton,
  TuneCard,
  useDrag,
} from './index'

const wait = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms))
const toy = page.getByRole('button', { name: 'Toy' })

beforeAll(() => initI18n('tr'))
let passedMs = 0
/** Lets so much time pass that the next touch is one of its own. */
const later = () => {
  passedMs += DOUBLE_TAP_MS
}
beforeEach(() => {
  const now = performance.now.bind(performance)
  vi.spyOn(performance, 'now').mockImplementation(() => now() + passedMs)
  later()
  return () => vi.restoreAllMocks()
})

function Carried({ onTap }: { onTap: () => void }) {
  const drag = useDrag<number>({ disabled: false, onTap, onDrop: () => {} })
  return (
    <DragPiece drag={drag} piece={1} label="Toy">
      1
    </DragPiece>
  )
}

const toys: [string, (act: () => void) => ReactNode][] = [
  ['stone', (act) => <GameStone degree={1} label="Toy" onClick={act} />],
  ['card', (act) => <ChoiceCard onClick={act}>Toy</ChoiceCard>],
  ['place', (act) => <SlotPlace label="Toy" onClick={act} />],
  ['pad', (act) => <PressPad label="Toy" onPress={act} />],
  ['field', (act) => <Hit box={{ x: 0, y: 0, w: 60, h: 60 }} label="Toy" onTap={act} />],
]

test.each(toys)('a %s acts as a finger or a key comes down, and once', async (_, show) => {
  const act = vi.fn()
  const acts = () => act.mock.calls.splice(0).length
  await render(show(act))
  toy.element().dispatchEvent(new PointerEvent('pointerdown', { bubbles: true }))
  expect(acts()).toBe(1)
  later()
  await toy.click()
  expect(acts()).toBe(1)

  for (const key of [' ', 'Enter']) {
    await userEvent.keyboard(`{${key}>3}`)
    expect(acts()).toBe(1)
    await userEvent.keyboard(`{/${key}}`)
    expect(acts()).toBe(0)
  }
})

/** A touch as some web views report it: no click follows. */
async function touchWithoutClick(target: Element) {
  const { left, top } = target.getBoundingClientRect()
  const at = { bubbles: true, clientX: left + 5, clientY: top + 5 }
  const pointer = { ...at, isPrimary: true, pointerId: 1 }
  const touch = new Touch({ identifier: 0, target, clientX: at.clientX, clientY: at.clientY })
  const touches = { bubbles: true, changedTouches: [touch] }
  target.dispatchEvent(new PointerEvent('pointerdown', pointer))
  target.dispatchEvent(new TouchEvent('touchstart', { ...touches, touches: [touch] }))
  target.dispatchEvent(new PointerEvent('pointerup', pointer))
  target.dispatchEvent(new TouchEvent('touchend', { ...touches, touches: [] }))
  await wait(120)
}

test.each([...toys, ['piece to carry', (act: () => void) => <Carried onTap={act} />] as const])(
  'a %s acts once where a touch brings no click',
  async (_, show) => {
    const remove = installTapClickFix()
    const act = vi.fn()
    await render(<div className="rv-yol-lesson">{show(act)}</div>)
    await touchWithoutClick(toy.element())
    expect(act).toHaveBeenCalledTimes(1)
    remove()
  },
)

test.each([...toys, ['piece to carry', (act: () => void) => <Carried onTap={act} />] as const])(
  'a %s acts each time that a screen reader presses it, also where its clicks are counted',
  async (_, show) => {
    const act = vi.fn()
    await render(show(act))
    // A finger that has slipped off never clicked.
    toy.element().dispatchEvent(new PointerEvent('pointerdown', { bubbles: true }))
    toy.element().dispatchEvent(new PointerEvent('pointercancel', { bubbles: true }))
    act.mockClear()
    for (let press = 0; press < 2; press += 1)
      toy.element().dispatchEvent(new PointerEvent('click', { bubbles: true, detail: 1 }))
    expect(act).toHaveBeenCalledTimes(2)
  },
)

test('a piece to carry answers also while a thumb rests on the glass, but to one finger only', async () => {
  const tap = vi.fn()
  await render(<Carried onTap={tap} />)
  const finger = (type: string, pointerId: number) =>
    toy.element().dispatchEvent(new PointerEvent(`pointer${type}`, { bubbles: true, pointerId }))
  finger('down', 2)
  finger('down', 3)
  finger('up', 3)
  finger('cancel', 3)
  expect(tap).not.toHaveBeenCalled()
  finger('up', 2)
  expect(tap).toHaveBeenCalledOnce()
})

function Switch() {
  const [isOn, setIsOn] = useState(false)
  return (
    <ToyButton aria-pressed={isOn} onPress={() => setIsOn(!isOn)}>
      Toy
    </ToyButton>
  )
}

test('quick touches on two neighbours are both meant, however near each other', async () => {
  await render(
    <div style={{ display: 'flex' }}>
      <Switch />
      <Switch />
    </div>,
  )
  const [first, second] = toy.elements()
  const y = first!.getBoundingClientRect().top + 5
  const edge = second!.getBoundingClientRect().left
  for (const [element, clientX] of [
    [first!, edge - 3],
    [second!, edge + 3],
  ] as const)
    element.dispatchEvent(new PointerEvent('pointerdown', { bubbles: true, clientX, clientY: y }))
  for (const element of [first!, second!])
    await expect.element(element).toHaveAttribute('aria-pressed', 'true')
})

test('a double tap is one answer, and two touches are two', async () => {
  await render(<Switch />)
  await userEvent.dblClick(toy)
  await expect.element(toy).toHaveAttribute('aria-pressed', 'true')
  later()
  await toy.click()
  await expect.element(toy).toHaveAttribute('aria-pressed', 'false')
})

test('a mouse tells by itself which of its clicks are double', async () => {
  const remove = actOnceOnDoubleTaps()
  await render(<Switch />)
  const isOn = () => toy.element().getAttribute('aria-pressed') === 'true'
  await userEvent.dblClick(toy)
  expect(isOn()).toBe(true)
  await toy.click()
  expect(isOn()).toBe(false)
  await toy.click()
  expect(isOn()).toBe(true)
  remove()
})

test('a pad writes each of two quick touches, but one stone for a child who touches all twice', async () => {
  const write = vi.fn()
  await render(<MiniPad rows={levelRows('kutu', 'major')} onTap={write} />)
  const written = async (touch: 'click' | 'dblClick', times = 1) => {
    write.mockClear()
    for (let time = 0; time < times; time++) {
      later()
      await userEvent[touch](page.getByTestId(`yol-pad-${[1, 3, 5][time % 3]}`))
    }
    return write.mock.calls.length
  }
  await written('dblClick', 8)
  expect(await written('dblClick', 3)).toBe(3)
  expect(await written('click', 3)).toBe(3)
  expect(await written('dblClick', 3)).toBe(6)
})

function Tune() {
  const [isChosen, setIsChosen] = useState(true)
  const pick = () => setIsChosen(!isChosen)
  return <TuneCard item={starterTunes[0]} isChosen={isChosen} onPick={pick} testId="yol-tune" />
}

test('a double tap on a chosen tune gives it back', async () => {
  await render(<Tune />)
  const card = page.getByTestId('yol-tune')
  await userEvent.dblClick(card)
  expect(card.element().getAttribute('data-state')).toBe('idle')
})

test('the second half of a double tap is known also where a slow tablet answers it late', async () => {
  vi.restoreAllMocks()
  await render(<Switch />)
  let touches = 0
  toy.element().addEventListener('pointerdown', () => {
    const end = performance.now() + DOUBLE_TAP_MS
    if (++touches === 2) while (performance.now() < end);
  })
  await userEvent.dblClick(toy)
  await expect.element(toy).toHaveAttribute('aria-pressed', 'true')
})

function Machine({ stop }: { stop: () => void }) {
  const [isRunning, setIsRunning] = useState(false)
  const machine = { isRunning, start: () => setIsRunning(true), stop }
  return (
    <MachineButton machine={machine} disabled={false} testId="yol-machine">
      Toy
    </MachineButton>
  )
}

test('a machine that was started by a double tap goes on', async () => {
  const stop = vi.fn()
  await render(<Machine stop={stop} />)
  await userEvent.dblClick(toy)
  expect(stop).not.toHaveBeenCalled()
  later()
  await toy.click()
  expect(stop).toHaveBeenCalledTimes(1)
})

function Sheet({ onRemove }: { onRemove: () => void }) {
  const [isPrinted, setIsPrinted] = useState(false)
  const act = isPrinted ? onRemove : () => setIsPrinted(true)
  return (
    <ToyButton key={String(isPrinted)} data-place={isPrinted ? 'print' : 'cell'} onPress={act}>
      Toy
    </ToyButton>
  )
}

test('what appears under a finger that has just tapped takes nothing from it', async () => {
  const remove = vi.fn()
  await render(<Sheet onRemove={remove} />)
  await userEvent.dblClick(toy)
  expect(remove).not.toHaveBeenCalled()
  later()
  await toy.click()
  expect(remove).toHaveBeenCalledTimes(1)
})

test('the click that ends a touch goes to nothing that has appeared meanwhile', async () => {
  const remove = vi.fn()
  await render(<Sheet onRemove={remove} />)
  toy.element().dispatchEvent(new PointerEvent('pointerdown', { bubbles: true }))
  await expect.element(toy).toHaveAttribute('data-place', 'print')
  const click = () => toy.element().dispatchEvent(new MouseEvent('click', clicked))
  const clicked = { bubbles: true, detail: 1 }
  click()
  expect(remove).not.toHaveBeenCalled()
  click()
  expect(remove).toHaveBeenCalledTimes(1)
})

test('a card of a list that scrolls waits until the finger has left it', async () => {
  const pick = vi.fn()
  await render(
    <ChoiceCard isListed onClick={pick}>
      Toy
    </ChoiceCard>,
  )
  toy.element().dispatchEvent(new PointerEvent('pointerdown', { bubbles: true }))
  expect(pick).not.toHaveBeenCalled()
  await toy.click()
  expect(pick).toHaveBeenCalledTimes(1)
})
