import {
  answerPhrase,
  cutText,
  duetFrame,
  duetPhrase,
  duetPiece,
  isPlayablePhrase,
  newPieceId,
  type Piece,
  type PieceSummary,
  phrasePiece,
} from '@tuvo/kiremo'
import { useEffect, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { unlockOnFirstGesture, useGameAudio } from '../../../audio'
import {
  getLibraryPiece,
  listLibraryPieces,
  MAX_TITLE_LENGTH,
  openPieceInEditor,
  savePieceAs,
} from '../../../library'
import { goOnceDone } from '../../../platform'

/** The child's phrase A, or Zunu's answer B. */
export type DuetPart = 'A' | 'B'

function phrasesOf(piece: Piece, retries: number) {
  const frame = duetFrame(piece)
  const question = duetPhrase(piece)
  const answer = frame ? answerPhrase(question, frame, retries).notes : []
  const isPlayable = frame !== null && isPlayablePhrase(answer, frame)
  return { A: question, B: answer, isPlayable }
}

/** Zunu answers a saved piece; both together become a new one. */
export function useDuet() {
  const { t } = useTranslation()
  const audio = useGameAudio()
  const [pieces, setPieces] = useState<PieceSummary[]>()
  const [piece, setPiece] = useState<Piece | null>(null)
  const [retries, setRetries] = useState(0)
  const [sounding, setSounding] = useState<DuetPart>()
  const [message, setMessage] = useState('')
  const [mergedId, setMergedId] = useState<string>()
  const lastPick = useRef('')

  useEffect(() => {
    listLibraryPieces().then(setPieces)
    return unlockOnFirstGesture()
  }, [])

  const phrases = piece && phrasesOf(piece, retries)

  return {
    pieces,
    piece,
    phrases,
    sounding,
    message,
    mergedId,

    async pick(id: string) {
      lastPick.current = id
      const picked = await getLibraryPiece(id)
      // The child may have chosen another piece while this one was loading.
      if (lastPick.current !== id) return
      audio.stop()
      setSounding(undefined)
      setPiece(picked)
      setRetries(0)
      setMessage('')
      setMergedId(undefined)
    },

    play(part: DuetPart) {
      if (!piece || !phrases) return
      setSounding(part)
      audio.playPieceOnce(phrasePiece(piece, phrases[part]), () => setSounding(undefined))
    },

    askAgain: () => setRetries(retries + 1),

    async merge() {
      if (!piece || !phrases?.isPlayable) return
      const addedLength = t('games.duet.mergedTitle', { title: '' }).length
      const joined = t('games.duet.mergedTitle', {
        title: cutText(piece.title, MAX_TITLE_LENGTH - addedLength),
      })
      const id = newPieceId()
      const { status, title } = await savePieceAs(duetPiece(piece, phrases.B, joined), id, joined)
      if (status === 'saved') setMergedId(id)
      setMessage(t(status === 'saved' ? 'games.duet.saved' : 'games.duet.saveFailed', { title }))
    },

    async openMerged() {
      if (mergedId) await goOnceDone('#editor', () => openPieceInEditor(mergedId))
    },
  }
}

export type Duet = ReturnType<typeof useDuet>
