import { type Page, test } from '@playwright/test'
import { homeworkStep, stepsWithoutHomework, WEEK_COUNT } from '@tuvo/lessons'
import { Child } from './child'
import { readWeek, winStep } from './ways'
import { padsOf } from './ways/way'

// In English nobody reads aloud: Zunu's voice would keep to another clock.
test.use({ locale: 'en-US', hasTouch: true })

/** From the cover through all steps, a tune of the child's own and the homework. */
async function winWeek(page: Page, week: number, touches: 1 | 2): Promise<void> {
  const pack = readWeek(week)
  const completed = Array.from({ length: week - 1 }, (_, before) => before + 1)
  await page.addInitScript(
    (progress) => localStorage.setItem('ravelo.yol.v1', progress),
    JSON.stringify({ v: 1, completed, unlockAll: false }),
  )
  const child = await Child.at(page, touches)
  await page.goto(`/#yol/hafta-${String(week).padStart(2, '0')}`)
  await child.touch('yol-start')
  for (const [index, step] of stepsWithoutHomework(pack).entries()) {
    const kind = step.kind === 'task' ? (step.game?.kind ?? step.tool) : step.kind
    await test.step(`${index + 1}: ${kind}`, async () => {
      await child.untilShown(page.getByText(`Step ${index + 1} of`))
      await winStep(child, step, pack)
    })
  }
  await child.touch(...padsOf([1, 3, 5, 1]), page.getByRole('button', { name: 'Done' }))
  await test.step('homework', async () => {
    await child.touch(page.getByRole('link', { name: 'Do homework now' }), 'yol-start')
    await winStep(child, homeworkStep(pack)!, pack)
    await child.touch('yol-next')
    await child.untilShown(page.getByText(`Week ${week} homework done!`))
  })
}

for (let week = 1; week <= WEEK_COUNT; week++)
  test(`a child that touches everything twice wins all of week ${week}`, ({ page }) =>
    winWeek(page, week, 2))

test.describe('where nothing may move', () => {
  test.use({ reducedMotion: 'reduce' })

  // In these weeks stones fall and lines run elsewhere.
  for (const week of [2, 12, 15, 16])
    test(`a child that answers the lights wins all of week ${week}`, ({ page }) =>
      winWeek(page, week, 1))
})
