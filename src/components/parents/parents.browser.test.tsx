/*
 * Plays through a lost connection on the parent page. Both loads fail at first, then the list of
 * children and the pieces recover one after the other, each on an `online` event of the window.
 * Every mock has to be switched before its event is sent, because the event is what sets off the
 * new attempt.
 */
import { beforeAll, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { CloudError, type CloudSession, cloudClient, useCloudSync } from '../../cloud'
import { initI18n } from '../../i18n'
import ParentPage from './ParentPage'

beforeAll(() => initI18n('tr'))

test("what parents could not see in a gap of the network comes by itself, and isn't called missing before", async () => {
  // Without an enabled cloud and a parent's session, ParentArea would stop at a notice and never
  // ask for children.
  cloudClient.enabled = true
  useCloudSync.setState({ ready: true, session: { role: 'parent' } as CloudSession })
  const offline = new CloudError('offline')
  const children = vi.spyOn(cloudClient, 'listChildren').mockRejectedValue(offline)
  const pieces = vi.spyOn(cloudClient, 'listChildPieces').mockRejectedValue(offline)
  vi.spyOn(cloudClient, 'childPlacements').mockResolvedValue([])
  const isBack = () => window.dispatchEvent(new Event('online'))

  await render(<ParentPage />)
  await expect.element(page.getByRole('alert')).toHaveTextContent('Bağlantı yok')
  // Only the children answer now. The pieces still fail, so the alert is next expected inside the
  // card.
  children.mockResolvedValue([{ id: 'c1', studentCode: 'OGR-01', consents: {} }])
  isBack()
  const child = page.getByRole('region', { name: 'Öğrenci kodu: OGR-01' })
  await expect.element(child.getByRole('alert')).toHaveTextContent('Bağlantı yok')
  await expect.element(child.getByText('Henüz parça yok.')).not.toBeInTheDocument()
  pieces.mockResolvedValue([])
  isBack()
  await expect.element(child.getByText('Henüz parça yok.')).toBeVisible()
  await expect.element(page.getByRole('alert')).not.toBeInTheDocument()
})
