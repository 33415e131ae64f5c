import { useState } from 'react'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { makeTestEnv } from '../games/testEnv'
import { pass, press, runOnFastTime } from '../games/testTime'
import { useGamePlayer, useOneShot } from '../kit'
import { KeptScenes } from './KeptScenes'

runOnFastTime()

const { env, heard } = makeTestEnv()
const stone = page.getByTestId('stone')

/** Plays its number by itself, and counts touches with a pause after each. */
function Game({ step }: { step: number }) {
  const [touches, setTouches] = useState(0)
  const player = useGamePlayer(env)
  useOneShot(100, () => player.play([{ p: step, at: 0, dur: 0.1 }]))
  const touch = () => {
    setTouches(touches + 1)
    player.soon(() => {}, 1000)
  }
  return (
    <button type="button" disabled={player.isWaiting} data-testid="stone" onClick={touch}>
      {`Adım ${step}: ${touches}`}
    </button>
  )
}

const lesson = (position: number, isKept = false) => (
  <KeptScenes position={position} isKept={isKept}>
    <Game step={position} />
  </KeptScenes>
)

test('a kept scene is found as it was left, another one begins anew, and one is on the page', async () => {
  const screen = await render(lesson(1))
  await press('stone')
  await screen.rerender(lesson(1, true))
  await screen.rerender(lesson(2))
  await press('stone')
  await expect.element(stone).toHaveTextContent('Adım 2: 1')
  await screen.rerender(lesson(1, true))
  await expect.element(stone).toHaveTextContent('Adım 1: 1')
  await screen.rerender(lesson(2))
  await expect.element(stone).toHaveTextContent('Adım 2: 0')
})

test('what a kept scene has done it does not do again, and what it waited for is over', async () => {
  heard.length = 0
  const screen = await render(lesson(1, true))
  await pass(500)
  await press('stone')
  await expect.element(stone).toBeDisabled()
  await screen.rerender(lesson(2))
  await pass(500)
  await screen.rerender(lesson(1, true))
  await expect.element(stone).toBeEnabled()
  await pass(500)
  expect(heard).toEqual([[1], [2]])
})
