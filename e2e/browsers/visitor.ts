import type { Browser, Device, Moment } from './browser'

const PATIENCE_MS = 60_000
const GLANCE_MS = 50
const MOST_TABS = 100
/** A finger takes its time from one spot to the next. */
const MOVE_MS = 100

/** Keys as WebDriver writes them; all others are the letters that they print. */
const keys = {
  Tab: '\uE004',
  Enter: '\uE007',
  Shift: '\uE008',
  Escape: '\uE00C',
  ArrowLeft: '\uE012',
  ArrowUp: '\uE013',
  ArrowRight: '\uE014',
  ArrowDown: '\uE015',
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
      text: element.textContent ?? '',
    }
  }
  return null
}

/** Somebody who uses a browser with a keyboard, and with a mouse or a finger. */
export class Visitor {
  readonly browser: Browser

  constructor(browser: Browser) {
    this.browser = browser
  }

  /** Runs a function in the page. It knows nothing but what it is given. */
  async ask<Given extends unknown[], Answer>(
    question: (...given: Given) => Answer | Promise<Answer>,
    ...given: Given
  ): Promise<Answer> {
    const answer = `await (${question})(...${JSON.stringify(given)})`
    return JSON.parse(await this.browser.run(`(async () => JSON.stringify(${answer}) ?? 'null')()`))
  }

  /** Watches until something is to be seen, and answers what. */
  async until<Seen>(what: string, look: () => Promise<Seen>): Promise<NonNullable<Seen>> {
    for (const start = Date.now(); Date.now() - start < PATIENCE_MS; ) {
      const seen = await look()
      if (seen) return seen
      await new Promise((resolve) => setTimeout(resolve, GLANCE_MS))
    }
    throw new Error(`In vain somebody waits for ${what}.`)
  }

  look(thing: Thing) {
    const [selector, name] = typeof thing === 'string' ? [thing, ''] : thing
    return this.ask(findThing, selector, name)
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

  click(thing: Thing): Promise<void> {
    return this.drag([thing], 'mouse')
  }

  tap(thing: Thing): Promise<void> {
    return this.drag([thing], 'touch')
  }

  /** Presses one thing and moves on to the others before it lets go. */
  async drag(way: (Thing | Spot)[], pointerType: 'mouse' | 'touch' = 'mouse'): Promise<void> {
    const spots: Spot[] = []
    for (const stop of way) {
      spots.push(typeof stop === 'object' && 'x' in stop ? stop : await this.placeOf(stop))
    }
    const moves = spots.map(
      ({ x, y }, index): Moment => ({
        type: 'pointerMove',
        x,
        y,
        duration: index && MOVE_MS,
      }),
    )
    const actions: Moment[] = [
      moves[0],
      { type: 'pointerDown', button: 0 },
      { type: 'pause', duration: 50 },
      ...moves.slice(1),
      { type: 'pointerUp', button: 0 },
    ]
    const hand: Device = { type: 'pointer', id: pointerType, parameters: { pointerType }, actions }
    await this.browser.act([hand])
  }
}
