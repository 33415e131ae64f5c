import {
  buildLibraryRecord,
  isUsablePiece,
  newPieceId,
  type Piece,
  pieceHasNotes,
  saveSignature,
} from '@tuvo/kiremo'
import { parseProgress, withHomeworkFinished } from '@tuvo/lessons/progress'
import { KEPT } from './keys'
import { newInLists, withLists } from './lists'

// Thirty children share fifteen tablets. Each has a drawer: all that it makes on a tablet. Whoever
// signs in finds its own as it was left. After a sign-out the tablet goes on showing what it holds,
// but a copy has been put aside by then: whatever is done since changes nothing in it.

/** A record of the library, as it is stored. */
export interface StoredPiece {
  id: string
  updatedAt?: number
  byLesson?: true
}

/** The piece in the editor, with the signature of how it was last saved. */
export interface OpenPiece {
  piece: Piece
  savedSig: string
}

export interface Drawer {
  /** The child's entries of the key-value storage. */
  kept: Readonly<Record<string, string>>
  pieces: readonly StoredPiece[]
  open?: OpenPiece | undefined
  /** The child's entries of the settings. */
  notes: Readonly<Record<string, unknown>>
  /** What the backend has yet to hear. */
  sync?: unknown
  /** The pieces that were saved after the session had ended: nobody has told the backend of them. */
  unsent?: readonly string[]
  /** Of one put aside: what the tablet went on showing, where that is something else. */
  shown?: Drawer
}

/** A child or a teacher. Every sign-in of a child makes a new account. */
export interface Owner {
  ownerId: string
  userId: string
}

/** By its own will, because the session ended under its hands, or found at a start to be gone. */
export type Leaving = 'signedOut' | 'ended' | 'gone'

export interface Tablet {
  /** Whose drawer lies on the tablet. */
  holder?: (Owner & { left?: Leaving }) | undefined
  drawer: Drawer
  /** The drawers put aside, by owner. */
  aside: Readonly<Record<string, Drawer | undefined>>
}

export const EMPTY_DRAWER: Drawer = { kept: {}, pieces: [], notes: {} }

export function contentOf(piece: StoredPiece): string {
  const { id: _id, updatedAt: _updatedAt, byLesson: _byLesson, ...content } = piece
  return JSON.stringify(content)
}

function isUnsaved({ piece, savedSig }: OpenPiece): boolean {
  return pieceHasNotes(piece) && saveSignature(piece) !== savedSig
}

const LISTS = [KEPT.progress, KEPT.rewards, KEPT.steps, KEPT.tunes, KEPT.homeworkDone]
const startsLike = (beginnings: readonly string[]) => (key: string) =>
  beginnings.some((beginning) => key.startsWith(beginning))
const isMadeOfLists = startsLike(LISTS)
const isLessonPiece = startsLike([KEPT.lessonPiece])

function parse(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return undefined
  }
}

/** Of two records, what the first holds beyond the second. */
function newText(key: string, now: string, before: string | undefined): string | undefined {
  if (now === before) return undefined
  if (before === undefined || isLessonPiece(key)) return now
  return isMadeOfLists(key) ? JSON.stringify(newInLists(parse(now), parse(before))) : undefined
}

function madeSince({ drawer: now }: Tablet, before: Drawer): Drawer {
  const known = new Set(before.pieces.map(contentOf))
  const texts = Object.entries(now.kept).flatMap(([key, text]) => {
    const made = newText(key, text, before.kept[key])
    return made === undefined ? [] : [[key, made] as const]
  })
  const isNew =
    now.open &&
    isUnsaved(now.open) &&
    (!before.open || saveSignature(now.open.piece) !== saveSignature(before.open.piece))
  return {
    kept: Object.fromEntries(texts),
    pieces: now.pieces.filter((piece) => !known.has(contentOf(piece))),
    // Saved under its old id, it would replace the piece that it was made of.
    open: isNew ? { piece: { ...now.open!.piece, id: newPieceId() }, savedSig: '' } : undefined,
    notes: {},
  }
}

/** A piece for which there is only one place, and another one in it, moves to the library. */
function toLibrary(piece: unknown): StoredPiece[] {
  if (!isUsablePiece(piece) || !pieceHasNotes(piece)) return []
  try {
    return [buildLibraryRecord({ ...piece, id: newPieceId() }, Date.now())]
  } catch (error) {
    console.warn('Parça kaydedilemedi:', error)
    return []
  }
}

/** Of all lists, only that of the homework still to do gets shorter by work. */
function withHomeworkDone(path: string, weeks: string | undefined): string {
  const done = weeks && parse(weeks)
  if (!Array.isArray(done)) return path
  return JSON.stringify(done.reduce(withHomeworkFinished, parseProgress(parse(path))))
}

/** The drawer with what else was made. Where both differ, both are there. */
function withMore(own: Drawer, more: Drawer): Drawer {
  const kept = { ...own.kept }
  const homeless: unknown[] = []
  for (const [key, text] of Object.entries(more.kept)) {
    const ownText = kept[key]
    if (ownText === undefined) kept[key] = text
    else if (isMadeOfLists(key)) kept[key] = JSON.stringify(withLists(parse(ownText), parse(text)))
    else if (isLessonPiece(key)) homeless.push((parse(text) as OpenPiece | undefined)?.piece)
  }
  const path = kept[KEPT.progress]
  if (path) kept[KEPT.progress] = withHomeworkDone(path, more.kept[KEPT.homeworkDone])

  const keepsOpen = own.open && (!more.open || isUnsaved(own.open))
  if (keepsOpen && more.open && isUnsaved(more.open)) homeless.push(more.open.piece)

  const ids = new Set(own.pieces.map(({ id }) => id))
  const known = new Set(own.pieces.map(contentOf))
  const pieces = [...more.pieces, ...homeless.flatMap(toLibrary)]
    .filter((piece) => !known.has(contentOf(piece)))
    .map((piece) => (ids.has(piece.id) ? { ...piece, id: newPieceId() } : piece))
  return {
    ...own,
    kept,
    pieces: [...own.pieces, ...pieces],
    open: keepsOpen ? own.open : more.open,
    notes: { ...more.notes, ...own.notes },
  }
}

/** The same with what its owner made after the session had ended. */
function withUnsent(own: Drawer, more: Drawer): Drawer {
  const drawer = withMore(own, more)
  const added = drawer.pieces.slice(own.pieces.length).map(({ id }) => id)
  return { ...drawer, unsent: [...(own.unsent ?? []), ...added] }
}

/**
 * Whether there is a drawer to put aside. Whose session ended has most likely gone on playing, but only
 * until the next start: then somebody else may sit here.
 */
export const canLeave = (holder: Tablet['holder'], how: Leaving): boolean =>
  holder !== undefined && (!holder.left || (holder.left === 'ended' && how === 'gone'))

/** The owner is gone: its drawer is put aside as it is, and the tablet goes on showing it. */
export function left(tablet: Tablet, how: Leaving): Tablet {
  const { holder, drawer, aside } = tablet
  if (!holder || !canLeave(holder, how)) return tablet
  const own = holder.left ? { ...entered(tablet, holder).drawer, shown: drawer } : drawer
  return {
    holder: { ...holder, left: how },
    drawer,
    aside: { ...aside, [holder.ownerId]: own },
  }
}

/** The next owner finds its own drawer, with what was made without an account. */
export function entered(tablet: Tablet, next: Owner): Tablet {
  const { holder } = tablet
  // The same child with a new account.
  if (holder && !holder.left && holder.ownerId === next.ownerId) return { ...tablet, holder: next }

  const { aside } = left(tablet, 'signedOut')
  const before = holder && aside[holder.ownerId]
  const more = before ? madeSince(tablet, before.shown ?? before) : tablet.drawer
  const heir = holder?.left === 'ended' ? holder.ownerId : next.ownerId
  const isBack = heir === holder?.ownerId && holder.left !== 'signedOut'
  const { [next.ownerId]: found = EMPTY_DRAWER, ...others } = {
    ...aside,
    [heir]: (isBack ? withUnsent : withMore)(aside[heir] ?? EMPTY_DRAWER, more),
  }
  const { shown: _shown, ...own } = found
  return { holder: next, drawer: own, aside: others }
}
