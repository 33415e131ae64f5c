import { afterEach, expect, it, vi } from 'vitest'
import { keepFocusedFieldVisible } from './focus'

let stop = () => {}
afterEach(() => {
  stop()
  document.body.innerHTML = ''
})

it('scrolls once to a text field, when the keyboard has come to rest', async () => {
  document.body.innerHTML = '<input id="text"><input id="check" type="checkbox">'
  const scroll = vi.spyOn(Element.prototype, 'scrollIntoView')
  stop = keepFocusedFieldVisible()

  document.getElementById('check')!.focus()
  await new Promise((resolve) => setTimeout(resolve, 350))
  expect(scroll).not.toHaveBeenCalled()

  document.getElementById('text')!.focus()
  for (let resize = 0; resize < 3; resize += 1) {
    await new Promise((resolve) => setTimeout(resolve, 100))
    window.dispatchEvent(new Event('resize'))
  }
  expect(scroll).not.toHaveBeenCalled()
  await expect.poll(() => scroll).toHaveBeenCalledTimes(1)
})
