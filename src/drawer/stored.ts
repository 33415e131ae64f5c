import * as z from '@tuvo/theory/zod'
import type { Stores } from '../db'
import { KEPT, KEPT_SETTINGS } from './keys'
import {
  canLeave,
  contentOf,
  type Drawer,
  EMPTY_DRAWER,
  entered,
  type Leaving,
  left,
  type Owner,
  type StoredPiece,
  type Tablet,
} from './rules'

// Where the drawers lie in the database: the one on the tablet in the stores of their owners, those
// put aside in one entry of the settings each.

export const HOLDER = 'drawerHolder'
const asideKey = (ownerId: string) => `drawer:${ownerId}`
export const syncStateKey = (userId: string) => `syncState:${userId}`

const NOTES = Object.values(KEPT_SETTINGS)

const holderSchema = z.object({
  ownerId: z.string(),
  userId: z.string(),
  left: z.optional(z.enum(['signedOut', 'ended', 'gone'])),
})

export async function readValue(stores: Stores, key: string): Promise<unknown> {
  return ((await stores.get('settings', key)) as { value?: unknown } | undefined)?.value
}

export function writeValue(stores: Stores, key: string, value: unknown): void {
  if (value === undefined) stores.remove('settings', key)
  else stores.put('settings', { id: key, value } as { id: string })
}

export async function readHolder(stores: Stores): Promise<Tablet['holder']> {
  return holderSchema.safeParse(await readValue(stores, HOLDER)).data
}

/** Undefined for an owner who has none. */
async function readAside(stores: Stores, ownerId: string): Promise<Drawer | undefined> {
  const drawer = (await readValue(stores, asideKey(ownerId))) as Drawer | undefined
  return drawer && { ...EMPTY_DRAWER, ...drawer }
}

/** Whether a piece on the tablet is just as a child has left it there who has signed out. */
export async function isLeftBehind(stores: Stores, piece: StoredPiece): Promise<boolean> {
  const holder = await readHolder(stores)
  const aside = holder?.left && (await readAside(stores, holder.ownerId))
  const pieces = aside ? [...aside.pieces, ...(aside.shown?.pieces ?? [])] : []
  const content = contentOf(piece)
  return pieces.some((other) => contentOf(other) === content)
}

/** The parts of a drawer that the stores of the database don't hold, or in another form. */
type Beside = Pick<Drawer, 'kept' | 'open'>

/** On a tablet that was too full to note who has signed in: the child whose path lies there. */
function ownerOfPath({ kept }: Beside, next: Owner | undefined): Tablet['holder'] {
  const ownerId = kept[KEPT.owner]
  return ownerId && ownerId !== next?.ownerId ? { ownerId, userId: ownerId } : undefined
}

/** The tablet as it is, with the drawers of its holder and of the next one. */
async function readTablet(
  stores: Stores,
  holder: Tablet['holder'],
  next: Owner | undefined,
  readBeside: () => Beside,
): Promise<Tablet> {
  const owners = [holder?.ownerId, next?.ownerId].flatMap((id) => id ?? [])
  const asides = await Promise.all(owners.map((id) => readAside(stores, id)))
  const notes = await Promise.all(NOTES.map((key) => readValue(stores, key)))
  // A tablet from before there were drawers has no holder: it is that of whoever is signed in.
  const account = (holder ?? next)?.userId
  const sync = account && (await readValue(stores, syncStateKey(account)))
  const pieces = (await stores.getAll('pieces')) as StoredPiece[]
  return {
    holder,
    aside: Object.fromEntries(owners.map((id, index) => [id, asides[index]])),
    drawer: {
      ...readBeside(),
      pieces,
      notes: Object.fromEntries(NOTES.map((key, index) => [key, notes[index]])),
      sync,
    },
  }
}

/** Writes what has changed, but for the open piece and the entries of the key-value storage. */
function writeTablet(stores: Stores, before: Tablet, after: Tablet): void {
  const { holder, drawer, aside } = after
  writeValue(stores, HOLDER, holder)
  for (const ownerId of Object.keys({ ...before.aside, ...aside }))
    if (aside[ownerId] !== before.aside[ownerId])
      writeValue(stores, asideKey(ownerId), aside[ownerId])
  if (before.holder && before.holder.userId !== holder?.userId)
    stores.remove('settings', syncStateKey(before.holder.userId))
  if (holder) writeValue(stores, syncStateKey(holder.userId), drawer.sync)
  if (drawer === before.drawer) return
  for (const key of NOTES) writeValue(stores, key, drawer.notes[key])
  stores.clear('pieces')
  for (const piece of drawer.pieces) stores.put('pieces', piece)
}

export interface HandOver {
  holder: Tablet['holder']
  hasChanged: boolean
  /** The drawer that has been laid out, when it is another one, and what lay there. */
  drawer?: Drawer
  replaced?: Drawer
}

/** Gives the tablet to the next owner, or takes it from the last one. */
export async function handOver(
  stores: Stores,
  next: Owner | undefined,
  how: Leaving,
  readBeside: () => Beside,
): Promise<HandOver> {
  const holder = (await readHolder(stores)) ?? ownerOfPath(readBeside(), next)
  const isHere = holder !== undefined && !holder.left
  // Most starts change nothing, and needn't read the rest.
  if (next ? isHere && holder.userId === next.userId : !canLeave(holder, how))
    return { holder, hasChanged: false }
  const before = await readTablet(stores, holder, next, readBeside)
  const after = next ? entered(before, next) : left(before, how)
  writeTablet(stores, before, after)
  const { drawer } = after
  const shown = drawer === before.drawer ? {} : { drawer, replaced: before.drawer }
  // If the child had left before, other windows needn't know of this start.
  return { holder: after.holder, hasChanged: next !== undefined || isHere, ...shown }
}
