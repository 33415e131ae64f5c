import type { CDPSession, Locator, Page } from '@playwright/test'
import { isClick, listen, pitchOf } from './ears'
import { runOnFastTime } from './fastTime'

/** The second touch of a double tap comes this soon. */
const AGAIN_MS = 120
/** A child looks before it touches the next thing. */
const LOOK_MS = 600
/** Nobody is exactly in time. */
const OFF_MS = [0, 70, -50]
const GLANCE_MS = 100
const PATIENCE_MS = 60_000

/** A place on something: 0 to 1 across it, from the left and from the top. */
export type Spot = [x: number, y: number]
type Toy = string | Locator

/**
 * The browser reports the way of a finger once in each frame. Frames don't follow the test's clock.
 */
const nextPicture = () => document.documentElement.animate([], 1).finished.then(() => {})

/**
 * A child at a tablet, who goes by what it sees and hears. The page runs on a clock of the test.
 */
export class Child {
  readonly page: Page
  private readonly touches: 1 | 2
  private readonly glass: CDPSession

  private constructor(page: Page, touches: 1 | 2, glass: CDPSession) {
    this.page = page
    this.touches = touches
    this.glass = glass
  }

  /** Sets a child before a page that isn't open yet. Many children touch everything twice. */
  static async at(page: Page, touches: 1 | 2 = 1): Promise<Child> {
    await runOnFastTime(page)
    await listen(page)
    return new Child(page, touches, await page.context().newCDPSession(page))
  }

  /** Lets time pass. */
  wait(ms: number): Promise<void> {
    return this.page.clock.runFor(ms)
  }

  /** Looks again and again until `look` finds something, and answers what. */
  async until<Seen>(what: string, look: () => Promise<Seen>): Promise<NonNullable<Seen>> {
    for (let waited = 0; waited < PATIENCE_MS; waited += GLANCE_MS) {
      const seen = await look()
      if (seen) return seen
      await this.wait(GLANCE_MS)
    }
    const says = await this.page.getByTestId('yol-bubble').textContent()
    throw new Error(`In vain the child waits for ${what}. Zunu says: ${says}`)
  }

  async untilShown(text: Locator): Promise<void> {
    await this.until(String(text), () => text.isVisible())
  }

  /** Touches one thing after the other, each as soon as it can be touched. */
  async touch(...toys: Toy[]): Promise<void> {
    for (const toy of toys) {
      await this.tap(await this.find(toy))
      await this.wait(LOOK_MS)
    }
  }

  /** Touches things at their times by the page's clock, as nearly as children can. */
  async touchInTime(moments: { ms: number; toy: string }[]): Promise<void> {
    for (const [index, { ms, toy }] of moments.entries()) {
      await this.waitFor(ms + OFF_MS[index % OFF_MS.length])
      await this.tap(await this.find(toy))
    }
  }

  /** Holds something down. A child who touches everything twice taps it just before. */
  async holdInTime(toy: string, ms: number, lengthMs: number): Promise<void> {
    await this.waitFor(ms)
    const at = await this.find(toy)
    if (this.touches === 2) {
      await this.tapOnce(at)
      await this.wait(AGAIN_MS)
    }
    await this.send('touchStart', at)
    await this.waitFor(ms + lengthMs)
    await this.send('touchEnd')
  }

  async touchOn(field: Locator, spot: Spot): Promise<void> {
    await this.tap((await this.placesOn(field))(spot))
    await this.wait(LOOK_MS)
  }

  /** Draws with one finger from spot to spot. `paceMs` says how long each leg takes. */
  async draw(field: Toy, spots: Spot[], paceMs: (leg: number) => number = () => 60): Promise<void> {
    const placeOf = await this.placesOn(this.locate(field))
    await this.send('touchStart', placeOf(spots[0]))
    for (const [leg, spot] of spots.slice(1).entries()) {
      await this.wait(paceMs(leg))
      await this.send('touchMove', placeOf(spot))
      await this.page.evaluate(nextPicture)
    }
    await this.send('touchEnd')
    await this.wait(LOOK_MS)
  }

  /** Listens to the end of what a toy plays. Answers its pitches, and when they came. */
  async listenTo(toy: Toy): Promise<{ p: number; at: number }[]> {
    const before = await this.page.evaluate(() => window.ears.tones.length)
    await this.touch(toy)
    await this.quiet()
    const tones = await this.page.evaluate((from) => window.ears.tones.slice(from), before)
    const notes = tones.filter((tone) => !isClick(tone) && !tone.isCut)
    return notes.map((tone) => ({ p: pitchOf(tone), at: tone.time - notes[0].time }))
  }

  /** Waits until all has sounded. */
  async quiet(): Promise<void> {
    const areQuiet = () => this.page.evaluate(() => window.ears.areQuiet())
    await this.until('the end of the music', areQuiet)
    await this.wait(LOOK_MS)
  }

  /** Reads a `data-` attribute of the game on the screen, which tells how it stands. */
  sees(fact: string): Promise<string> {
    return this.page.evaluate(
      (name) => document.querySelector('.game')?.getAttribute(name) ?? '',
      `data-${fact}`,
    )
  }

  async seesList(fact: string): Promise<string[]> {
    const list = await this.sees(fact)
    return list ? list.split(',') : []
  }

  /** Waits until such an attribute has this value. */
  async untilSeen(fact: string, value: string | number): Promise<void> {
    await this.until(`${fact} ${value}`, async () => (await this.sees(fact)) === String(value))
  }

  /** The place in a run of the sound that is lit, and so asks to be touched; −1 while none is. */
  seesLit(): Promise<number> {
    return this.page.evaluate(() => {
      const lights = {
        '.fall-row > i': '.is-now',
        '.sound-block:not(.is-rest)': '.is-lit',
        '.staff-view [data-state]': '[data-state=now]',
      }
      const lit = Object.entries(lights).map(([sounds, light]) =>
        [...document.querySelectorAll(sounds)].findIndex((sound) => sound.matches(light)),
      )
      return Math.max(...lit)
    })
  }

  /** Whether nothing on the screen may move. */
  isStill(): Promise<boolean> {
    return this.page.evaluate(() => matchMedia('(prefers-reduced-motion: reduce)').matches)
  }

  /** The page's time. */
  now(): Promise<number> {
    return this.page.evaluate(() => performance.now())
  }

  private async waitFor(ms: number): Promise<void> {
    const now = await this.now()
    if (ms > now) await this.wait(ms - now)
  }

  private locate = (toy: Toy) => (typeof toy === 'string' ? this.page.getByTestId(toy) : toy)

  private async placesOn(field: Locator) {
    const { x, y, width, height } = (await field.boundingBox())!
    return ([right, down]: Spot): Spot => [x + right * width, y + down * height]
  }

  /** Waits until something is there, neither covered nor locked, and answers where to touch it. */
  private find(toy: Toy): Promise<Spot> {
    return this.until(`a touch on ${toy}`, () =>
      this.locate(toy).evaluateAll(([found]: HTMLElement[]): Spot | undefined => {
        if (!found || found.matches(':disabled, [aria-disabled=true]')) return undefined
        found.scrollIntoView({ block: 'nearest', inline: 'nearest' })
        const { left, top, width, height } = found.getBoundingClientRect()
        const at: Spot = [left + width / 2, top + height / 2]
        return found.contains(document.elementFromPoint(...at)) ? at : undefined
      }),
    )
  }

  private async tap(at: Spot): Promise<void> {
    await this.tapOnce(at)
    if (this.touches === 1) return
    await this.wait(AGAIN_MS)
    await this.tapOnce(at)
  }

  private async tapOnce(at: Spot): Promise<void> {
    await this.send('touchStart', at)
    await this.send('touchEnd')
  }

  private async send(type: 'touchStart' | 'touchMove' | 'touchEnd', at?: Spot): Promise<void> {
    const touchPoints = at ? [{ x: at[0], y: at[1] }] : []
    await this.glass.send('Input.dispatchTouchEvent', { type, touchPoints })
  }
}
