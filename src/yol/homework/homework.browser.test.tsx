import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { CloudError, cloudClient, useCloudSync } from '../../cloud'
import { initI18n } from '../../i18n'
import HomeworkPage from './HomeworkPage'

test('homework comes by itself once a server that was away answers again', async () => {
  await initI18n('tr')
  cloudClient.enabled = true
  const session = { userId: 'u1', role: 'student', student: { studentId: 's1' } } as never
  vi.spyOn(cloudClient, 'getSession').mockReturnValue(session)
  useCloudSync.setState({ ready: true, session })
  const list = vi.spyOn(cloudClient, 'myHomework').mockRejectedValue(new CloudError('server'))
  await render(<HomeworkPage />)
  await expect.element(page.getByRole('alert')).toHaveTextContent('yüklenemedi')
  const times = { dueOn: '2026-12-25', assignedAt: '2026-09-01', doneAt: null }
  list.mockResolvedValue([
    { id: 'h', studentId: 's1', classId: 'c1', week: 2, note: 'İki kez çal', ...times },
  ])
  // Without this event the server is only asked every few seconds.
  window.dispatchEvent(new Event('online'))
  await expect.element(page.getByText('İki kez çal')).toBeVisible()
  await expect.element(page.getByText('Son gün: 25.12.2026')).toBeVisible()
  await expect.element(page.getByRole('alert')).not.toBeInTheDocument()
})
