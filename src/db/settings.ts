import { openAppDb } from './open'
import { changeRecord, putRecord, putRecords, readRange, readRecord, writeRecord } from './records'

export interface SettingsEntry {
  id: string
  value: unknown
}

/** The stored value as it is: its owner checks it, and treats one that does not fit as absent. */
export async function getSetting(key: string): Promise<unknown> {
  const entry = (await readRecord('settings', key)) as SettingsEntry | undefined
  return entry?.value
}

export function putSetting(key: string, value: unknown): Promise<boolean> {
  const entry: SettingsEntry = { id: key, value }
  return putRecord('settings', entry)
}

/** All entries whose keys have this beginning; nothing when they can't be read. */
export async function readSettings(beginning: string): Promise<SettingsEntry[] | undefined> {
  return (await readRange('settings', beginning)) as SettingsEntry[] | undefined
}

/**
 * Writes all entries together. `isMinor` is for what changes with every touch: it doesn't wait for
 * the disk.
 */
export function putSettings(entries: SettingsEntry[], isMinor = false): Promise<boolean> {
  return putRecords('settings', entries, isMinor ? 'relaxed' : 'strict')
}

/** Makes a new value from the stored one. No other change can come in between. */
export function changeSetting(key: string, change: (value: unknown) => unknown): Promise<boolean> {
  return changeRecord('settings', key, (record) => {
    const value = change((record as SettingsEntry | undefined)?.value)
    return { id: key, value } satisfies SettingsEntry
  })
}

/**
 * Replaces a value that belongs to the device, even if the database was given up. If there is no
 * room for the new value, at least the old one goes.
 */
export async function replaceDeviceSetting(key: string, value: unknown): Promise<void> {
  try {
    const db = await openAppDb(true)
    const entry: SettingsEntry = { id: key, value }
    if (db) await writeRecord(db, 'settings', entry).catch(() => db.delete('settings', key))
  } catch (error) {
    console.warn('IndexedDB settings yazılamadı:', error)
  }
}
