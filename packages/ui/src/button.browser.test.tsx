/*
 * Renders two buttons in a real browser, each holding the other's words as `otherWords`, and
 * expects equal width and height. The stylesheet is imported because the measured boxes depend on
 * it.
 */
import '@tuvo/ui/styles.css'
import { Button } from '@tuvo/ui'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'

test('a button is as large with its other words', async () => {
  await render(
    <div className="tema">
      {['Zunu okusun', 'Durdur'].map((words, index, all) => (
        <Button key={words} otherWords={all[1 - index]}>
          <svg className="g-icon" />
          <span>{words}</span>
        </Button>
      ))}
    </div>,
  )
  const sizeOf = (name: string) => {
    const { width, height } = page.getByRole('button', { name }).element().getBoundingClientRect()
    return [width, height]
  }
  expect(sizeOf('Durdur')).toEqual(sizeOf('Zunu okusun'))
})
