import { beforeAll, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { localClassSource } from '../../../classroom/classes'
import { initI18n } from '../../../i18n'
import { PackSection } from './PackSection'

beforeAll(() => initI18n('tr'))

test('a week that was lost on its way comes by itself once there is a network', async () => {
  const lost = vi.spyOn(window, 'fetch').mockRejectedValue(new TypeError('Failed to fetch'))
  await render(<PackSection source={localClassSource} classes={[]} />)
  await expect.element(page.getByRole('alert')).toHaveTextContent('Paket dosyası okunamadı')
  lost.mockRestore()
  window.dispatchEvent(new Event('online'))
  await expect.element(page.getByRole('heading', { name: 'Ev sesi' })).toBeVisible()
})
