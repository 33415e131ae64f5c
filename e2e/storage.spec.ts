import { expect, type Page, test } from '@playwright/test'
import { cellOnBoard } from './board'
import { type Card, copyCard, joinLesson, openClass } from './class'
import { type Cloud, startCloud } from './cloud'
import { expectSynced, newTablet, pieceTitle, savePiece } from './tablet'

// Tablets whose storage answers late, never, or has no room left. One server for the whole file.
test.describe.configure({ mode: 'default' })

let cloud: Cloud
let cards: Card[]
test.beforeAll(async ({ browser }) => {
  test.setTimeout(300_000)
  cloud = await startCloud()
  const teacher = await newTablet(browser, cloud)
  cards = await openClass(teacher, cloud, ['OGR-01', 'OGR-02'])
  await teacher.getByRole('tab', { name: 'Bu haftanın paketi' }).click()
  await teacher.getByRole('button', { name: 'Canlı dersi başlat' }).click()
})
test.afterAll(() => cloud?.stop())

const open = (page: Page, hash: string) => page.goto(`${cloud.address}/${hash}`)

async function signIn(page: Page, card: Card): Promise<void> {
  await copyCard(page, cloud, card)
  await expect(page.getByRole('button', { name: 'Bağlan' })).toBeVisible()
}

declare global {
  interface Window {
    answerDatabase(): void
  }
}

/** By this time the page has stopped waiting for the database. */
const LATE_MS = 5000

/** From the next start on, the database doesn't answer until the test lets it. */
const holdDatabase = (page: Page) =>
  page.addInitScript((lateMs) => {
    const mayAnswer = new Promise<void>((resolve) => {
      window.answerDatabase = resolve
    })
    const { open } = IDBFactory.prototype
    IDBFactory.prototype.open = function (...details) {
      const request = open.apply(this, details)
      const listen = request.addEventListener.bind(request) as (...listening: unknown[]) => void
      request.addEventListener = (type: string, tell: (event: Event) => void, options: unknown) => {
        const tellLate = async (event: Event) => {
          await mayAnswer
          setTimeout(tell, lateMs - performance.now(), event)
        }
        listen(type, type === 'success' ? tellLate : tell, options)
      }
      return request
    }
  }, LATE_MS)
const letAnswer = (page: Page) => page.evaluate(() => window.answerDatabase())

const stones = (page: Page) => page.getByRole('grid').getByRole('gridcell')

/** How many stones of the lesson's piece are written down, and how many in its copy in the database. */
const keptStones = (page: Page) =>
  page.evaluate(async (key) => {
    const opening = indexedDB.open('tuvo-ravelo')
    await new Promise((resolve) => (opening.onsuccess = resolve))
    const copy = opening.result.transaction('settings').objectStore('settings').get(`kept:${key}`)
    await new Promise((resolve) => (copy.onsuccess = resolve))
    opening.result.close()
    return [localStorage.getItem(key), copy.result?.value.text].map(
      (text) => text && JSON.parse(text).piece.sections.A.melody.length,
    )
  }, 'ravelo.yol.piece.v1.h04')

test('a child finds everything on a tablet whose database answers late', async ({ browser }) => {
  const tablet = await newTablet(browser, cloud)
  await signIn(tablet, cards[0]!)
  await savePiece(tablet, 'Yağmur')
  await pieceTitle(tablet).fill('Yarım kalan')
  await tablet.evaluate(() => localStorage.setItem('ravelo.yol.test', '1'))
  await open(tablet, '#yol/hafta-04?adim=13')
  await expect(tablet.getByRole('grid')).toBeVisible()
  await tablet.mouse.click(...(await cellOnBoard(tablet, 0, 0, 8)))
  await expect.poll(() => keptStones(tablet)).toEqual([1, 1])
  const written = await tablet.evaluate(() => ({ ...localStorage }))
  for (const step of [1, 2, 3]) await tablet.mouse.click(...(await cellOnBoard(tablet, 0, step, 8)))
  await expect.poll(() => keptStones(tablet)).toEqual([4, 4])

  // The battery dies before the browser has written the rest.
  await holdDatabase(tablet)
  await tablet.addInitScript((storage) => {
    if (sessionStorage.getItem('died')) return
    sessionStorage.setItem('died', '1')
    localStorage.clear()
    for (const [key, text] of Object.entries(storage)) localStorage.setItem(key, text)
  }, written)
  await tablet.reload()
  await expect(stones(tablet)).toHaveCount(1)
  await tablet.mouse.click(...(await cellOnBoard(tablet, 1, 5, 8)))
  await expect.poll(() => keptStones(tablet)).toEqual([2, 4])
  await letAnswer(tablet)
  await expect(stones(tablet)).toHaveCount(4)

  // The browser brings back two windows at once.
  const other = await tablet.context().newPage()
  await holdDatabase(other)
  await open(tablet, '#parcalar')
  await Promise.all([tablet.reload(), open(other, '#parcalar')])
  await Promise.all([letAnswer(tablet), letAnswer(other)])
  for (const window of [tablet, other]) {
    const pieces = window.getByRole('listitem').filter({ has: window.getByText('Sil') })
    await expect(pieces.filter({ hasText: 'Yağmur' })).toHaveCount(1)
    // The stone that was placed meanwhile is there, too, in a piece of its own.
    await expect(pieces).toHaveCount(2)
  }
  await open(tablet, '#editor')
  await tablet.reload()
  await letAnswer(tablet)
  await expect(pieceTitle(tablet)).toHaveValue('Yarım kalan')
  await open(tablet, '#giris')
  await expect(tablet.getByTestId('signed-in')).toContainText('OGR-01')
})

test('on a full tablet the next child gets into the lesson, and the last one keeps its things', async ({
  browser,
}) => {
  const tablet = await newTablet(browser, cloud)
  await signIn(tablet, cards[0]!)
  await savePiece(tablet, 'Yağmur')
  await open(tablet, '#giris')
  await tablet.getByTestId('sign-out').click()
  await tablet.evaluate(() => {
    IDBObjectStore.prototype.put = () => {
      throw new DOMException('', 'QuotaExceededError')
    }
  })
  await signIn(tablet, cards[1]!)
  await expect(tablet.getByText('Bu cihazın belleği dolu')).toBeVisible()
  await joinLesson(tablet)
  await open(tablet, '#editor')
  await expect(pieceTitle(tablet)).toHaveValue('İlk parçam')
  await tablet.getByRole('button', { name: 'Kaydet' }).click()
  await expect(tablet.getByText('Bu tarayıcı parçaları saklayamıyor')).toBeVisible()

  await tablet.reload()
  await expect(pieceTitle(tablet)).toHaveValue('Yağmur')
})

/** Deletes all drawers, as if nobody had ever had one on this tablet. */
async function forgetDrawers(tablet: Page): Promise<void> {
  // Opens a file that runs no code of the app, which would write the drawers again.
  await open(tablet, 'icon.svg')
  await tablet.evaluate(async () => {
    localStorage.removeItem('ravelo.drawer')
    const opening = indexedDB.open('tuvo-ravelo')
    await new Promise((resolve) => (opening.onsuccess = resolve))
    const transaction = opening.result.transaction('settings', 'readwrite')
    for (const start of ['drawer', 'kept:'])
      transaction.objectStore('settings').delete(IDBKeyRange.bound(start, `${start}\uffff`))
    await new Promise((resolve) => (transaction.oncomplete = resolve))
    opening.result.close()
  })
}

/** There is room for a song, but not for all that changes when a child signs in. */
const makeNearlyFull = (tablet: Page) =>
  tablet.evaluate(() => {
    IDBObjectStore.prototype.clear = () => {
      throw new DOMException('', 'QuotaExceededError')
    }
  })

for (const [kind, atSignIn, afterwards] of [
  ['was nearly full when its child signed in', makeNearlyFull, async () => {}],
  ['comes from an app without drawers', async () => {}, forgetDrawers],
] as const)
  test(`a song stays on a tablet that ${kind}`, async ({ browser }) => {
    const tablet = await newTablet(browser, cloud)
    await open(tablet, '#menu')
    await atSignIn(tablet)
    await signIn(tablet, cards[0]!)
    await savePiece(tablet, 'Ayın parçası')
    await expectSynced(tablet)
    await afterwards(tablet)
    for (let starts = 0; starts < 2; starts++) {
      await open(tablet, '#giris')
      await tablet.reload()
      await expectSynced(tablet)
    }
    await open(tablet, '#parcalar')
    const songs = tablet.getByRole('listitem').filter({ hasText: 'Ayın parçası' })
    await expect(songs).toHaveCount(1)
  })

test('a child gets into the lesson where the storage never answers', async ({ browser }) => {
  const tablet = await newTablet(browser, cloud)
  await holdDatabase(tablet)
  await signIn(tablet, cards[1]!)
  await joinLesson(tablet)
})
