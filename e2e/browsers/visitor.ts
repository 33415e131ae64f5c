import type { Browser, Moment } from './browser'

const PATIENCE_MS = 60_000
const GLANCE_MS = 50
const MOST_TABS = 100
const MOVE_MS = 100

/** Keys as WebDriver writes them; all others are the letters that they print. */
const keys = {
  Tab: '\uE004',
  Enter: '\uE007',
  Shift: '\uE008',
}

/** Something on the page: its selector, and how its name begins. */
export type Thing = string | readonly [selector: string, name: string]
export interface Spot {
  x: number
  y: number
}

/** Looks for a thing that can be seen, in the page. */
function findThing(selector: string, name: string) {
  const nameOf = (element: HTMLElement) => {
    const label = element instanceof HTMLInputElement ? element.labels?.[0] : undefined
    return element.getAttribute('aria-label') ?? (label ?? element).textContent ?? ''
  }
  for (const element of document.querySelectorAll<HTMLElement>(selector)) {
    if (element.getClientRects().length === 0 || !nameOf(element).trim().startsWith(name)) continue
    element.scrollIntoView({ block: 'nearest', inline: 'nearest' })
    const { left, top, width, height } = element.getBoundingClientRect()
    const hit = document.elementFromPoint(left + width / 2, top + height / 2)
    const focused = document.activeElement ?? document.body
    return {
      ...{ left, top, width, height },
      isOpen: element.contains(hit),
      hasFocus: element === focused,
      isBehind: Boolean(
        focused.compareDocumentPosition(element) & Node.DOCUMENT_POSITION_PRECEDING,
      ),
    }
  }
  return null
}

/** Somebody who uses a browser with a keyboard, and with a mouse or a finger. */
export class Visitor {
  private readonly browser: Browser

  constructor(browser: Browser) {
    this.browser = browser
  }

  /** Watches until something is to be seen, and answers what. */
  private async until<Seen>(what: string, look: () => Promise<Seen>): Promise<NonNullable<Seen>> {
    for (const start = Date.now(); Date.now() - start < PATIENCE_MS; ) {
      const seen = await look()
      if (seen) return seen
      await new Promise((resolve) => setTimeout(resolve, GLANCE_MS))
    }
    throw new Error(`In vain somebody waits for ${what}.`)
  }

  private async look(thing: Thing): Promise<ReturnType<typeof findThing>> {
    const what = JSON.stringify(typeof thing === 'string' ? [thing, ''] : thing)
    return JSON.parse(await this.browser.run(`JSON.stringify((${findThing})(...${what}))`))
  }

  untilShown(thing: Thing) {
    return this.until(String(thing), () => this.look(thing))
  }

  /** A spot of a thing, from 0 to 1 across and down, once nothing lies over its middle. */
  async placeOf(thing: Thing, across = 0.5, down = 0.5): Promise<Spot> {
    const { left, top, width, height } = await this.until(`a free ${thing}`, async () => {
      const seen = await this.look(thing)
      return seen?.isOpen ? seen : undefined
    })
    return { x: Math.round(left + across * width), y: Math.round(top + down * height) }
  }

  /** Presses keys one after the other, and those that a plus joins together. */
  async press(...chords: string[]): Promise<void> {
    const actions = chords.flatMap((chord): Moment[] => {
      const values = chord.split('+').map((name) => keys[name as keyof typeof keys] ?? name)
      return [
        ...values.map((value): Moment => ({ type: 'keyDown', value })),
        ...values.reverse().map((value): Moment => ({ type: 'keyUp', value })),
      ]
    })
    await this.browser.act([{ type: 'key', id: 'keyboard', actions }])
  }

  /** Goes with the Tab key from control to control, on or back, until it has come to one. */
  async tabTo(thing: Thing): Promise<void> {
    for (let tabs = 0; tabs < MOST_TABS; tabs++) {
      const { hasFocus, isBehind } = await this.untilShown(thing)
      if (hasFocus) return
      await this.press(isBehind ? 'Shift+Tab' : 'Tab')
    }
    throw new Error(`The Tab key never comes to ${thing}.`)
  }

  /** Presses a control by keyboard. */
  async enter(thing: Thing): Promise<void> {
    await this.tabTo(thing)
    await this.press('Enter')
  }

  async click(thing: Thing): Promise<void> {
    await this.drag('mouse', await this.placeOf(thing))
  }

  async tap(thing: Thing): Promise<void> {
    await this.drag('touch', await this.placeOf(thing))
  }

  /** Presses a spot, and moves on to others before it lets go. */
  async drag(pointerType: 'mouse' | 'touch', start: Spot, ...way: Spot[]): Promise<void> {
    const actions: Moment[] = [
      { type: 'pointerMove', ...start },
      { type: 'pointerDown', button: 0 },
      ...way.map((spot): Moment => ({ type: 'pointerMove', ...spot, duration: MOVE_MS })),
      { type: 'pointerUp', button: 0 },
    ]
    const parameters = { pointerType }
    await this.browser.act([{ type: 'pointer', id: pointerType, parameters, actions }])
  }
}
