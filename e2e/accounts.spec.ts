/*
 * Plays a teacher and two students on separate tablets against one running server, and then an
 * adult who registers and comes back by a mailed link. `openClass` registers the teacher and reads
 * the printed cards from the page; `signIn` types such a card in on a child's tablet. What a child
 * saves has to sync first, and then the teacher's list is refreshed and searched for it. Both
 * tests share `cloud`, which the hook before them fills.
 */
import { expect, type Locator, type Page, test } from '@playwright/test'
import type { Card } from './class'
import { type Cloud, startCloud } from './cloud'
import { expectSynced, newTablet, savePiece } from './tablet'

// One server for the whole file.
test.describe.configure({ mode: 'default' })

/**
 * Unset until `beforeAll` has finished, so read it inside tests and helpers, not while the file
 * loads.
 */
let cloud: Cloud
test.beforeAll(async () => {
  test.setTimeout(300_000)
  cloud = await startCloud()
})
// The `?.` matters when `startCloud` has failed: `cloud` is then still undefined, whatever its
// type says.
test.afterAll(() => cloud?.stop())

/** A new teacher with a class, and the cards of its students. */
async function openClass(page: Page, codes: string[]): Promise<Card[]> {
  await page.goto('/#giris')
  await page.getByRole('tab', { name: 'Öğretmen' }).click()
  await page.getByLabel('E-posta').fill('ogretmen@example.org')
  await page.getByLabel('Parola').fill('uzun bir parola')
  const register = page.getByRole('button', { name: 'Davet koduyla kayıt ol' })
  // A wrong code comes first. The other fields stay filled after the refusal, so correcting the
  // code and pressing Enter is enough.
  await page.getByLabel('Davet kodu').fill('YANLIS')
  await register.click()
  await expect(page.getByText('Davet kodu geçersiz')).toBeVisible()
  await page.getByLabel('Davet kodu').fill(cloud.invite)
  await page.keyboard.press('Enter')
  await page.getByLabel('Sınıf adı').fill('2-A Müzik')
  await page.keyboard.press('Enter')
  await page.getByLabel('Öğrenci kodları (her').fill(codes.join('\n'))
  await page.getByRole('button', { name: 'Kodları ekle' }).click()
  // Those just added are selected: they need cards next.
  await page.getByRole('button', { name: 'Seçilenlere kart üret' }).click()
  const rows = page.getByRole('region', { name: 'Giriş kartları' }).locator('tbody tr')
  // `rows.all()` doesn't wait for anything, so the full number of rows must be there before it is
  // called.
  await expect(rows).toHaveCount(codes.length)
  // The cast checks nothing: the table's columns must stand in the order in which `signIn` takes a
  // card apart, class code, student code, card code.
  const codesOf = async (row: Locator) => (await row.getByRole('cell').allTextContents()) as Card
  return Promise.all((await rows.all()).map(codesOf))
}

async function signIn(page: Page, [joinCode, studentCode, card]: Card): Promise<void> {
  await page.goto('/#giris')
  // Lower case on purpose: a child needn't care about capitals in the class code.
  await page.getByLabel('Sınıf kodu').fill(joinCode.toLowerCase())
  await page.getByLabel('Öğrenci kodu', { exact: true }).fill(studentCode)
  await page.getByLabel('Kart kodu').fill(card)
  await page.keyboard.press('Enter')
  await expect(page.getByTestId('signed-in')).toContainText(studentCode)
}

test('a child’s pieces reach the server, from every tablet and never as another child’s', async ({
  browser,
}) => {
  const teacher = await newTablet(browser, cloud)
  // Counts on the rows coming in the order of the codes, since `first` is later expected to be
  // OGR-01.
  const [first, second] = await openClass(teacher, ['OGR-01', 'OGR-02'])
  // A locator searches anew at each use, so this one also sees the list after a refresh.
  const pieces = teacher.getByRole('listitem')
  const refresh = () => teacher.getByRole('button', { name: 'Yenile' }).click()

  const tablet = await newTablet(browser, cloud)
  await signIn(tablet, first!)
  await savePiece(tablet, 'Yağmur')
  await expectSynced(tablet)
  await refresh()
  await expect(pieces.filter({ hasText: 'Yağmur' })).toContainText('OGR-01')

  // The same piece changes on two tablets: the child chooses.
  const storageState = await tablet.context().storageState({ indexedDB: true })
  // The copied storage, IndexedDB included, makes this a second tablet of the same child without
  // another sign-in.
  const other = await newTablet(browser, cloud, { storageState })
  await savePiece(other, 'Yağmur ve güneş')
  await expectSynced(other)
  // Offline, this tablet can't learn of the other's change before it makes its own, and so both
  // differ once it is back.
  await tablet.context().setOffline(true)
  await savePiece(tablet, 'Yağmur ve kar')
  await tablet.goto('/#giris')
  await expect(tablet.getByTestId('sync-status')).toContainText('Çevrimdışı')
  await tablet.context().setOffline(false)
  const conflict = tablet.getByRole('alert')
  await expect(conflict).toContainText('Yağmur ve kar')
  // This drops “Yağmur ve kar”, which is why the next step looks for “Yağmur ve güneş”.
  await conflict.getByRole('button', { name: 'Onunkini al' }).click()
  await expect(conflict).toHaveCount(0)

  // A piece deleted on one tablet and changed on the other stays.
  await tablet.goto('/#parcalar')
  const kept = tablet.getByRole('listitem').filter({ hasText: 'Yağmur ve güneş' })
  await kept.getByRole('button', { name: 'Sil' }).click()
  // `delay` is the time between pressing and letting go, so the button is held for 600 ms.
  await kept.getByRole('button', { name: 'Emin misin?' }).click({ delay: 600 })
  await expect(kept).toHaveCount(0)
  await expectSynced(tablet, 'Hazır.')
  await refresh()
  // The filter matches part of a text, so no version of the piece may be left.
  await expect(pieces.filter({ hasText: 'Yağmur' })).toHaveCount(0)
  await savePiece(other, 'Yağmur ve bulut')
  await expectSynced(other)

  await tablet.goto('/#giris')
  await tablet.getByTestId('sign-out').click()
  await signIn(tablet, second!)
  await savePiece(tablet, 'Rüzgâr')
  await expectSynced(tablet)
  await refresh()
  await expect(pieces.filter({ hasText: 'Rüzgâr' })).toContainText('OGR-02')
  await expect(pieces.filter({ hasText: 'Yağmur ve bulut' })).toContainText('OGR-01')
})

test('an adult signs in at the server’s own addresses, also with the offline cache at work', async ({
  browser,
}) => {
  const tablet = await newTablet(browser, cloud)
  await tablet.goto('/#ayarlar')
  const offline = tablet.getByTestId('settings-offline-status')
  await expect(offline).toHaveAttribute('data-state', 'ready')

  await tablet.goto('/#giris')
  await tablet.getByRole('tab', { name: 'Öğretmen' }).click()
  await tablet.getByTestId('tuvo-sign-in').click()
  await tablet.getByLabel('E-posta').fill('veli@example.org')
  await tablet.getByLabel('Parola').fill('uzun bir parola')
  await tablet.getByRole('button', { name: 'Yeni hesap aç' }).click()
  await expect(tablet.getByTestId('signed-in')).toBeVisible()
  await tablet.getByTestId('sign-out').click()

  await tablet.getByRole('tab', { name: 'Öğretmen' }).click()
  await tablet.getByLabel('E-posta').fill('veli@example.org')
  await tablet.getByRole('button', { name: 'Sihirli bağlantı gönder' }).click()
  const link = /^http\S+verify\S+$/m
  // The link may turn up some time after the click. Polling for it first is also what makes the
  // `!` below hold.
  await expect.poll(cloud.said).toMatch(link)
  await tablet.goto(link.exec(cloud.said())![0])
  await expect(tablet.getByTestId('signed-in')).toBeVisible()
})
