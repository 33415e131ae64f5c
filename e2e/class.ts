import { expect, type Page } from '@playwright/test'
import type { Cloud } from './cloud'

/** The codes of a printed card: of the class, of the student, and its own. */
export type Card = [joinCode: string, studentCode: string, cardCode: string]

/** Opens a class with cards as the teacher's guide says. */
export async function openClass(page: Page, cloud: Cloud, codes: string[]): Promise<Card[]> {
  const press = (name: string) => page.getByRole('button', { name }).click()
  await page.goto(`${cloud.address}/?splash=1`)
  await page.getByRole('link', { name: 'Kodum var' }).click()
  await page.getByRole('tab', { name: 'Öğretmen' }).click()
  await page.getByLabel('E-posta').fill('ogretmen@example.org')
  await page.getByLabel('Parola').fill('uzun bir parola')
  await page.getByLabel('Davet kodu').fill(cloud.invite)
  await press('Davet koduyla kayıt ol')
  await page.getByRole('link', { name: 'Öğretmen panosu' }).click()
  // The screen before has a field with the same name.
  await expect(page.getByTestId('teacher-page')).toBeVisible()
  // Without a name for the class, the button leads to the field for it.
  await press('Sınıf aç')
  await expect(page.getByLabel('Sınıf adı')).toBeFocused()
  await page.keyboard.type('2-A')
  await press('Sınıf aç')
  // The field for the codes has the focus already.
  await expect(page.getByLabel('Öğrenci kodları')).toBeFocused()
  await page.keyboard.type(codes.join('\n'))
  await press('Kodları ekle')
  await press('Tüm öğrenciler için kart hazırla')
  await expect(page.getByRole('button', { name: 'Yazdır' })).toBeVisible()
  return shownCards(page)
}

/** The cards on the teacher's screen, in the order of their students. */
export async function shownCards(page: Page): Promise<Card[]> {
  const texts = await page.getByRole('definition').allTextContents()
  return Array.from(
    { length: texts.length / 3 },
    (_, at) => texts.slice(at * 3, at * 3 + 3) as Card,
  )
}

/** A child goes where its card sends it, and copies the codes. */
export async function copyCard(page: Page, cloud: Cloud, card: Card): Promise<void> {
  await page.goto(`${cloud.address}/#menu`)
  await page.getByRole('link', { name: 'Derse katıl' }).click()
  await expect(page.getByLabel('Sınıf kodu')).toBeFocused()
  for (const code of card) {
    await page.keyboard.type(code)
    await page.keyboard.press('Tab')
  }
  await page.getByRole('button', { name: 'Sınıfa gir' }).click()
}

/** One touch for a child who has signed in. */
export async function joinLesson(page: Page): Promise<void> {
  await page.getByRole('button', { name: 'Bağlan' }).click()
  await expect(page.getByText('Bağlısın')).toBeVisible()
}
