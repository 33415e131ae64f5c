import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import type { ClassSource } from '../../../classroom/classes'
import { useDesk } from '../../../classroom/desk'
import { CloudError, cloudClient, type HomeworkRow } from '../../../cloud'
import { initI18n } from '../../../i18n'
import { Dashboard } from '../Dashboard'
import { HomeworkSection } from './HomeworkSection'

const students = ['s1', 's2'].map((studentCode) => ({
  id: `id-${studentCode}`,
  studentCode,
  hasParent: false,
  consents: {},
}))
const source = { mode: 'cloud', listStudents: async () => students } as unknown as ClassSource
const classes = ['2-A', '3-B'].map((name, index) => ({
  ...{ id: `c${index + 1}`, name, joinCode: 'ABC234', level: 'kutu', region: 'tr' },
}))
const button = (name: string) => page.getByRole('button', { name, exact: true })

beforeAll(() => initI18n('tr'))
beforeEach(() => useDesk.setState({ selectedClassId: 'c1' }))

test('homework goes to the whole class or to some of it', async () => {
  const assign = vi.spyOn(cloudClient, 'assignHomework').mockResolvedValue(1)
  await render(<HomeworkSection source={source} classes={classes} />)
  await page.getByLabelText('Seçtiklerime').click()
  await button('Ödevi gönder').click()
  await expect.element(page.getByRole('alert')).toHaveTextContent('En az bir öğrenci seç.')
  expect(assign).not.toHaveBeenCalled()
  await page.getByLabelText('s2').click()
  await page.getByLabelText('Hafta').selectOptions('3')
  await button('Ödevi gönder').click()
  await expect.element(page.getByText('1 öğrenciye gönderildi.')).toBeVisible()
  await page.getByLabelText('Bütün sınıf').click()
  await button('Ödevi gönder').click()
  await expect
    .poll(() => assign.mock.calls)
    .toEqual([
      ['c1', ['id-s2'], 3, '', null],
      ['c1', null, 3, '', null],
    ])
})

test('another class gets the same homework, but none of the children picked before', async () => {
  const assign = vi.spyOn(cloudClient, 'assignHomework').mockResolvedValue(2)
  await render(<HomeworkSection source={source} classes={classes} />)
  await page.getByLabelText('Hafta').selectOptions('5')
  await page.getByLabelText('Seçtiklerime').click()
  await page.getByLabelText('s2').click()
  await page.getByRole('combobox', { name: 'Sınıf' }).selectOptions('3-B')
  await expect.element(page.getByLabelText('s2')).not.toBeChecked()
  await page.getByLabelText('Bütün sınıf').click()
  await button('Ödevi gönder').click()
  await expect.poll(() => assign.mock.lastCall).toEqual(['c2', null, 5, '', null])
})

test("a late answer isn't shown for another class", async () => {
  let answer = (_: number) => {}
  const sent = new Promise<number>((resolve) => (answer = resolve))
  vi.spyOn(cloudClient, 'assignHomework').mockReturnValue(sent)
  await render(<HomeworkSection source={source} classes={classes} />)
  await button('Ödevi gönder').click()
  await page.getByRole('combobox', { name: 'Sınıf' }).selectOptions('3-B')
  answer(2)
  await sent
  await expect.element(button('Ödevi gönder')).toBeEnabled()
  await expect.element(page.getByText('2 öğrenciye gönderildi.')).not.toBeInTheDocument()
})

test('a teacher who has turned away learns which classes have not got their homework', async () => {
  const fail: ((reason: Error) => void)[] = []
  const assign = vi.spyOn(cloudClient, 'assignHomework')
  assign.mockImplementation(() => new Promise((_, reject) => fail.push(reject)))
  const listClasses = async () => classes
  useDesk.setState({ tab: 'homework' })
  await render(<Dashboard source={{ ...source, listClasses }} />)
  const tab = (name: string) => page.getByRole('tab', { name })
  const chosen = page.getByRole('combobox', { name: 'Sınıf' })
  const alertOf = (name: string) => page.getByText(`${name}: Ödev gönderilemedi.`, { exact: false })
  await button('Ödevi gönder').click()
  await chosen.selectOptions('3-B')
  await button('Ödevi gönder').click()
  await tab('Setler').click()
  for (const end of fail) end(new CloudError('offline'))
  await expect.element(alertOf('2-A')).toBeVisible()
  await expect.element(alertOf('3-B')).toBeVisible()

  // Once a class has its homework, its own notice goes.
  assign.mockResolvedValue(2)
  await tab('Ödevler').click()
  await button('Ödevi gönder').click()
  await expect.element(page.getByText('2 öğrenciye gönderildi.')).toBeVisible()
  await expect.element(alertOf('3-B')).not.toBeInTheDocument()
  await expect.element(alertOf('2-A')).toBeVisible()

  // It also goes once the teacher has been at the class and decided otherwise.
  await chosen.selectOptions('2-A')
  await expect.element(alertOf('2-A')).toBeVisible()
  await button('Verilenler').click()
  await expect.element(alertOf('2-A')).not.toBeInTheDocument()
})

test('the list begins with the latest week, and knows who has left', async () => {
  const row = (studentId: string, week: number, rest: Partial<HomeworkRow> = {}): HomeworkRow => ({
    ...{ id: `${studentId}${week}`, studentId, classId: 'c1', week, note: null, dueOn: null },
    ...{ assignedAt: '2026-09-01', doneAt: null },
    ...rest,
  })
  const done = { doneAt: '2026-09-04T10:00:00Z', dueOn: '2026-09-05', note: 'Bravo' }
  vi.spyOn(cloudClient, 'listClassHomework').mockResolvedValue([
    row('gone', 1),
    row('id-s2', 2),
    row('id-s1', 2, done),
  ])
  await render(<HomeworkSection source={source} classes={classes} />)
  await button('Verilenler').click()
  const items = page.getByRole('listitem')
  await expect.element(items.nth(0)).toHaveTextContent('s1 · 2. hafta')
  await expect
    .element(items.nth(0))
    .toHaveTextContent('Bitti: 04.09.2026 · Son gün: 05.09.2026 · Bravo')
  await expect.element(items.nth(1)).toHaveTextContent('s2 · 2. haftaVerildi')
  await expect.element(items.nth(2)).toHaveTextContent('? · 1. hafta')
})

test('the answer for a day that is no longer shown is dropped', async () => {
  const answers = new Map<string, (ids: string[]) => void>()
  vi.spyOn(cloudClient, 'listAttendance').mockImplementation(
    (_, day) => new Promise((resolve) => answers.set(day, resolve)),
  )
  await render(<HomeworkSection source={source} classes={classes} />)
  await button('Yoklama').click()
  const day = page.getByLabelText('Gün')
  await day.fill('2026-09-01')
  await day.fill('2026-09-02')
  await expect.poll(() => answers.has('2026-09-02')).toBe(true)
  answers.get('2026-09-02')!(['id-s1'])
  answers.get('2026-09-01')!(['id-s1', 'id-s2'])
  await expect.element(page.getByText('1 / 2 öğrenci geldi')).toBeVisible()
  await expect.element(page.getByText('2-A · 2 Eylül 2026')).toBeInTheDocument()

  vi.spyOn(cloudClient, 'markAttendance').mockRejectedValue(new CloudError('offline'))
  await button('Geldi işaretle').click()
  await expect.element(page.getByRole('alert')).toHaveTextContent('Bağlantı yok.')
  await expect.element(page.getByText('1 / 2 öğrenci geldi')).toBeVisible()
})

test('nobody is called absent while the day can’t be read', async () => {
  const list = vi.spyOn(cloudClient, 'listAttendance')
  list.mockRejectedValue(new CloudError('offline'))
  await render(<HomeworkSection source={source} classes={classes} />)
  await button('Yoklama').click()
  await expect.element(page.getByRole('alert')).toHaveTextContent('Bağlantı yok.')
  await expect.element(page.getByText('Gelmedi')).not.toBeInTheDocument()
  list.mockResolvedValue(['id-s1'])
  window.dispatchEvent(new Event('online'))
  await expect.element(page.getByText('1 / 2 öğrenci geldi')).toBeVisible()
  await expect.element(page.getByText('Gelmedi')).toBeVisible()
})

test('only four to six digits become a PIN', async () => {
  vi.spyOn(cloudClient, 'hasTeacherPin').mockResolvedValue(false)
  const save = vi.spyOn(cloudClient, 'setTeacherPin').mockResolvedValue()
  await render(<HomeworkSection source={source} classes={[]} />)
  await button('PIN').click()
  const pin = page.getByLabelText('Yeni PIN (4-6 rakam)')
  await pin.fill('12a3')
  await expect.element(pin).toHaveValue('123')
  await expect.element(button("PIN'i kaydet")).toBeDisabled()
  await pin.fill('1234567')
  await button("PIN'i kaydet").click()
  await expect.element(page.getByText('PIN kurulu.', { exact: false })).toBeVisible()
  expect(save).toHaveBeenCalledWith('123456')
})
