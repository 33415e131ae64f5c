import {
  buildLibraryRecord,
  isUsablePiece,
  newPieceId,
  type Piece,
  pieceHasNotes,
  saveSignature,
} from '@tuvo/kiremo'
import { parseProgress, withHomeworkFinished } from '@tuvo/lessons/progress'
import { KEPT, KEPT_SETTINGS } from './keys'
import { newInLists, withLists } from './lists'

// Thirty children share fifteen tablets. Each has a drawer: all that it makes on a tablet. Whoever
// signs in finds its own as it was left. After a sign-out the tablet goes on showing what it holds,
// but a copy has been put aside by then: whatever is done since changes nothing in it.

/** A record of the library, as it is stored. */
export interface StoredPiece {
  id: string
  updatedAt?: number
  byLesson?: true
  draftOf?: string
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
  /**
   * Where the session had ended by itself: what the tablet showed at its last start. The difference
   * to what it shows now was made since, perhaps by somebody else.
   */
  shown?: Drawer
}

/** A child or a teacher. Every sign-in of a child makes a new account. */
export interface Owner {
  ownerId: string
  userId: string
}

/**
 * The child signed out; its session ended while it was there; or a start found the session gone.
 */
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
  const { id, updatedAt, byLesson, draftOf, ...content } = piece
  return JSON.stringify(content)
}

function isUnsaved({ piece, savedSig }: OpenPiece): boolean {
  return pieceHasNotes(piece) && saveSignature(piece) !== savedSig
}

const isSamePiece = (one: OpenPiece, other: OpenPiece | undefined) =>
  other !== undefined && saveSignature(one.piece) === saveSignature(other.piece)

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
  const isNew = now.open && isUnsaved(now.open) && !isSamePiece(now.open, before.open)
  return {
    kept: Object.fromEntries(texts),
    pieces: now.pieces.filter((piece) => !known.has(contentOf(piece))),
    // A new id, or saving it would replace the piece that it was made from.
    open: isNew ? { piece: { ...now.open!.piece, id: newPieceId() }, savedSig: '' } : undefined,
    notes: {},
  }
}

/** A library record for a piece whose place in the editor or in a lesson another one has taken. */
function toLibrary(piece: unknown): StoredPiece[] {
  if (!isUsablePiece(piece) || !pieceHasNotes(piece)) return []
  try {
    return [buildLibraryRecord({ ...piece, id: newPieceId() }, Date.now())]
  } catch (error) {
    console.warn('Parça kaydedilemedi:', error)
    return []
  }
}

/** Work makes all lists longer but one: homework that is done leaves the list of what is to do. */
function withHomeworkDone(path: string, weeks: string | undefined): string {
  const done = weeks && parse(weeks)
  if (!Array.isArray(done)) return path
  return JSON.stringify(done.reduce(withHomeworkFinished, parseProgress(parse(path))))
}

const piecesIn = (pieces: readonly unknown[]) =>
  pieces.flatMap((open) => toLibrary((open as OpenPiece | undefined)?.piece))

/** Pieces beside those of a drawer, without what is there already. */
function withPieces(own: readonly StoredPiece[], more: readonly StoredPiece[]): StoredPiece[] {
  const ids = new Set(own.map(({ id }) => id))
  const known = new Set(own.map(contentOf))
  const others = more
    .filter((piece) => !known.has(contentOf(piece)))
    .map((piece) => (ids.has(piece.id) ? { ...piece, id: newPieceId() } : piece))
  return [...own, ...others]
}

/**
 * Adds to a drawer what else was made. Where both have something in the same place, both are kept.
 */
function withMore(own: Drawer, more: Drawer): Drawer {
  const kept = { ...own.kept }
  const homeless: unknown[] = []
  for (const [key, text] of Object.entries(more.kept)) {
    const ownText = kept[key]
    if (ownText === undefined) kept[key] = text
    else if (isMadeOfLists(key)) kept[key] = JSON.stringify(withLists(parse(ownText), parse(text)))
    else if (isLessonPiece(key)) homeless.push(parse(text))
  }
  const path = kept[KEPT.progress]
  if (path) kept[KEPT.progress] = withHomeworkDone(path, more.kept[KEPT.homeworkDone])

  const keepsOpen = own.open && (!more.open || isUnsaved(own.open))
  if (keepsOpen && more.open && isUnsaved(more.open)) homeless.push(more.open)
  return {
    ...own,
    kept,
    pieces: withPieces(own.pieces, [...more.pieces, ...piecesIn(homeless)]),
    open: keepsOpen ? own.open : more.open,
    notes: { ...more.notes, ...own.notes },
    sync: own.sync ?? more.sync,
  }
}

type Texts = Readonly<Record<string, string | null>>

/**
 * Joins the entries that only the copies have with those that were made before the copies could be
 * read. Answers the entries that were changed in both. There the copy keeps its place.
 */
export function joinKept(
  kept: Texts,
  now: Drawer['kept'],
  before: Drawer['kept'],
): Pick<Drawer, 'kept' | 'pieces'> {
  const isChanged = (key: string) =>
    key in kept && now[key] !== undefined && now[key] !== before[key]
  const pick = (texts: Texts) =>
    Object.fromEntries(
      Object.entries(texts).flatMap(([key, text]) =>
        isChanged(key) && text !== null ? [[key, text] as const] : [],
      ),
    )
  const drawer = { ...EMPTY_DRAWER, kept: pick(now) }
  const made = madeSince({ drawer, aside: {} }, { ...EMPTY_DRAWER, kept: pick(before) })
  return withMore({ ...EMPTY_DRAWER, kept: pick(kept) }, made)
}

/**
 * Gives pieces their own ids back. They had got new ones to make room for others, which are gone
 * again. The backend knows them by the old ids, and would keep an old state there for ever.
 */
function movedBack(before: Drawer, now: Drawer): Drawer {
  const known = new Set(before.pieces.map(({ id }) => id))
  const taken = new Set(now.pieces.map(({ id }) => id))
  const free = new Map(
    before.pieces.flatMap((piece) => (taken.has(piece.id) ? [] : [[contentOf(piece), piece.id]])),
  )
  const ownIds = new Map<unknown, string>()
  for (const piece of now.pieces) {
    const content = contentOf(piece)
    const id = known.has(piece.id) ? undefined : free.get(content)
    if (id && free.delete(content)) ownIds.set(piece.id, id)
  }
  if (ownIds.size === 0) return now

  const withOwnId = <Piece extends { id: string }>(piece: Piece): Piece => ({
    ...piece,
    id: ownIds.get(piece.id) ?? piece.id,
  })
  const { open, pieces, notes } = now
  const marks = notes[KEPT_SETTINGS.stagePlayed]
  return {
    ...now,
    open: open && { ...open, piece: withOwnId(open.piece) },
    pieces: pieces.map(withOwnId),
    notes: Array.isArray(marks)
      ? { ...notes, [KEPT_SETTINGS.stagePlayed]: marks.map((mark) => ownIds.get(mark) ?? mark) }
      : notes,
  }
}

/**
 * The drawer of an owner who went on after the session had ended: as it is now, with what was
 * replaced since then in the library.
 */
function goneOn(before: Drawer, now: Drawer): Drawer {
  const { kept, open = before.open, pieces, notes } = movedBack(before, now)
  const replaced = Object.entries(before.kept).flatMap(([key, text]) =>
    isLessonPiece(key) && kept[key] !== text ? [parse(text)] : [],
  )
  const { open: wasOpen } = before
  if (wasOpen && isUnsaved(wasOpen) && !isSamePiece(wasOpen, open)) replaced.push(wasOpen)
  const all = withPieces(pieces, [...before.pieces, ...piecesIn(replaced)])
  const sent = new Map(before.pieces.map((piece) => [piece.id, contentOf(piece)]))
  const unsent = all.filter((piece) => sent.get(piece.id) !== contentOf(piece)).map(({ id }) => id)
  return {
    kept,
    open,
    pieces: all,
    notes,
    sync: before.sync,
    unsent: [...new Set([...(before.unsent ?? []), ...unsent])],
  }
}

export const hasEnded = (holder: Tablet['holder']) =>
  holder?.left === 'ended' || holder?.left === 'gone'

/**
 * Whether there is a drawer to put aside. A child whose session has ended by itself most likely
 * plays on, for days: so every start without a session puts aside anew what the tablet shows.
 */
export const canLeave = (holder: Tablet['holder'], how: Leaving): boolean =>
  holder !== undefined && (!holder.left || (hasEnded(holder) && how === 'gone'))

/** Puts the drawer of an owner who has left aside, as it is. The tablet goes on showing it. */
export function left(tablet: Tablet, how: Leaving): Tablet {
  const { holder, drawer, aside } = tablet
  if (!holder || !canLeave(holder, how)) return tablet
  const own = holder.left ? { ...EMPTY_DRAWER, ...aside[holder.ownerId], shown: drawer } : drawer
  return {
    holder: { ...holder, left: how },
    drawer,
    aside: { ...aside, [holder.ownerId]: own },
  }
}

/**
 * Lays out the drawer of the next owner, and adds what was made without an account. After a session
 * that ended by itself, that is only what was made since the last start, as somebody else may have
 * taken the tablet then.
 */
export function entered(tablet: Tablet, next: Owner): Tablet {
  const { holder, drawer } = tablet
  // The same child with a new account.
  if (holder && !holder.left && holder.ownerId === next.ownerId) return { ...tablet, holder: next }

  const { aside } = left(tablet, 'signedOut')
  const last = holder && aside[holder.ownerId]
  const { shown, ...before } = last ?? EMPTY_DRAWER
  const isAllOwn =
    hasEnded(holder) && (holder?.left === 'ended' || holder?.ownerId === next.ownerId)
  const own = isAllOwn ? drawer : shown
  const { [next.ownerId]: found = EMPTY_DRAWER, ...others } = {
    ...aside,
    ...(last && { [holder.ownerId]: own ? goneOn(before, own) : before }),
  }
  if (isAllOwn) return { holder: next, drawer: found, aside: others }
  const more = last ? madeSince(tablet, shown ?? before) : drawer
  return { holder: next, drawer: withMore(found, more), aside: others }
}
