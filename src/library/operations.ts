import {
  buildLibraryRecord,
  createPiece,
  cutText,
  type LibraryRecord,
  newPieceId,
  type Piece,
  type PieceSummary,
  pieceFromLibraryRecord,
  pieceHasNotes,
  type SectionLetter,
  saveSignature,
  summarizeLibraryRecord,
  UNSAVED_PIECE_ID,
} from '@tuvo/kiremo'
import {
  changeTogether,
  getPieceRecord,
  isDatabaseAvailable,
  listPieceRecords,
  type Stores,
} from '../db'
import { askToKeepStorage } from '../platform'
import { settingsOf, useEditorStore } from '../store/editor'
import { type DraftRecord, draftRecord, keepOtherWork, OWN_RESCUED_ID } from '../store/editorDraft'
import { putPiece, removePiece } from './changePiece'
import { queuePieceSync } from './sync'

export const MAX_TITLE_LENGTH = 60

export interface SaveOutcome {
  status: 'dictation' | 'unavailable' | 'empty' | 'saved' | 'failed'
  title: string
}

/** Answers whether the change is stored. A failure is logged, and counts as not stored. */
async function changeLibrary(
  change: (stores: Stores) => Promise<void>,
  failure: string,
): Promise<boolean> {
  try {
    return await changeTogether(change)
  } catch (error) {
    console.warn(failure, error)
    return false
  }
}

async function storeWith(
  id: string,
  put: (stores: Stores) => Promise<void>,
  failure: string,
): Promise<boolean> {
  const isStored = await changeLibrary(put, failure)
  if (isStored) {
    askToKeepStorage()
    queuePieceSync(id, 'put')
  }
  return isStored
}

interface OpenPieceStores {
  draft: DraftRecord
  rescuedId: string | undefined
}

/**
 * Stores a piece and answers whether it is there for good. The draft of the open piece changes in
 * the same transaction: if the browser were killed between the two, the next save would make a
 * second piece.
 */
export function storePiece(
  piece: Piece,
  failure: string,
  open?: OpenPieceStores,
): Promise<boolean> {
  const put = async (stores: Stores) => {
    await putPiece(stores, buildLibraryRecord(piece, Date.now()))
    if (open) stores.put('draft', open.draft)
    if (open?.rescuedId) stores.remove('pieces', open.rescuedId)
  }
  return storeWith(piece.id, put, failure)
}

/** The saved pieces, newest first. */
export async function listLibraryPieces(): Promise<PieceSummary[]> {
  const summaries = (await listPieceRecords()).flatMap(
    (value) => summarizeLibraryRecord(value) ?? [],
  )
  return summaries.sort((a, b) => b.updatedAt - a.updatedAt)
}

export async function getLibraryPiece(id: string): Promise<Piece | null> {
  return pieceFromLibraryRecord(await getPieceRecord(id))
}

/** The copy of this window's unsaved piece that another window has put into the library. */
async function findRescued({ id }: Piece): Promise<string | undefined> {
  const rescued = (await getPieceRecord(OWN_RESCUED_ID)) as LibraryRecord | undefined
  return rescued?.draftOf === id ? OWN_RESCUED_ID : undefined
}

async function titleFor({ title }: Piece, defaultTitle: string): Promise<string> {
  return title.trim() ? title : `${defaultTitle} ${(await listPieceRecords()).length + 1}`
}

/**
 * Whether the stored piece is as this window saved or has it. Else another window has changed it.
 */
function isKnown(stored: Piece, open: Piece, savedSig: string): boolean {
  return [savedSig, saveSignature(open)].includes(saveSignature(stored))
}

/** Whether most notes of a saved section have gone. With a new title it is then another song. */
function hasLostSection(open: Piece, saved: Piece): boolean {
  return Object.entries(saved.sections).some(([letter, { melody }]) => {
    const notes = open.sections[letter as SectionLetter]?.melody ?? []
    const kept = melody.filter(({ p, step }) => notes.some((n) => n.p === p && n.step === step))
    return kept.length < melody.length / 2
  })
}

/**
 * The open piece with the id and title for saving it. It gets a new id where the stored piece has
 * to stay: as another song, or as another window has changed it.
 */
async function nameOpenPiece(piece: Piece, savedSig: string, defaultTitle: string): Promise<Piece> {
  const title = await titleFor(piece, defaultTitle)
  const stored = await getLibraryPiece(piece.id)
  const isAnotherSong =
    stored &&
    (!isKnown(stored, piece, savedSig) || (title !== stored.title && hasLostSection(piece, stored)))
  const isNew = isAnotherSong || piece.id === UNSAVED_PIECE_ID
  return { ...piece, id: isNew ? newPieceId() : piece.id, title }
}

async function saveOpenPiece(defaultTitle: string): Promise<SaveOutcome> {
  const editor = useEditorStore.getState()
  const { piece, savedSig, dictationSnapshot, markSaved } = editor
  const { title } = piece
  if (dictationSnapshot) return { status: 'dictation', title }
  if (!isDatabaseAvailable()) return { status: 'unavailable', title }
  if (!pieceHasNotes(piece)) return { status: 'empty', title }

  const rescuedId = await findRescued(piece)
  const named = await nameOpenPiece(piece, savedSig, defaultTitle)
  await keepOtherWork().catch(() => {})
  const draft = draftRecord(named, settingsOf(editor), saveSignature(named))
  const isStored = await storePiece(named, 'Parça kaydedilemedi:', { draft, rescuedId })
  if (isStored) markSaved(named, piece)
  return { status: isStored ? 'saved' : 'failed', title: named.title }
}

let runningSave: Promise<SaveOutcome> | null = null

/** Saves the piece in the editor. What the child changes meanwhile stays there, unsaved. */
export async function saveCurrentPiece(defaultTitle: string): Promise<SaveOutcome> {
  // A second tap waits: the first save gives the piece the id under which both must store it.
  while (runningSave) await runningSave
  runningSave = saveOpenPiece(defaultTitle).finally(() => {
    runningSave = null
  })
  return runningSave
}

const LESSON_FAILURE = 'Ders parçası kaydedilemedi:'

async function saveAs(
  piece: Piece,
  title: string,
  store: () => Promise<boolean>,
): Promise<SaveOutcome> {
  if (!isDatabaseAvailable()) return { status: 'unavailable', title }
  if (!pieceHasNotes(piece)) return { status: 'empty', title }
  return { status: (await store()) ? 'saved' : 'failed', title }
}

/** Keeps a piece under an id and a title of its own; the editor is not touched. */
export function savePieceAs(piece: Piece, id: string, title: string): Promise<SaveOutcome> {
  return saveAs(piece, title, () => storePiece({ ...piece, id, title }, LESSON_FAILURE))
}

/**
 * Saves what a child has written in a lesson. When the lesson is played again, it replaces that
 * piece, unless the child has changed it since: then the changed one moves to another id, also in
 * the editor.
 */
export async function saveLessonPiece(
  piece: Piece,
  id: string,
  title: string,
): Promise<SaveOutcome> {
  return saveAs(piece, title, async () => {
    const otherId = `${id}-${newPieceId()}`
    const put = async (stores: Stores) => {
      const record = buildLibraryRecord({ ...piece, id, title }, Date.now())
      await putPiece(stores, { ...record, byLesson: true }, otherId)
    }
    const isStored = await storeWith(id, put, LESSON_FAILURE)
    if (isStored) useEditorStore.getState().markMoved(id, otherId)
    return isStored
  })
}

export async function openPieceInEditor(id: string): Promise<boolean> {
  const piece = await getLibraryPiece(id)
  if (piece) useEditorStore.getState().loadPiece(piece)
  return piece !== null
}

export async function duplicateLibraryPiece(id: string, suffix: string): Promise<boolean> {
  const piece = await getLibraryPiece(id)
  if (!piece) return false
  const kept = cutText(piece.title, Math.max(0, MAX_TITLE_LENGTH - suffix.length - 1))
  const copy = { ...piece, id: newPieceId(), title: `${kept} ${suffix}` }
  return storePiece(copy, 'Parça kaydedilemedi:')
}

export async function renameLibraryPiece(id: string, title: string): Promise<boolean> {
  const piece = await getLibraryPiece(id)
  const newTitle = cutText(title.trim(), MAX_TITLE_LENGTH)
  if (!piece || !newTitle) return false
  const renamed = { ...piece, title: newTitle }
  if (!(await storePiece(renamed, 'Parça kaydedilemedi:'))) return false
  const { piece: open, savedSig, markSaved, setTitle } = useEditorStore.getState()
  if (open.id !== id) return true
  // The open piece only takes the new title. Its unsaved changes stay unsaved, and where another
  // window has changed the stored piece, this one goes on treating it as changed.
  if (isKnown(piece, open, savedSig)) markSaved(renamed, { ...open })
  else setTitle(newTitle)
  return true
}

export async function deleteLibraryPiece(id: string): Promise<boolean> {
  const isDeleted = await changeLibrary(
    (stores) => removePiece(stores, id, Date.now()),
    'Parça silinemedi:',
  )
  if (!isDeleted) return false
  queuePieceSync(id, 'delete')
  useEditorStore.getState().markDeleted(id)
  return true
}

/** Opens an empty piece like the open one: same level, scale, time and author. */
export function startNewPiece(): void {
  const { piece, loadPiece } = useEditorStore.getState()
  const { sections, order, current } = createPiece()
  loadPiece({ ...piece, id: newPieceId(), title: '', sections, order, current })
}
