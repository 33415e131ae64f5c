import { readdirSync, readFileSync } from 'node:fs'
import { expect, type Locator, type Page, test } from '@playwright/test'
import { type LessonPack, WEEK_COUNT } from '@tuvo/lessons'
import { askAnswerOf } from '../src/yol/scene/listen/asks'
import { Child } from './child'
import { dragDown } from './finger'
import { readWeek } from './ways'

const sizes = [
  [390, 844],
  [360, 640],
  [768, 1024],
  [1024, 768],
  // The cheapest tablets, between the bars of their system
  [1024, 552],
  [844, 390],
  // Phones held sideways in a browser, whose bars take a quarter of their height
  [727, 293],
  [667, 331],
]
const SMALLEST_TOUCH = 44
/** A small phone shows eight squares of a beat in one row, and six wagons with their engine. */
const SMALLEST_SQUARE = 40
/** The head of a note. On tablets it is 16 or more, but a phone is held closer to the eye. */
const SMALLEST_NOTE = 12
/** How far a stone has to fall from its cloud to its hole, so that a child sees it coming. */
const SHORTEST_FALL = 40
/** Nobody sees a toy move by so little. */
const UNSEEN_MOVE = 3
/** How long a busy machine may take to lay out a game. */
const SETTLED_MS = 5000

const course = new URL('../public/packs/zunu-ile-bestecilik/', import.meta.url)

interface ShownStep {
  /** From 1, as addresses count. */
  n: number
  kind: string
}

/** The steps of a week that hold a game or an example. */
function gameSteps(file: string): ShownStep[] {
  const { steps }: LessonPack = JSON.parse(readFileSync(new URL(file, course), 'utf8'))
  return steps.flatMap<ShownStep>((step, index) => {
    if (step.kind === 'example') return [{ n: index + 1, kind: step.kind }]
    return step.kind === 'task' && step.game ? [{ n: index + 1, kind: step.game.kind }] : []
  })
}

/** What a child could not reach, read or hit. */
function findFaults(page: Page): Promise<string[]> {
  return page.evaluate(
    ([smallest, smallestSquare, smallestNote, shortestFall]) => {
      const scene = document.querySelector('[data-testid="yol-scene"]')!
      const room = scene.getBoundingClientRect()
      const faults: string[] = []
      const range = document.createRange()
      if (scene.scrollHeight > scene.clientHeight + 2) faults.push('it scrolls')
      for (const toy of scene.querySelectorAll<HTMLElement>(
        'button, input, [role="application"]',
      )) {
        const { left, right, top, bottom, width, height } = toy.getBoundingClientRect()
        if (width === 0) continue
        const name = toy.dataset.testid ?? toy.textContent
        if (left < -1 || right > innerWidth + 1 || top < room.top - 2 || bottom > room.bottom + 2)
          faults.push(`${name} lies beyond the edge`)
        const least = toy.matches('.beat-cell, .train-wagon, .form-car') ? smallestSquare : smallest
        if (Math.min(width, height) < least - 0.5)
          faults.push(`${name} is small: ${Math.round(width)} × ${Math.round(height)}`)
        const words = document.createTreeWalker(toy, NodeFilter.SHOW_TEXT)
        while (words.nextNode()) {
          const { textContent, parentElement } = words.currentNode
          range.selectNode(words.currentNode)
          const word = range.getBoundingClientRect()
          const isWider = word.left < left - 1 || word.right > right + 1
          const isHigher = word.top < top - 5 || word.bottom > bottom + 5
          if (word.width < 2 || !textContent?.trim() || !(isWider || isHigher)) continue
          // Badges and texts for screen readers are placed absolutely, and may lie anywhere.
          if (getComputedStyle(parentElement!).position !== 'absolute')
            faults.push(`"${textContent}" sticks out of ${name}`)
        }
      }
      const heightOf = (part: Element) => Math.round(part.getBoundingClientRect().height)
      for (const note of scene.querySelectorAll('.staff-note-head, .pair-staff ellipse'))
        if (heightOf(note) < smallestNote) faults.push(`a note is only ${heightOf(note)} high`)
      const lane = scene.querySelector('.fall-lane')
      if (lane) {
        const cloud = lane.querySelector('.fall-cloud')!.getBoundingClientRect()
        const hole = getComputedStyle(lane, '::after')
        const holeTop = Number.parseFloat(hole.height) + Number.parseFloat(hole.bottom)
        const fall = Math.round(lane.getBoundingClientRect().bottom - holeTop - cloud.bottom)
        if (fall < shortestFall) faults.push(`stones fall only ${fall}`)
      }
      if (document.querySelectorAll('[data-testid="yol-player"] .pri').length > 1)
        faults.push('two honey buttons')
      return faults
    },
    [SMALLEST_TOUCH, SMALLEST_SQUARE, SMALLEST_NOTE, SHORTEST_FALL],
  )
}

async function faultsLeft(page: Page): Promise<string[]> {
  const end = Date.now() + SETTLED_MS
  for (;;) {
    const faults = await findFaults(page)
    if (faults.length === 0 || Date.now() > end) return faults
    await page.waitForTimeout(100)
  }
}

async function faultsOnScreens(page: Page, where: string): Promise<string[]> {
  const all: string[] = []
  for (const [width, height] of sizes) {
    await page.setViewportSize({ width, height })
    const faults = await faultsLeft(page)
    all.push(...faults.map((fault) => `${where}, ${width} × ${height}: ${fault}`))
  }
  return all
}

/** All weeks are open, and the player never goes on by itself. */
async function openCourse(page: Page): Promise<void> {
  await page.addInitScript(() => {
    const completed = Array.from({ length: 16 }, (_, index) => index + 1)
    localStorage.setItem('ravelo.yol.auto', '0')
    // An adult who has opened all weeks sees one button more.
    localStorage.setItem('ravelo.yol.v1', JSON.stringify({ v: 1, completed, unlockAll: true }))
  })
}

/**
 * Opens a step without loading the page again: the player reads it from the address when it
 * appears.
 */
async function openStep(page: Page, week: string, { n, kind }: ShownStep): Promise<void> {
  await page.evaluate(() => location.replace('#menu'))
  await expect(page.getByTestId('yol-scene')).toHaveCount(0)
  await page.evaluate((hash) => location.replace(hash), `#yol/${week}?adim=${n}`)
  const shown =
    kind === 'example'
      ? page.getByTestId('yol-scene').getByRole('grid')
      : page.getByTestId(`yol-${kind}`)
  await expect(shown).toBeVisible()
}

for (const file of readdirSync(course).filter((name) => name.endsWith('.json'))) {
  const week = file.replace('.json', '')
  test(`all games and examples of ${week} fit every screen`, async ({ page }) => {
    const faults: string[] = []
    page.on('pageerror', ({ message }) => faults.push(message))
    await openCourse(page)
    await page.goto('/#menu')
    for (const step of gameSteps(file)) {
      const where = `step ${step.n}, ${step.kind}`
      await openStep(page, week, step)
      faults.push(...(await faultsOnScreens(page, where)))
      if (step.kind === 'applause') {
        await page
          .getByTestId(/^yol-applause-pick-/)
          .first()
          .click()
        faults.push(...(await faultsOnScreens(page, `${where}, with a tune`)))
      }
      // A game that was won before shows its last round and the solution. Worlds are drawn flat
      // where nothing may move.
      await page.evaluate(
        ([week, index]) => localStorage.setItem(`ravelo.yol.steps.v1.${week}`, `[${index}]`),
        [Number(week.slice(-2)), step.n - 1],
      )
      await page.emulateMedia({ reducedMotion: 'reduce' })
      await openStep(page, week, step)
      faults.push(...(await faultsOnScreens(page, `${where}, won and still`)))
      await page.emulateMedia({ reducedMotion: null })
    }
    expect(faults).toEqual([])
  })
}

test('stones are seen falling, too, where a browser takes much of a phone', async ({ page }) => {
  await page.setViewportSize({ width: 360, height: 560 })
  await openCourse(page)
  await page.goto('/#menu')
  await openStep(page, 'hafta-06', { n: 12, kind: 'rain' })
  expect(await faultsLeft(page)).toEqual([])
  await openStep(page, 'hafta-16', { n: 13, kind: 'applause' })
  await page.getByTestId('yol-applause-pick-starter-walk').click()
  expect(await faultsLeft(page)).toEqual([])
})

test('a finger finds back up from the pads of a step that is higher than its room', async ({
  page,
}) => {
  await page.setViewportSize({ width: 320, height: 454 })
  await openCourse(page)
  await page.goto('/#menu')
  await openStep(page, 'hafta-09', { n: 7, kind: 'echo' })
  const scrolled = () => page.getByTestId('yol-scene').evaluate((scene) => scene.scrollTop)
  await page.getByTestId('yol-scene').evaluate((scene) => scene.scrollTo(0, scene.scrollHeight))
  expect(await scrolled()).toBeGreaterThan(0)
  await dragDown(page.getByTestId('yol-pad-1'), 200)
  await expect.poll(scrolled).toBe(0)
})

/** Where something lies and how high it is, once it stands still. */
async function placeOf(thing: Locator) {
  const element = (await thing.elementHandle())!
  await element.waitForElementState('stable')
  const { y, height } = (await element.boundingBox())!
  return { y: Math.round(y), height: Math.round(height) }
}

/** The steps that ask something about a tune. */
const questions = Array.from({ length: WEEK_COUNT }, (_, at) => at + 1).flatMap((week) =>
  readWeek(week).steps.flatMap((step, index) =>
    step.kind === 'task' && step.ask ? [{ ...step, ask: step.ask, week, n: index + 1 }] : [],
  ),
)

for (const { week, n, ask, play = [], answer } of questions) {
  const where = `week ${week}, step ${n}`
  test(`the answers of ${where} fit, and lie in one place from the beginning`, async ({ page }) => {
    const faults: string[] = []
    const tops = new Map<string, number>()
    const look = async (when: string) => {
      for (const [width, height] of sizes) {
        const screen = `${width} × ${height}`
        await page.setViewportSize({ width, height })
        const found = await faultsLeft(page)
        const { y } = await placeOf(page.locator('.answers'))
        const moved = y - (tops.get(screen) ?? y)
        tops.set(screen, y)
        if (Math.abs(moved) > UNSEEN_MOVE) found.push(`the answers moved by ${moved}`)
        faults.push(...found.map((fault) => `${when}, ${screen}: ${fault}`))
      }
    }
    await openCourse(page)
    const child = await Child.at(page)
    await page.goto(`/#yol/hafta-${String(week).padStart(2, '0')}?adim=${n}`)
    await child.untilShown(page.getByTestId('yol-play'))
    await look('at first')
    await expect(page.getByTestId('yol-ask')).toHaveCount(0)
    await child.listenTo('yol-play')
    await look('heard')
    await child.touch(`yol-ask-${askAnswerOf(ask, play, answer)}`)
    await look('answered')
    expect(faults).toEqual([])
  })
}

test('the board of a dictation lies in one place from the beginning', async ({ page }) => {
  const board = page.locator('.dictation-board > .board')
  await openCourse(page)
  await page.goto('/#menu')
  for (const [width, height] of [...sizes, [320, 568]])
    await test.step(`${width} × ${height}`, async () => {
      await page.setViewportSize({ width, height })
      await page.evaluate(() => location.replace('#yol/hafta-06?adim=11'))
      await expect(page.getByTestId('dictation-start')).toBeEnabled()
      const first = await placeOf(board)
      await page.getByTestId('dictation-start').click()
      await expect(page.getByRole('grid')).toBeVisible()
      expect(await placeOf(board)).toEqual(first)
      await page.getByTestId('dictation-check').click()
      await expect(page.getByTestId('dictation-percent')).toBeVisible()
      expect(await placeOf(board)).toEqual(first)
      await page.evaluate(() => location.replace('#menu'))
      await expect(board).toHaveCount(0)
    })
})
