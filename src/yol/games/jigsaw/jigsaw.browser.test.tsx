import { beforeAll, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import { makeTestEnv } from '../testEnv'
import { pass, press, runOnFastTime } from '../testTime'
import JigsawGame from './JigsawGame'

const game = page.getByTestId('yol-jigsaw')
const slots = () => game.element().getAttribute('data-slots')
const place = (slot: number) => page.getByTestId(`yol-slot-${slot}`).getByRole('button')

async function lay(piece: number, slot: number) {
  await press(`yol-piece-${piece}`)
  ;(place(slot).element() as HTMLElement).click()
  await pass(1)
}

beforeAll(() => initI18n('tr'))
runOnFastTime()

test('pieces that sound alike may change places, and the whole tune wins once it was played', async () => {
  const { env, given, heard } = makeTestEnv()
  await render(<JigsawGame {...given} play={[1, 3, 5, 1]} config={{ kind: 'jigsaw' }} />)
  await lay(3, 0)
  await lay(1, 2)
  await lay(2, 1)
  await lay(0, 3)
  expect(slots()).toBe('3,2,1,0')
  expect(env.onNo).toHaveBeenCalledExactlyOnceWith('Olmadı. Dinle, sonra yer değiştir.')

  await lay(1, 1)
  expect(slots()).toBe('3,1,2,0')
  expect(heard).toEqual([[60, 64, 67, 60]])
  expect(env.onOk).not.toHaveBeenCalled()
  await pass(2500)
  expect(env.onOk).toHaveBeenCalledOnce()
})

test('a piece can be carried to its place and back into the tray', async () => {
  const { given } = makeTestEnv()
  await render(<JigsawGame {...given} play={[1, 3, 5]} config={{ kind: 'jigsaw' }} />)
  const piece = page.getByTestId('yol-piece-1')
  await userEvent.dragAndDrop(piece, place(2))
  await expect.poll(slots).toBe('-,-,1')
  await userEvent.dragAndDrop(piece, page.getByTestId('yol-tray'))
  await expect.poll(slots).toBe('-,-,-')
})
