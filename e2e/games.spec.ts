import { readdirSync, readFileSync } from 'node:fs'
import { expect, type Page, test } from '@playwright/test'
import type { LessonPack } from '@tuvo/lessons'
import { games } from '../src/yol/games'

const sizes = [
  [390, 844],
  [360, 640],
  [768, 1024],
  [1024, 768],
  [844, 390],
]
const SMALLEST_TOUCH = 40

const course = new URL('../public/packs/zunu-ile-bestecilik/', import.meta.url)

/** The address of the first step of each kind that the course plays. */
function firstSteps(): Map<string, string> {
  const steps = new Map<string, string>()
  const weeks = readdirSync(course).filter((name) => name.endsWith('.json'))
  for (const week of weeks.sort()) {
    const pack: LessonPack = JSON.parse(readFileSync(new URL(week, course), 'utf8'))
    pack.steps.forEach((step, index) => {
      const kind = step.kind === 'task' ? step.game?.kind : undefined
      if (kind && !steps.has(kind))
        steps.set(kind, `/#yol/${week.replace('.json', '')}?adim=${index + 1}`)
    })
  }
  return steps
}

/** What a child could not reach, read or hit. */
function findFaults(page: Page): Promise<string[]> {
  return page.evaluate((smallest) => {
    const scene = document.querySelector('[data-testid="yol-scene"]')!
    const room = scene.getBoundingClientRect()
    const faults: string[] = []
    if (scene.scrollHeight > scene.clientHeight + 2) faults.push('it scrolls')
    for (const toy of scene.querySelectorAll<HTMLElement>('button, input, [role="application"]')) {
      const { left, right, top, bottom, width, height } = toy.getBoundingClientRect()
      if (width === 0) continue
      const name = toy.dataset.testid ?? toy.textContent
      if (left < -1 || right > innerWidth + 1 || top < room.top - 2 || bottom > room.bottom + 2)
        faults.push(`${name} lies beyond the edge`)
      if (Math.min(width, height) < smallest - 0.5) faults.push(`${name} is small`)
    }
    if (document.querySelectorAll('[data-testid="yol-player"] .pri').length > 1)
      faults.push('two honey buttons')
    return faults
  }, SMALLEST_TOUCH)
}

const steps = firstSteps()
for (const kind of Object.keys(games)) {
  const address = steps.get(kind)
  if (!address) continue
  test(`${kind} fits every screen`, async ({ page }) => {
    const errors: string[] = []
    page.on('pageerror', (error) => errors.push(error.message))
    await page.addInitScript(() => {
      const completed = Array.from({ length: 16 }, (_, index) => index + 1)
      localStorage.setItem('ravelo.yol.auto', '0')
      localStorage.setItem('ravelo.yol.v1', JSON.stringify({ v: 1, completed, unlockAll: false }))
    })
    await page.goto(address)
    await expect(page.getByTestId(`yol-${kind}`)).toBeVisible()
    for (const [width, height] of sizes) {
      await page.setViewportSize({ width, height })
      await expect.poll(() => findFaults(page), `${width} × ${height}`).toEqual([])
    }
    expect(errors).toEqual([])
  })
}
