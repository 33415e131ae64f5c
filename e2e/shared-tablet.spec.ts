import { cpSync, readdirSync, rmSync } from 'node:fs'
import { join } from 'node:path'
import { expect, type Page, test } from '@playwright/test'
import { cellOnBoard } from './board'
import { type Card, copyCard, openClass } from './class'
import { type Cloud, startCloud } from './cloud'
import { expectSynced, newTablet, pieceTitle, savePiece } from './tablet'

// One server for the whole file.
test.describe.configure({ mode: 'default' })

let cloud: Cloud
test.beforeAll(async () => {
  test.setTimeout(300_000)
  cloud = await startCloud()
})
test.afterAll(() => cloud?.stop())

/** The piece of the fourth week in the library. */
const LESSON = ' · 4'

const open = (page: Page, hash: string) => page.goto(`${cloud.address}/${hash}`)

async function signIn(page: Page, card: Card): Promise<void> {
  await copyCard(page, cloud, card)
  await expect(page.getByRole('button', { name: 'Bağlan' })).toBeVisible()
}

async function signOut(page: Page): Promise<void> {
  await open(page, '#giris')
  await page.getByTestId('sign-out').click()
  await expect(page.getByRole('tab', { name: 'Öğretmen' })).toBeVisible()
}

async function expectPieces(page: Page, names: string[]): Promise<void> {
  await open(page, '#parcalar')
  const pieces = page
    .getByRole('listitem')
    .filter({ has: page.getByRole('button', { name: 'Sil' }) })
  await expect(pieces).toHaveCount(names.length)
  for (const name of names) await expect(pieces.filter({ hasText: name })).toHaveCount(1)
}

const stones = (page: Page) => page.getByRole('grid').getByRole('gridcell')

/** Opens the step of the fourth week in which every child writes a piece under the same id. */
async function openLessonPiece(page: Page): Promise<void> {
  await page.evaluate(() => localStorage.setItem('ravelo.yol.test', '1'))
  await open(page, '#yol/hafta-04?adim=13')
  await expect(page.getByRole('grid')).toBeVisible()
}

async function writeInLesson(page: Page, row: number): Promise<string> {
  await openLessonPiece(page)
  await expect(stones(page)).toHaveCount(0)
  await page.mouse.click(...(await cellOnBoard(page, row, 0, 8)))
  await page.getByRole('button', { name: 'Parçalarıma kaydet' }).click()
  await expect(page.getByText('Kaydedildi ✓')).toBeVisible()
  return (await stones(page).getAttribute('aria-label')) ?? ''
}

test('children who share a tablet each find their own, and keep it', async ({ page, browser }) => {
  const [first, second] = await openClass(page, cloud, ['OGR-01', 'OGR-02'])
  const tablet = await newTablet(browser, cloud)
  await signIn(tablet, first!)
  const ownStone = await writeInLesson(tablet, 0)
  await savePiece(tablet, 'Ayın parçası')
  // The child leaves a change unsaved.
  await pieceTitle(tablet).fill('Yarım kalan')
  await expectSynced(tablet)
  await signOut(tablet)

  // Somebody without an account changes the piece that is still open.
  await open(tablet, '#editor')
  await expect(pieceTitle(tablet)).toHaveValue('Yarım kalan')
  await savePiece(tablet, 'Misafirin')
  await expectPieces(tablet, ['Ayın parçası', 'Misafirin', LESSON])

  // Hidden behind the first one, this window never draws a picture.
  const otherWindow = await tablet.context().newPage()
  await otherWindow.addInitScript(() => {
    window.requestAnimationFrame = () => 0
  })
  await open(otherWindow, '#editor')
  await expect(pieceTitle(otherWindow)).toHaveValue('Misafirin')
  await signIn(tablet, second!)
  await expect(pieceTitle(otherWindow)).toHaveValue('İlk parçam')
  await expectPieces(tablet, ['Misafirin'])
  await open(tablet, '#editor')
  await expect(pieceTitle(tablet)).not.toHaveValue('Yarım kalan')
  await savePiece(tablet, 'Benim')
  expect(await writeInLesson(tablet, 1)).not.toBe(ownStone)
  // What was made without an account stays on the tablet.
  await expectSynced(tablet, 'Hazır.')
  await signOut(tablet)

  await signIn(tablet, first!)
  await openLessonPiece(tablet)
  await expect(stones(tablet)).toHaveAccessibleName(ownStone)
  await expectPieces(tablet, ['Ayın parçası', LESSON])
  await open(tablet, '#editor')
  await expect(pieceTitle(tablet)).toHaveValue('Yarım kalan')
  await savePiece(tablet, 'Ayın parçası, bitti')
  await expectSynced(tablet)

  await open(page, '#giris')
  const pieces = page.getByRole('listitem')
  await expect(pieces.filter({ hasText: 'Ayın parçası, bitti' })).toContainText('OGR-01')
  await expect(pieces.filter({ hasText: 'Benim' })).toContainText('OGR-02')
  await expect(pieces.filter({ hasText: 'Misafirin' })).toHaveCount(0)
  for (const code of ['OGR-01', 'OGR-02'])
    await expect(pieces.filter({ hasText: LESSON }).filter({ hasText: code })).toHaveCount(1)

  // Tonight's copy is made, and the day goes on.
  await cloud.restart((data) => rmSync(join(data, 'copies'), { recursive: true }))
  await savePiece(tablet, 'Yeni hâli')
  await expectSynced(tablet)
  const late = await newTablet(browser, cloud)
  await signIn(late, second!)
  await savePiece(late, 'Geç gelen')
  await expectSynced(late)

  await cloud.restart((data) => {
    const copies = join(data, 'copies')
    const [copy] = readdirSync(copies)
    rmSync(join(data, 'database'), { recursive: true })
    cpSync(join(copies, copy!), join(data, 'database'), { recursive: true })
  })
  await tablet.reload()
  await expectSynced(tablet)
  await page.getByRole('button', { name: 'Yenile' }).click()
  await expect(pieces.filter({ hasText: 'Yeni hâli' })).toContainText('OGR-01')

  // The copy doesn't know this sign-in.
  await late.reload()
  await expect(late.getByText('Girişin sona erdi.')).toBeVisible()
  await open(late, '#editor')
  await pieceTitle(late).fill('Daha sonra')
  await signIn(late, second!)
  await open(late, '#editor')
  await expect(pieceTitle(late)).toHaveValue('Daha sonra')
  await expectPieces(late, ['Geç gelen'])
  await expectSynced(late)
  await page.getByRole('button', { name: 'Yenile' }).click()
  await expect(pieces.filter({ hasText: 'Geç gelen' })).toContainText('OGR-02')
})
