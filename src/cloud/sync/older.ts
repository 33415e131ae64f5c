import { newPieceId } from '@tuvo/kiremo'
import * as z from '@tuvo/theory/zod'
import { changeTogether, getSetting, type SettingsEntry, type Stores } from '../../db'
import { keptTexts } from '../../drawer/kept'
import { KEPT } from '../../drawer/keys'
import { contentOf, type Drawer, EMPTY_DRAWER, type StoredPiece } from '../../drawer/rules'
import { asideKey, HOLDER, syncStateKey, writeValue } from '../../drawer/stored'
import { readJson, safeStorage } from '../../platform'
import { enqueuePieceOp, parseSyncState } from './queue'
import { handOverTablet } from './tablet'

// Before there were drawers, the library was everybody's, and five places kept what was one child's.
// An older tablet brings all of it along, once.

const PATH_ASIDE = 'ravelo.yol.aside.'

const weeks = z.array(z.int())
const pathSchema = z.object({
  completed: weeks,
  pending: weeks,
  doneQueue: weeks,
  begun: z.optional(z.record(z.string(), z.string())),
  rewards: z.optional(z.unknown()),
})
const holderSchema = z.object({ ownerId: z.string(), userId: z.string() })
const earlySchema = z.array(z.object({ pieceId: z.string(), op: z.enum(['put', 'delete']) }))

/** The path of a child who was not the last one on the tablet. */
function pathOf(ownerId: string): Drawer['kept'] {
  const { data } = pathSchema.safeParse(readJson(PATH_ASIDE + ownerId))
  if (!data) return {}
  const { completed, pending, doneQueue, begun, rewards } = data
  const progress = { v: 1, completed, unlockAll: false, homeworkPending: pending }
  return {
    ...begun,
    [KEPT.progress]: JSON.stringify(progress),
    [KEPT.homeworkDone]: JSON.stringify(doneQueue),
    [KEPT.owner]: ownerId,
    ...(rewards ? { [KEPT.rewards]: JSON.stringify(rewards) } : {}),
  }
}

/** Pieces that were put aside, as another child may have saved over them, go back to their place. */
function withUnsent(pieces: readonly StoredPiece[], unsent: readonly StoredPiece[]): StoredPiece[] {
  const others = pieces.flatMap((piece) => {
    const own = unsent.find(({ id }) => id === piece.id)
    if (!own) return [piece]
    return contentOf(own) === contentOf(piece) ? [] : [{ ...piece, id: newPieceId() }]
  })
  return [...others, ...unsent]
}

/** The old records, by what they were about. */
async function readOld(stores: Stores) {
  const entries = (await stores.getAll('settings')) as SettingsEntry[]
  const settings = new Map(entries.map(({ id, value }) => [id, value]))
  const idsAfter = (beginning: string) =>
    [...settings.keys(), ...safeStorage.keys(beginning)].flatMap((key) =>
      key.startsWith(beginning) ? key.slice(beginning.length) : [],
    )
  const students = idsAfter('syncAccount:')
  const accounts = new Map(students.map((id) => [id, String(settings.get(`syncAccount:${id}`))]))
  const userOf = (ownerId: string) => accounts.get(ownerId) ?? ownerId
  const teachers = idsAfter(syncStateKey('')).filter((id) => ![...accounts.values()].includes(id))
  return {
    keys: [...settings.keys()],
    signedIn: holderSchema.safeParse(settings.get('syncHolder')).data,
    early: earlySchema.safeParse(settings.get('syncEarly')).data ?? [],
    owners: [...students, ...teachers, ...idsAfter('syncAside:'), ...idsAfter(PATH_ASIDE)],
    userOf,
    syncOf: (ownerId: string) => parseSyncState(settings.get(syncStateKey(userOf(ownerId)))),
    unsentOf: (ownerId: string) =>
      Object.values((settings.get(`syncAside:${ownerId}`) ?? {}) as Record<string, StoredPiece>),
  }
}

/** Gives every child that was on the tablet a drawer. The last one's lies there. */
async function moveOldRecords(stores: Stores): Promise<void> {
  const { keys, signedIn, early, owners, userOf, syncOf, unsentOf } = await readOld(stores)
  const library = (await stores.getAll('pieces')) as StoredPiece[]
  const walker = safeStorage.read(KEPT.owner)
  const holderId = signedIn?.ownerId ?? walker ?? ''
  const knownTo = (ownerId: string) => {
    const { meta, queue, conflicts } = syncOf(ownerId)
    return new Set([
      ...Object.keys(meta),
      ...[...queue, ...conflicts].map((entry) => entry.pieceId),
    ])
  }

  // A piece that only the sync of another child knows is that child's; all others are the last one's.
  const knownHere = knownTo(holderId)
  const taken = new Set<string>()
  for (const ownerId of new Set([...owners, ...(walker ? [walker] : [])])) {
    if (ownerId === holderId) continue
    const known = knownTo(ownerId)
    const own = library.filter(({ id }) => known.has(id) && !knownHere.has(id))
    for (const { id } of own) taken.add(id)
    writeValue(stores, asideKey(ownerId), {
      ...EMPTY_DRAWER,
      kept: ownerId === walker ? keptTexts() : pathOf(ownerId),
      pieces: withUnsent(own, unsentOf(ownerId)),
      sync: syncOf(ownerId),
    } satisfies Drawer)
  }

  const rest = library.filter(({ id }) => !taken.has(id))
  stores.clear('pieces')
  for (const piece of withUnsent(rest, unsentOf(holderId))) stores.put('pieces', piece)
  for (const key of keys) if (/^sync[HEAS]/.test(key)) stores.remove('settings', key)
  if (!holderId) return
  const holder = signedIn ?? { ownerId: holderId, userId: userOf(holderId) }
  const sync = early.reduce(
    (state, { pieceId, op }) => enqueuePieceOp(state, pieceId, op, Date.now()),
    syncOf(holderId),
  )
  writeValue(stores, HOLDER, holder)
  writeValue(stores, syncStateKey(holder.userId), sync)
}

export async function bringOlderTablet(): Promise<void> {
  const isSignedIn = (await getSetting('syncHolder')) !== undefined
  await changeTogether(moveOldRecords)
  for (const key of safeStorage.keys(PATH_ASIDE)) safeStorage.remove(key)
  if (!isSignedIn) await handOverTablet(undefined, 'signedOut')
}
