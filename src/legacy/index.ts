import { getSetting, isDatabaseAvailable, putSetting } from '../db'
import { safeStorage } from '../platform'
import { LEGACY_IMPORTED, legacyKeys } from './keys'

/**
 * Brings over, once, what the old single-page editor kept on this device; answers how many pieces.
 * The old data stays where it is.
 */
export async function importLegacyStorage(): Promise<number> {
  if (!isDatabaseAvailable() || (await getSetting(LEGACY_IMPORTED)) === true) return 0
  if (Object.values(legacyKeys).some((key) => safeStorage.read(key) !== null))
    return (await import('./bringOver')).bringOverLegacyData()
  await putSetting(LEGACY_IMPORTED, true)
  return 0
}
