import { buildLibraryRecord, firstPiece } from '@tuvo/kiremo'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { useCloudSync } from '../../cloud'
import { putRecord } from '../../db'
import { initI18n } from '../../i18n'
import { SyncPanel } from './SyncPanel'

const keep = (id: string) => putRecord('pieces', buildLibraryRecord({ ...firstPiece(), id }, 1))

test('says that the pieces are on the server only where all of them are', async () => {
  await initI18n('tr')
  const { sync } = useCloudSync.getState()
  useCloudSync.setState({ status: 'synced', sync: { ...sync, meta: { a: 1 } } })
  await render(<SyncPanel />)
  const status = page.getByTestId('sync-status')
  await expect.element(status).toHaveTextContent('Hazır.')
  // Saved a moment before this screen opened, and sent a moment later.
  await keep('a')
  useCloudSync.setState({ sync: { ...sync, meta: { a: 2 } } })
  await expect.element(status).toHaveTextContent('Parçaların sunucuda.')
  // Made before anybody had signed in, and never sent.
  await keep('b')
  window.dispatchEvent(new Event('focus'))
  await expect.element(status).toHaveTextContent('Hazır.')
})
