import { type Browser, expect, type Page, test } from '@playwright/test'
import { Child } from './child'
import { openClass } from './class'
import { type Cloud, startCloud } from './cloud'
import { newTablet } from './tablet'
import { translatePages } from './translator'
import { readWeek, winStep } from './ways'
import { padsOf } from './ways/way'

test.use({ locale: 'uk-UA' })

test('a child ends its lesson in a browser that translates', async ({ page }) => {
  await translatePages(page)
  await page.addInitScript(() => localStorage.setItem('ravelo.yol.test', '1'))
  const child = await Child.at(page)
  const pack = readWeek(1)
  await page.goto('/#yol/hafta-01?adim=13')
  await winStep(child, pack.steps[12], pack)
  await child.touch('yol-next')
  await child.touch(...padsOf([1, 3, 5, 1]), page.getByRole('button', { name: 'Bitti' }))
  await child.untilShown(page.getByText('Şimdi ben çalıyorum. Dinle!'))
  await child.untilShown(page.getByRole('heading', { name: '1. hafta tamam!' }))
})

const email = 'anne@example.org'
const password = 'uzun bir parola'

async function signIn(page: Page, button: string): Promise<void> {
  await page.getByLabel('E-posta').fill(email)
  await page.getByLabel('Parola').fill(password)
  await page.getByRole('button', { name: button }).click()
}

/** A parent's child gets a code, signs in with it, and its teacher takes it into a class. */
async function bringChildIntoClass(parent: Page, browser: Browser, cloud: Cloud): Promise<void> {
  const account = await parent.context().newPage()
  await account.goto('/tuvo')
  await signIn(account, 'Çocuk kodları')
  await account.getByRole('button', { name: 'Yeni çocuk için kod al' }).click()
  const code = await account.getByText(/^\d{4} \d{4}$/).innerText()
  await account.close()
  const child = await newTablet(browser, cloud)
  await child.goto('/#giris')
  await child.getByLabel('8 haneli').fill(code)
  await child.keyboard.press('Enter')
  await expect(child.getByTestId('signed-in')).toBeVisible()
  // Without the offline app, as in most classrooms.
  const own = { locale: 'uk-UA', serviceWorkers: 'block' } as const
  const teacher = await newTablet(browser, cloud, own)
  await translatePages(teacher)
  await openClass(teacher, cloud, ['OGR-01'])
  await teacher.getByLabel('8 haneli').fill(code)
  await teacher.getByRole('button', { name: 'Sınıfa ekle' }).click()
  await expect(teacher.getByText('Öğrenci sınıfa eklendi.')).toBeVisible()

  // There she has nothing to translate, but perhaps a lesson that goes on.
  await teacher.getByRole('tab', { name: 'Canlı ders' }).click()
  await teacher.getByRole('link', { name: 'Ana menü' }).click()
  await teacher.getByRole('link', { name: 'Giriş' }).click()
  // By then a page that loads anew has done so.
  await teacher.waitForTimeout(2000)
  await teacher.getByRole('link', { name: 'Öğretmen panosu' }).click()
  await expect(teacher.getByRole('tab', { name: 'Canlı ders', selected: true })).toBeVisible()

  // Whoever signs out may be a parent, too.
  await teacher.getByRole('link', { name: 'Ana menü' }).click()
  await teacher.getByRole('link', { name: 'Giriş' }).click()
  const anew = teacher.waitForEvent('load')
  await teacher.getByTestId('sign-out').click()
  await anew
  await teacher.getByRole('tab', { name: 'Veli' }).click()
  await expect(teacher.getByText('«Veli olarak kayıt ol»', { exact: true })).toBeVisible()

  // On a slow server, the next child may be typing its code by then.
  const left = teacher.waitForEvent('load')
  await teacher.getByRole('link', { name: 'Ana menü' }).click()
  await left
  const slowly = { times: 1 }
  await teacher.route('**/index.html', (route) => setTimeout(() => route.continue(), 1500), slowly)
  const answer = teacher.waitForResponse('**/index.html')
  await teacher.getByRole('link', { name: 'Giriş' }).click()
  await teacher.getByLabel('8 haneli').fill('1234')
  await answer
  await teacher.waitForTimeout(1000)
  await expect(teacher.getByLabel('8 haneli')).toHaveValue('1234')
}

test('parents read their pages translated, and then a child plays on as ever', async ({
  browser,
  locale,
}) => {
  test.setTimeout(300_000)
  const cloud = await startCloud()
  const parent = await newTablet(browser, cloud, { locale })
  await translatePages(parent)
  const shown = (text: string) => parent.getByText(`«${text}»`, { exact: true })
  const press = (name: string) => parent.getByRole('button', { name }).click()
  try {
    await parent.goto('/?splash=1')
    await parent.getByText('Veli / Öğretmen', { exact: true }).click()
    await signIn(parent, 'Yeni hesap aç')
    await parent.getByLabel('Veli bağlantı kodu').fill('YANLIS')
    await press('Veli ol')
    await expect(shown('Bağlantı kodu geçersiz ya da süresi dolmuş.')).toBeVisible()
    await parent.getByLabel('Veli bağlantı kodu').fill('')
    await press('Veli ol')
    await expect(shown('Veli olarak girdin.')).toBeVisible()
    await bringChildIntoClass(parent, browser, cloud)

    await parent.getByRole('link', { name: 'Veli alanına git' }).click()
    await expect(shown('Sınıf: 2-A')).toBeVisible()
    await press('İzin 3: Verilmedi')
    await expect(shown('Verildi')).toBeVisible()
    await press('Sınıftan çıkar')
    await parent.getByRole('button', { name: 'Emin misin?' }).click({ delay: 600 })
    await expect(shown('Şu an bir sınıfta değil.')).toBeVisible()
    await press('Verimi sil')
    await parent.getByRole('button', { name: 'Emin misin?' }).click({ delay: 600 })
    await expect(shown('Henüz bağlı çocuk yok.')).toBeVisible()

    await parent.getByRole('link', { name: 'Ana menü' }).click()
    await parent.getByRole('link', { name: /^Yol/ }).click()
    await parent.getByRole('link', { name: 'Devam et' }).click()
    await parent.getByRole('button', { name: 'Başla' }).click()
    await parent.getByRole('button', { name: 'Ezgiyi çal' }).click()
    await expect(parent.getByText('Adım 2 / 13', { exact: true })).toBeVisible()

    await parent.goto('/#giris')
    await parent.getByTestId('sign-out').click()
    await parent.getByRole('tab', { name: 'Öğretmen' }).click()
    await parent.getByRole('tab', { name: 'Veli' }).click()
    await expect(shown('Veli olarak kayıt ol')).toBeVisible()
  } finally {
    await cloud.stop()
  }
})
