import '@tuvo/ui/styles.css'
import { beforeAll, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { cloudClient, useCloudSync } from '../../cloud'
import { initI18n } from '../../i18n'
import { useYolProgress } from '../../store/yolProgress'
import YolPage from '../YolPage'
import { TeacherLessonControl } from './TeacherLessonControl'

beforeAll(async () => {
  await initI18n('tr')
  Object.assign(cloudClient, { enabled: true })
  useCloudSync.setState({ session: { role: 'student' } as never })
})

test('a teacher takes a child in with a class code that is typed as it looks', async () => {
  vi.spyOn(cloudClient, 'markAttendancePin').mockResolvedValue({ ok: false, reason: 'no_teacher' })
  const link = vi
    .spyOn(cloudClient, 'linkStudentPin')
    .mockResolvedValue({ ok: false, reason: 'invalid' })
  await render(<TeacherLessonControl week={1} />)
  const press = (name: string) => page.getByRole('button', { name }).click()
  await press('Öğretmen')
  await page.getByLabelText('PIN').fill('1234')
  await press('Derse geldi')
  await page.getByLabelText('Sınıf kodun').fill('tİkı01')
  await press('Bu öğrenciyi sınıfıma ekle')
  expect(link).toHaveBeenCalledWith('TIKIOI', '1234')
})

test.each([
  [1024, 768],
  [844, 390],
])('it lies over nothing on a screen of %i × %i, where all weeks are open', async (...size) => {
  await page.viewport(...size)
  useYolProgress.getState().setUnlockAll(true)
  const { container } = await render(
    <div id="root">
      <YolPage hash="#yol/hafta-01?adim=3" />
    </div>,
  )
  await expect.element(page.getByRole('button', { name: 'Bu adımı atla' })).toBeVisible()
  const rect = (element: Element) => element.getBoundingClientRect()
  const own = rect(page.getByRole('button', { name: 'Öğretmen' }).element())
  const isCovered = (element: Element) => {
    const { left, right, top, bottom } = rect(element)
    return left < own.right && own.left < right && top < own.bottom && own.top < bottom
  }
  const foot = container.querySelectorAll('.player-foot :is(button, h1, .g-pegs)')
  expect([...foot].filter(isCovered).map(({ textContent }) => textContent)).toEqual([])
})
