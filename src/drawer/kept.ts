import { databaseOpened, putRecords, putSettings, readSettings, type SettingsEntry } from '../db'
import { pageStorage, readJson, safeStorage, writeJson } from '../platform'
import { KEPT } from './keys'

// What a child makes on the path is kept twice. The key-value storage is read at once at the start,
// but browsers write it to the disk up to a minute later, and lose that when they are killed. So
// every entry is in the database, too, in transactions that complete. Both copies are numbered:
// where they differ after a kill, the higher number holds.

/** The copy in the database; a removed entry has no text. */
export interface KeptCopy {
  text: string | null
  number: number
}

/** Null stands for an entry that is removed. */
type Texts = Readonly<Record<string, string | null>>

const COPIES = 'kept:'
const NUMBERS_KEY = 'ravelo.drawer'
/** How long `whenKept` waits for the database. */
const LONGEST_WAIT_MS = 2000

let storage = safeStorage

interface Listener {
  readAgain: () => void
  /** Keeps at once what would be kept a moment later. */
  writeDown?: () => void
}
const listeners = new Map<string, Listener>()
/** What changes in one moment goes into one transaction: a week and its star are kept together. */
let changed: Record<string, string | null> | undefined
let isMinorChange = true
let underWay: Promise<unknown> = Promise.resolve()
/**
 * Whether the database hasn't answered yet. Its copies may be newer, so they must not be replaced.
 */
let isUnread = false
/** The highest number of all copies. */
let highest = 0

const readNumbers = () => (readJson(NUMBERS_KEY, storage) ?? {}) as Record<string, number>

/** The entries of the key-value storage that belong to a child, as they are. */
export function keptTexts(): Record<string, string> {
  const keys = storage.keys(...Object.values(KEPT))
  return Object.fromEntries(keys.map((key) => [key, storage.read(key) ?? '']))
}

function writeText(key: string, text: string | null): boolean {
  if (text !== null) return storage.write(key, text)
  storage.remove(key)
  return true
}

type Copies = readonly (readonly [key: string, copy: KeptCopy])[]

/**
 * Gives the entries that lie here as they were copied the numbers of their copies. One that the
 * storage refused keeps its lower number, so that its copy wins at the next start.
 */
function noteNumbers(copies: Copies): void {
  const numbers = readNumbers()
  for (const [key, { text, number }] of copies)
    if (storage.read(key) === text) numbers[key] = number
  writeJson(NUMBERS_KEY, numbers, storage)
}

/** Gives texts that were just written a higher number than any before; answers their copies. */
function numberAnew(texts: Texts): SettingsEntry[] {
  const number = Math.max(highest, ...Object.values(readNumbers())) + 1
  const copies = Object.entries(texts).map(([key, text]) => [key, { text, number }] as const)
  noteNumbers(copies)
  return copies.map(([key, value]) => ({ id: COPIES + key, value }))
}

function copyChanges(): Promise<boolean> {
  const copies = numberAnew(changed ?? {})
  const isMinor = isMinorChange
  changed = undefined
  isMinorChange = true
  return isUnread ? Promise.resolve(false) : putSettings(copies, isMinor)
}

/**
 * Keeps a text, and answers whether the key-value storage took it. `isMinor` is for what changes
 * with every touch.
 */
export function keepText(key: string, text: string | null, isMinor = false): boolean {
  if (!changed) underWay = Promise.all([underWay, Promise.resolve().then(copyChanges)])
  changed = { ...changed, [key]: text }
  isMinorChange &&= isMinor
  return writeText(key, text)
}

export const keep = (key: string, value: unknown, isMinor?: boolean): boolean =>
  keepText(key, JSON.stringify(value), isMinor)

export function forget(key: string): void {
  if (readKeptText(key) !== null) keepText(key, null)
}

export const readKept = (key: string) => readJson(key, storage)
export const readKeptText = (key: string) => storage.read(key)
export const keptKeys = (beginning: string) => storage.keys(beginning)

/**
 * Keeps new entries only until the page is opened anew. Those that are stored already stay as they
 * are.
 */
export function keepForThisVisit(): void {
  storage = pageStorage()
  for (const { readAgain } of listeners.values()) readAgain()
}

/** Resolves when everything kept so far is in the database for good, or can't be. */
export function whenKept(): Promise<unknown> {
  const wait = new Promise((resolve) => setTimeout(resolve, LONGEST_WAIT_MS))
  return Promise.race([underWay, wait])
}

/**
 * Calls the listener when an entry was replaced from its copy, or for another child. Answers a
 * function that stops this.
 */
export function onLaidOut(key: string, listener: Listener): () => void {
  listeners.set(key, listener)
  return () => void listeners.delete(key)
}

/** The same, but also when another window has changed the entry. */
export function onKept(key: string, readAgain: () => void): void {
  onLaidOut(key, { readAgain })
  window.addEventListener('storage', (event) => {
    if (event.key === key) readAgain()
  })
}

/** Puts texts into the key-value storage. */
function layOut(texts: Texts): void {
  const differing = Object.entries(texts).filter(([key, text]) => storage.read(key) !== text)
  for (const [key, text] of differing) writeText(key, text)
  for (const [key] of differing) listeners.get(key)?.readAgain()
}

/** Puts the entries of another child in the place of all that lie here; answers their copies. */
export function layOutKept(texts: Texts): SettingsEntry[] {
  const gone = Object.fromEntries(Object.keys(keptTexts()).map((key) => [key, null]))
  const all = { ...gone, ...texts }
  layOut(all)
  return numberAnew(all)
}

/** What lay here at a start, before any copy was read. */
interface Start {
  texts: Readonly<Record<string, string>>
  numbers: Readonly<Record<string, number>>
}

/**
 * Joins what only the copies have, after a kill, with what was made here before they could be read.
 */
type Join = typeof import('./rules')['joinKept']

/** Copies the entries that are newer than their copy, or have none, and those that were joined. */
function copyNewer(copies: Copies, joined: readonly string[]): void {
  const numbers = readNumbers()
  const upToDate = copies.filter(([key, { number }]) => number >= (numbers[key] ?? 0))
  const copied = new Set(upToDate.map(([key]) => key))
  const newer = Object.keys({ ...numbers, ...keptTexts() }).filter((key) => !copied.has(key))
  const keys = [...newer, ...joined]
  const texts = Object.fromEntries(keys.map((key) => [key, storage.read(key)]))
  if (keys.length > 0) void putSettings(numberAnew(texts))
}

/** Takes over the copies that are newer than what lay here; answers whether they can be read. */
async function takeCopies({ texts, numbers }: Start, join?: Join): Promise<boolean> {
  const stored = await readSettings(COPIES)
  if (!stored) return false
  // Now, so that this counts as made before the copies could be read, too.
  for (const { writeDown } of listeners.values()) writeDown?.()
  await null
  const copies: Copies = stored.map(({ id, value }) => [id.slice(COPIES.length), value as KeptCopy])
  highest = Math.max(0, ...copies.map(([, { number }]) => number))
  const lost = copies.filter(([key, { number }]) => number > (numbers[key] ?? 0))
  const lostTexts = Object.fromEntries(lost.map(([key, { text }]) => [key, text]))
  const joined = join?.(lostTexts, keptTexts(), texts)
  layOut({ ...lostTexts, ...joined?.kept })
  if (lost.length > 0) noteNumbers(lost)
  isUnread = false
  copyNewer(copies, Object.keys(joined?.kept ?? {}))
  if (joined?.pieces.length) void putRecords('pieces', joined.pieces)
  return true
}

/**
 * Brings back what the last visit kept just before the browser was killed. If the database answers
 * too late for the first screen, this happens as soon as it does.
 */
export async function openKept(): Promise<void> {
  const start = { texts: keptTexts(), numbers: readNumbers() }
  if (await takeCopies(start)) return
  isUnread = true
  const takeLate = async () => takeCopies(start, (await import('./rules')).joinKept)
  void databaseOpened.then(() => {
    underWay = Promise.all([underWay, takeLate()])
  })
}
