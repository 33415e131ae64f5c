import { afterEach, beforeEach, describe, expect, it } from 'vitest'
import { installTapClickFix } from './taps'

const wait = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms))

let remove = () => {}
beforeEach(() => {
  document.body.innerHTML = `
    <div class="rv-yol-lesson" style="height: 80px; overflow: auto">
      <button id="plain"><b>Do</b></button>
      <button id="off" aria-disabled="true">Re</button>
      <button id="pressed" data-acts-on-press>Mi</button>
      <p style="height: 400px"></p>
    </div>
    <button id="outside">Fa</button>`
  remove = installTapClickFix()
})
afterEach(() => {
  remove()
  document.body.innerHTML = ''
})

interface Tap {
  on?: string
  travel?: number
  lasts?: number
  fingers?: number
  meanwhile?: (control: HTMLElement) => void
}

/** Touches a control as a web view reports it. Answers for each click that follows which one it is. */
async function tap({ on = '#plain', travel = 30, lasts = 10, fingers = 1, meanwhile }: Tap) {
  const control = document.querySelector<HTMLElement>(on)!
  const clicks: number[] = []
  control.addEventListener('click', ({ detail }) => clicks.push(detail))
  const target = control.firstElementChild ?? control
  const touches = (x: number) =>
    Array.from(
      { length: fingers },
      (_, identifier) => new Touch({ identifier, target, clientX: x, clientY: 0 }),
    )
  const send = (type: string, init: TouchEventInit) =>
    target.dispatchEvent(new TouchEvent(type, { bubbles: true, cancelable: true, ...init }))
  send('touchstart', { touches: touches(0), changedTouches: touches(0) })
  await wait(lasts)
  send('touchend', { touches: [], changedTouches: touches(travel) })
  meanwhile?.(control)
  await wait(120)
  return clicks
}

describe('a tap in the lesson screen', () => {
  it('clicks once, whether the web view does or not', async () => {
    // A finger's click, which may be the first half of a double tap.
    expect(await tap({})).toEqual([1])
    const byWebView = new MouseEvent('click', { detail: 1, bubbles: true })
    expect(await tap({ meanwhile: (control) => control.dispatchEvent(byWebView) })).toEqual([1])
  })

  it.each<[string, Tap]>([
    ['a swipe', { travel: 50 }],
    ['a long press', { lasts: 720 }],
    ['two fingers', { fingers: 2 }],
    ['a control that is off', { on: '#off' }],
    ['a control that acts on touch-down', { on: '#pressed' }],
    ['a control elsewhere', { on: '#outside' }],
    ['scrolling', { meanwhile: ({ parentElement }) => parentElement!.scrollBy(0, 5) }],
  ])('is not seen in %s', async (_, gesture) => {
    expect(await tap(gesture)).toEqual([])
  })
})
