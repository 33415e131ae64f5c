import { type SafeStorage, safeStorage } from './storage'

export function isRecord(value: unknown): value is Record<string, unknown> {
  return typeof value === 'object' && value !== null && !Array.isArray(value)
}

/** A JSON value kept on this device; nothing when there is none or it can't be read. */
export function readJson(key: string, storage: SafeStorage = safeStorage): unknown {
  const text = storage.read(key)
  if (text === null) return undefined
  try {
    return JSON.parse(text)
  } catch {
    return undefined
  }
}

/** Answers whether the value was kept. */
export function writeJson(
  key: string,
  value: unknown,
  storage: SafeStorage = safeStorage,
): boolean {
  return storage.write(key, JSON.stringify(value))
}
