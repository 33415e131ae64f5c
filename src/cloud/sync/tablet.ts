import { firstPiece, isUsablePiece, saveSignature } from '@tuvo/kiremo'
import { changeTogether } from '../../db'
import { keptTexts, layOutKept, whenKept } from '../../drawer/kept'
import type { Drawer, Leaving, OpenPiece, Owner, Tablet } from '../../drawer/rules'
import { type HandOver, handOver, syncStateKey, writeValue } from '../../drawer/stored'
import { safeStorage } from '../../platform'
import { useEditorStore } from '../../store/editor'
import { type DraftRecord, draftRecord, whenDraftSaved } from '../../store/editorDraft'
import { useYolProgress } from '../../store/yolProgress'
import { syncStateOf } from './queue'

const TURN_KEY = 'ravelo.drawer.turn'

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

/**
 * Changes who has the tablet, in one transaction. The stores and the key-value storage change in the
 * same moment: nobody can write into the drawer of another child in between.
 */
export async function handOverTablet(
  next: Owner | undefined,
  how: Leaving,
): Promise<Tablet['holder']> {
  // A stone that is still on its way belongs to whoever placed it.
  await Promise.all([whenKept(), whenDraftSaved()])
  let change: HandOver | undefined
  let draft: DraftRecord | undefined
  try {
    await changeTogether(async (stores) => {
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
    })
  } catch (error) {
    if (change?.replaced) show(change.replaced, draft?.settings)
    throw error
  }
  if (change?.hasChanged) safeStorage.write(TURN_KEY, String(Date.now()))
  return change?.holder
}

/** Windows in which the last one's things are still open begin anew. */
export function followOtherWindows(): void {
  window.addEventListener('storage', ({ key }) => {
    if (key === TURN_KEY) window.location.reload()
  })
}
