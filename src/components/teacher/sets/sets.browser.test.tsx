import '@tuvo/ui/styles.css'
import '../../shell/shell.css'
import { buildDictationSet, type DictationQuestion, encodeShareCode } from '@tuvo/kiremo'
import { beforeAll, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { listSets } from '../../../classroom/sets'
import { initI18n } from '../../../i18n'
import TeacherPage from '../TeacherPage'
import { SetsSection } from './SetsSection'

const question = (len: number, p = 60): DictationQuestion => ({
  level: 'satir',
  scaleId: 'major',
  cycleId: 'c8',
  notes: [{ p, step: 0, len }],
  scoreLength: false,
})
const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true })
const storedLengths = async () =>
  (await listSets()).map(({ set }) => set.items.map(({ notes }) => notes[0]!.len))

beforeAll(() => initI18n('tr'))

async function importCode(code: string) {
  await page.getByLabelText('Set kodu (RVD2)').fill(code)
  await button('Setlerime kaydet').click()
}

test('a teacher takes in a set, changes its questions and its name, and deletes it', async () => {
  await render(<SetsSection />)
  await importCode('RVD2.x')
  await expect.element(page.getByRole('alert')).toHaveTextContent('Kod okunamadı')
  await importCode(encodeShareCode(buildDictationSet('Boş', [question(1, 61)])))
  await expect.element(page.getByRole('alert')).toHaveTextContent('çalınabilir soru yok')
  await importCode(` ${encodeShareCode(buildDictationSet('Salı', [question(1), question(2)]))}\n`)
  await expect.element(page.getByText('Set kaydedildi (2 soru).')).toBeVisible()
  await expect.element(page.getByLabelText('Set kodu (RVD2)')).toHaveValue('')

  await button('Aç').click()
  await button('1. soruyu aşağı al').click()
  await expect.poll(storedLengths).toEqual([[2, 1]])
  await button('Soru 2 sil').click()
  expect(await storedLengths()).toEqual([[2, 1]])
  await button('Emin misin? Tekrar dokun').click({ delay: 600 })
  await expect.poll(storedLengths).toEqual([[2]])
  await expect.element(button('Soru 1 sil')).toBeDisabled()

  const name = page.getByLabelText('Set adı')
  await name.fill('  ')
  await userEvent.tab()
  await expect.element(name).toHaveValue('Salı')
  await name.fill('Çarşamba')
  await userEvent.tab()
  await expect.poll(async () => (await listSets())[0]!.set.title).toBe('Çarşamba')
  await button('Sil').click()
  await button('Emin misin? Tekrar dokun').click({ delay: 600 })
  await expect.element(page.getByText('Henüz kayıtlı set yok.')).toBeVisible()
})

test.each([
  { name: 'Sil', width: 360 },
  { name: 'Sil', width: 1024 },
  { name: 'Soru 1 sil', width: 1024 },
])('what "$name" asks fits a screen of $width px', async ({ name, width }) => {
  await page.viewport(width, 768)
  await render(<TeacherPage />)
  await page.getByRole('tab', { name: 'Setler' }).click()
  await importCode(encodeShareCode(buildDictationSet('Salı', [question(1), question(2)])))
  await button('Aç').first().click()
  await button(name).first().click()
  const asked = page.getByText('Emin misin? Tekrar dokun')
  await expect.element(asked).toBeInViewport({ ratio: 0.9 })
})

test('a press on a button counts even if it also ends the typing of a name', async () => {
  await render(<SetsSection />)
  for (const title of ['Salı', 'Cuma'])
    await importCode(encodeShareCode(buildDictationSet(title, [question(1)])))
  const names = page.getByLabelText('Set adı')
  await names.nth(1).fill('Pazar')
  await button('Aç').nth(1).click({ delay: 200 })
  await expect.element(button('Kapat')).toBeVisible()
  await expect.element(names.first()).toHaveValue('Pazar')
})

test('a change that the device refuses is told', async () => {
  await render(<SetsSection />)
  vi.spyOn(console, 'warn').mockReturnValue()
  vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementation(() => {
    throw new DOMException('full', 'QuotaExceededError')
  })
  await importCode(encodeShareCode(buildDictationSet('Salı', [question(1)])))
  await expect.element(page.getByRole('alert')).toHaveTextContent('Değişiklik kaydedilemedi.')
  vi.restoreAllMocks()
})
