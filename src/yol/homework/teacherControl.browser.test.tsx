import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { cloudClient, useCloudSync } from '../../cloud'
import { initI18n } from '../../i18n'
import { TeacherLessonControl } from './TeacherLessonControl'

test('a teacher takes a child in with the class code as a Turkish keyboard writes it', async () => {
  await initI18n('tr')
  Object.assign(cloudClient, { enabled: true })
  useCloudSync.setState({ session: { role: 'student' } as never })
  vi.spyOn(cloudClient, 'markAttendancePin').mockResolvedValue({ ok: false, reason: 'no_teacher' })
  const link = vi
    .spyOn(cloudClient, 'linkStudentPin')
    .mockResolvedValue({ ok: false, reason: 'invalid' })
  await render(<TeacherLessonControl week={1} />)
  const press = (name: string) => page.getByRole('button', { name }).click()
  await press('Öğretmen')
  await page.getByLabelText('PIN').fill('1234')
  await press('Derse geldi')
  await page.getByLabelText('Sınıf kodun').fill('tİkı23')
  await press('Bu öğrenciyi sınıfıma ekle')
  expect(link).toHaveBeenCalledWith('TIKI23', '1234')
})
