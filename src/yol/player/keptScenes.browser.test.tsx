import { useState } from 'react'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { KeptScenes } from './KeptScenes'

function Game({ step }: { step: number }) {
  const [stones, setStones] = useState(0)
  return (
    <button type="button" onClick={() => setStones(stones + 1)}>
      {`Adım ${step}: ${stones}`}
    </button>
  )
}

test('a kept scene is found as it was left, another one begins anew, and one is on the page', async () => {
  const lesson = (position: number, isKept = false) => (
    <KeptScenes position={position} isKept={isKept}>
      <Game step={position} />
    </KeptScenes>
  )
  const screen = await render(lesson(1))
  await page.getByRole('button').click()
  await screen.rerender(lesson(1, true))
  await screen.rerender(lesson(2))
  await page.getByRole('button').click()
  await expect.element(page.getByRole('button')).toHaveTextContent('Adım 2: 1')
  await screen.rerender(lesson(1, true))
  await expect.element(page.getByRole('button')).toHaveTextContent('Adım 1: 1')
  await screen.rerender(lesson(2))
  await expect.element(page.getByRole('button')).toHaveTextContent('Adım 2: 0')
})
