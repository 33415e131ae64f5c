import { firstPiece, isUsablePiece, saveSignature } from '@tuvo/kiremo'
import { changeTogether } from '../../db'
import { keptTexts, layOutKept } from '../../drawer/kept'
import type { OpenPiece, Tablet } from '../../drawer/rules'
import { readTablet, writeTablet } from '../../drawer/stored'
import { useEditorStore } from '../../store/editor'
import { type DraftRecord, draftRecord } from '../../store/editorDraft'
import { useYolProgress } from '../../store/yolProgress'

function openPieceOf(draft: DraftRecord | undefined): OpenPiece | undefined {
  if (!draft || !isUsablePiece(draft.piece)) return undefined
  return { piece: draft.piece, savedSig: draft.savedSig ?? '' }
}

function nothingOpen(): OpenPiece {
  const piece = firstPiece()
  return { piece, savedSig: saveSignature(piece) }
}

/** Shows another drawer on every screen at once; answers the copies of its entries. */
function show({ kept, open = nothingOpen() }: Tablet['drawer']) {
  const copies = layOutKept(kept)
  useYolProgress.setState({ stepsDone: {} })
  useEditorStore.getState().showDraft(open.piece, open.savedSig)
  return { copies, open }
}

/**
 * Changes who has the tablet, in one transaction. The stores and the key-value storage change in the
 * same moment: nobody can write into the drawer of another child in between.
 */
export async function changeTablet(
  change: (tablet: Tablet) => Tablet,
  nextId?: string,
): Promise<void> {
  let shown: Tablet['drawer'] | undefined
  try {
    await changeTogether(async (stores) => {
      const draft = (await stores.get('draft', 'current')) as DraftRecord | undefined
      const before = await readTablet(stores, nextId, () => ({
        kept: keptTexts(),
        open: openPieceOf(draft),
      }))
      const after = change(before)
      if (after === before) return
      writeTablet(stores, before, after)
      if (after.drawer === before.drawer) return
      shown = before.drawer
      const { copies, open } = show(after.drawer)
      for (const copy of copies) stores.put('settings', copy)
      // How the editor looks and sounds belongs to the device.
      stores.put('draft', draftRecord(open.piece, draft?.settings, open.savedSig))
    })
  } catch (error) {
    if (shown) show(shown)
    throw error
  }
}
