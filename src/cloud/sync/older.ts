import { newPieceId } from '@tuvo/kiremo'
import * as z from '@tuvo/theory/zod'
import { changeTogether, type SettingsEntry, type Stores } from '../../db'
import { keptTexts } from '../../drawer/kept'
import { KEPT } from '../../drawer/keys'
import { contentOf, type Drawer, EMPTY_DRAWER, type StoredPiece } from '../../drawer/rules'
import { asideKey, HOLDER, readHolder, syncStateKey, writeValue } from '../../drawer/stored'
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

/**
 * Gives every child that was on the tablet a drawer. The last one's lies there. Answers whether that
 * one has left.
 */
async function moveOldRecords(stores: Stores): Promise<boolean> {
  // Another window was faster, or the database could not be read before.
  if (await readHolder(stores)) return false
  const { keys, signedIn, early, owners, userOf, syncOf, unsentOf } = await readOld(stores)
  const library = (await stores.getAll('pieces')) as StoredPiece[]
  const walker = safeStorage.read(KEPT.owner)
  const holderId = signedIn?.ownerId ?? walker ?? ''
  const everybody = [...new Set([holderId, ...owners, ...(walker ? [walker] : [])])]

  // What lies in the library belongs to whoever wrote it last, and what nobody's sync knows to the last
  // one on the tablet. The pieces of a lesson have one id for all children.
  const writers = everybody.map((ownerId) => {
    const { meta, queue, conflicts } = syncOf(ownerId)
    const unsent = new Set([...queue, ...conflicts].map(({ pieceId }) => pieceId))
    const aside = new Set(unsentOf(ownerId).map(({ id }) => id))
    /** The revision, which goes up with every write of anybody; what is yet to be sent has none. */
    const revisionOf = (id: string) =>
      unsent.has(id) && !aside.has(id)
        ? Number.POSITIVE_INFINITY
        : (meta[id] ?? (unsent.has(id) ? 0 : -1))
    return { ownerId, revisionOf }
  })
  const writerOf = ({ id }: StoredPiece) =>
    writers.reduce((last, next) => (next.revisionOf(id) > last.revisionOf(id) ? next : last))
      .ownerId
  const piecesOf = (ownerId: string) =>
    withUnsent(
      library.filter((piece) => writerOf(piece) === ownerId),
      unsentOf(ownerId),
    )

  for (const ownerId of everybody) {
    if (ownerId === holderId) continue
    writeValue(stores, asideKey(ownerId), {
      ...EMPTY_DRAWER,
      kept: ownerId === walker ? keptTexts() : pathOf(ownerId),
      pieces: piecesOf(ownerId),
      sync: syncOf(ownerId),
    } satisfies Drawer)
  }

  stores.clear('pieces')
  for (const piece of piecesOf(holderId)) stores.put('pieces', piece)
  for (const key of keys) if (/^sync[HEAS]/.test(key)) stores.remove('settings', key)
  if (!holderId) return false
  const holder = signedIn ?? { ownerId: holderId, userId: userOf(holderId) }
  const sync = early.reduce(
    (state, { pieceId, op }) => enqueuePieceOp(state, pieceId, op, Date.now()),
    syncOf(holderId),
  )
  writeValue(stores, HOLDER, holder)
  writeValue(stores, syncStateKey(holder.userId), sync)
  return !signedIn
}

export async function bringOlderTablet(): Promise<void> {
  let hasLeft = false
  await changeTogether(async (stores) => {
    hasLeft = await moveOldRecords(stores)
  })
  for (const key of safeStorage.keys(PATH_ASIDE)) safeStorage.remove(key)
  if (hasLeft) await handOverTablet(undefined, 'signedOut')
}
