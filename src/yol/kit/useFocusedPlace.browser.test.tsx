import { useState } from 'react'
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { useFocusedPlace } from './useFocusedPlace'

function Toys() {
  const [toys, setToys] = useState(['drum', 'flute', 'bell'])
  return (
    <div {...useFocusedPlace()}>
      {toys.map((toy) => (
        <button
          key={toy}
          type="button"
          onClick={() => setToys(toys.filter((other) => other !== toy))}
        >
          {toy}
        </button>
      ))}
    </div>
  )
}

test('the keyboard moves on when its toy goes away', async () => {
  await render(<Toys />)
  const toy = (name: string) => page.getByRole('button', { name })
  await userEvent.tab()
  await userEvent.keyboard('{Enter}')
  await expect.element(toy('flute')).toHaveFocus()
  await userEvent.tab()
  await userEvent.keyboard('{Enter}')
  await expect.element(toy('flute')).toHaveFocus()
})
