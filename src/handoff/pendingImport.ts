import {
  type ClipsImport,
  cutText,
  type KorvoClips,
  newPieceId,
  parseKorvoClips,
  pieceFromKorvoClips,
} from '@tuvo/kiremo'
import { create } from 'zustand'
import { isDatabaseAvailable } from '../db'
import { MAX_TITLE_LENGTH, storePiece } from '../library'
import { useEditorStore } from '../store/editor'

/** Music from Korvo that waits for the child to say yes. */
export interface PendingClips extends Pick<ClipsImport, 'suggestion' | 'stats' | 'losses'> {
  payload: KorvoClips
}

interface PendingImport {
  pending: PendingClips | null
  setPending(pending: PendingClips | null): void
}

export const usePendingImport = create<PendingImport>()((set) => ({
  pending: null,
  setPending: (pending) => set({ pending }),
}))

export function stageKorvoClips(text: string): { ok: true } | { ok: false; error: string } {
  const parsed = parseKorvoClips(text)
  if (!parsed.ok) return { ok: false, error: parsed.error.message }
  const { suggestion, stats, losses } = pieceFromKorvoClips(parsed.value)
  usePendingImport.getState().setPending({ payload: parsed.value, suggestion, stats, losses })
  return { ok: true }
}

/** Keeps the waiting music as a piece and opens it. Answers false when it still waits. */
export async function savePendingImport(title: string): Promise<boolean> {
  const { pending, setPending } = usePendingImport.getState()
  if (!pending || !isDatabaseAvailable()) return false
  const { scaleId, tonic } = pending.suggestion
  const { piece } = pieceFromKorvoClips(pending.payload, {
    id: newPieceId(),
    title: cutText(title, MAX_TITLE_LENGTH),
    scaleId,
    tonic,
  })
  if (!(await storePiece(piece, 'Parça kaydedilemedi:'))) return false
  // Newer music that has come in meanwhile goes on waiting.
  if (usePendingImport.getState().pending === pending) setPending(null)
  useEditorStore.getState().loadPiece(piece)
  return true
}
