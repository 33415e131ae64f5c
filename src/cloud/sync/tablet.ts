import { firstPiece, isUsablePiece, saveSignature } from '@tuvo/kiremo'
import { changeTogether, giveUpDatabase, type Stores } from '../../db'
import { KEPT, readKeptText, tellOtherWindows } from '../../drawer'
import { keepForThisVisit, keptTexts, layOutKept, whenKept } from '../../drawer/kept'
import {
  type Drawer,
  EMPTY_DRAWER,
  type Leaving,
  type OpenPiece,
  type Owner,
  type Tablet,
} from '../../drawer/rules'
import { type HandOver, handOver, readHolder, syncStateKey, writeValue } from '../../drawer/stored'
import { useEditorStore } from '../../store/editor'
import { type DraftRecord, draftRecord, whenDraftSaved } from '../../store/editorDraft'
import { useYolProgress } from '../../store/yolProgress'
import { syncStateOf } from './queue'

function openPieceOf(draft: DraftRecord | undefined): OpenPiece | undefined {
  if (!draft || !isUsablePiece(draft.piece)) return undefined
  return { piece: draft.piece, savedSig: draft.savedSig ?? '' }
}

function nothingOpen(): OpenPiece {
  const piece = firstPiece()
  return { piece, savedSig: saveSignature(piece) }
}

/** Shows another drawer on every screen at once; answers the copies of its entries. */
function show({ kept, open = nothingOpen() }: Drawer, settings: DraftRecord['settings']) {
  const copies = layOutKept(kept)
  useYolProgress.setState({ stepsDone: {} })
  useEditorStore.getState().showDraft(open.piece, open.savedSig, settings)
  return { copies, open }
}

/** Who has the tablet since a sign-in that could not be noted, as there was no room or no database. */
let unnoted: Owner | undefined

/**
 * Gives the next child an empty tablet for this visit, when the things of the one before can't be
 * put away. They stay as they are.
 */
function beginVisit(): void {
  giveUpDatabase()
  keepForThisVisit()
  show(EMPTY_DRAWER, undefined)
}

export interface Turn {
  holder: Tablet['holder']
  /** Whether the device has room for what is made from now on. */
  isLasting: boolean
}

/**
 * Changes who has the tablet, in one transaction. The stores and the key-value storage change in the
 * same moment: nobody can write into the drawer of another child in between.
 */
async function changeOwner(next: Owner | undefined, how: Leaving): Promise<Turn> {
  // Waits until the last stones are stored: they belong to the child who placed them.
  await Promise.all([whenKept(), whenDraftSaved()])
  let last: Pick<HandOver, 'holder'> | undefined
  let change: HandOver | undefined
  let draft: DraftRecord | undefined
  const takeBack = () => {
    if (change?.replaced) show(change.replaced, draft?.settings)
    change = undefined
  }
  const changeHands = async (stores: Stores) => {
    takeBack()
    last = { holder: await readHolder(stores) }
    draft = (await stores.get('draft', 'current')) as DraftRecord | undefined
    change = await handOver(stores, next, how, () => ({
      kept: keptTexts(),
      open: openPieceOf(draft),
    }))
    if (!change.drawer || !next) return
    writeValue(stores, syncStateKey(next.userId), syncStateOf(change.drawer))
    const { copies, open } = show(change.drawer, draft?.settings)
    for (const copy of copies) stores.put('settings', copy)
    // How the editor looks and sounds belongs to the device.
    stores.put('draft', draftRecord(open.piece, draft?.settings, open.savedSig))
  }
  const isDone = await changeTogether(changeHands).catch((error: unknown) => {
    console.warn('Tablet el değiştiremedi:', error)
    takeBack()
  })
  if (change?.hasChanged) tellOtherWindows()
  if (next && !isDone) {
    const owner = last?.holder?.ownerId ?? unnoted?.ownerId ?? readKeptText(KEPT.owner)
    // The next child may have what is on the tablet if it belongs to nobody. Without the database
    // that isn't known.
    const isFree = !owner && (last || isDone === false)
    if (owner !== next.ownerId && !isFree) beginVisit()
  }
  if (next) unnoted = isDone ? undefined : next
  return { holder: change?.holder, isLasting: isDone === true }
}

/** Gives the tablet to the next owner, or takes it from the last one. */
export async function handOverTablet(next: Owner | undefined, how: Leaving): Promise<Turn> {
  // There may be room by now, and what has been made since belongs to the last one.
  if (unnoted) await changeOwner(unnoted, 'signedOut')
  return changeOwner(next, how)
}
