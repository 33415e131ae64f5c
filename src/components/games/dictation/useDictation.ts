import {
  type DictationQuestion,
  type DictationScore,
  type DictationSettings,
  emptyPieceFromSettings,
  freshSeed,
  generateDictationNotes,
  mergeDictationConfig,
  notesForRung,
  type Piece,
  parseShareCode,
  playableSetItems,
  questionFromNotes,
  rungScoresLength,
  scoreDictation,
  seededRandom,
  targetPieceForQuestion,
} from '@tuvo/kiremo'
import { useEffect, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { unlockOnFirstGesture, useGameAudio } from '../../../audio'
import { useEditorStore } from '../../../store/editor'
import { usePrefs } from '../../../store/prefs'
import { useBorrowedEditor } from '../../editor'
import { useTeacherSet } from '../sets/useTeacherSet'
import { useEarLadder } from './useEarLadder'

/** A question that is open; what the child writes is in the editor store. */
export interface OpenQuestion {
  question: DictationQuestion
  /** Its place in the set; 0 for a question of its own. */
  index: number
  score?: DictationScore
}

export interface SetProgress {
  items: DictationQuestion[]
  /** The percent of each question, null while it has none. */
  results: (number | null)[]
}

export type OpenSetResult =
  { ok: true; count: number } | { ok: false; reason: 'unreadable' | 'noValid' }

/** The piece on the grid, and what it is there for: a question, or a teacher's writing. */
interface Sheet {
  piece: Piece
  open: OpenQuestion | null
}

type Ending = 'finished' | 'setFinished'

const firstConfig: DictationSettings = {
  level: 'satir',
  scaleId: 'major',
  cycleId: 'c16',
  enrich: false,
}

function writtenMelody() {
  const { piece } = useEditorStore.getState()
  return (piece.sections[piece.current]?.melody ?? []).map(({ p, step, len }) => ({ p, step, len }))
}

interface DictationOptions {
  /** The same seed gives the same questions. */
  seed?: number
  /** A lesson asks only where the notes begin, however practised the child is. */
  isLesson?: boolean
}

/** Dictations: questions to hear and to write, one by one or as a set, and writing new ones. */
export function useDictation({ seed, isLesson = false }: DictationOptions) {
  const { t } = useTranslation()
  const audio = useGameAudio()
  const ladder = useEarLadder()
  const teacher = useTeacherSet()
  const region = usePrefs((state) => state.effective.region)
  const isReady = useEditorStore((state) => state.isDraftLoaded)
  const [firstSeed] = useState(() => seed ?? freshSeed())
  const questionsMade = useRef(0)
  const [config, setConfig] = useState(firstConfig)
  const [sheet, setSheet] = useState<Sheet | null>(null)
  const [progress, setProgress] = useState<SetProgress | null>(null)
  const [ending, setEnding] = useState<Ending | null>(null)
  const [isSounding, setIsSounding] = useState(false)
  const isSheetOpen = useBorrowedEditor(sheet?.piece ?? null)
  const open = sheet?.open ?? null

  useEffect(() => unlockOnFirstGesture(), [])

  const play = (question: DictationQuestion) => {
    setIsSounding(true)
    audio.playPieceOnce(targetPieceForQuestion(question), () => setIsSounding(false))
  }

  const lay = (made: DictationSettings, question: OpenQuestion | null) => {
    setSheet({ piece: emptyPieceFromSettings(made, t('games.dictation.title')), open: question })
    setEnding(null)
  }

  const ask = (question: DictationQuestion, index = 0) => {
    lay(question, { question, index })
    play(question)
  }

  const putAway = (how: Ending | null) => {
    audio.stop()
    setIsSounding(false)
    setSheet(null)
    setEnding(how)
  }

  return {
    /** What the open question is like, or the next one will be. */
    config: open && progress ? { ...open.question, enrich: false } : config,
    isReady,
    /** Whether the grid shows the dictation's piece, and not the child's own. */
    isSheetOpen,
    isAuthoring: sheet !== null && !open,
    open,
    progress,
    ending,
    isSounding,
    rung: ladder.rung,
    resetLadder: ladder.reset,
    teacher,
    preview: audio.preview,

    startRandom() {
      const random = seededRandom(firstSeed + questionsMade.current)
      questionsMade.current += 1
      const notes = notesForRung(generateDictationNotes(config, random), ladder.rung)
      const scoreLength = !isLesson && rungScoresLength(ladder.rung)
      setProgress(null)
      ask({ ...questionFromNotes(config, notes), scoreLength })
    },

    listen() {
      if (open) play(open.question)
    },

    check() {
      if (!sheet || !open || open.score) return
      const { question, index } = open
      const score = scoreDictation(question.notes, writtenMelody(), question.scoreLength)
      setSheet({ ...sheet, open: { ...open, score } })
      if (!progress) return ladder.climb(score.percent)
      const results = progress.results.map((known, place) =>
        place === index ? score.percent : known,
      )
      setProgress({ ...progress, results })
    },

    next() {
      if (!open || !progress) return
      const following = progress.items[open.index + 1]
      if (following) ask(following, open.index + 1)
      else putAway('setFinished')
    },

    finish: () => putAway('finished'),

    openSet(code: string): OpenSetResult {
      const read = parseShareCode(code)
      if (!read.ok) return { ok: false, reason: 'unreadable' }
      const items = playableSetItems(read.value)
      if (!items[0]) return { ok: false, reason: 'noValid' }
      setProgress({ items, results: items.map(() => null) })
      ask(items[0])
      return { ok: true, count: items.length }
    },

    startAuthoring() {
      if (open) teacher.say('finishFirst')
      else lay(config, null)
    },

    stopAuthoring: () => putAway(null),

    addQuestion(scoreLength: boolean) {
      const { piece } = useEditorStore.getState()
      if (teacher.addFromPiece(piece, scoreLength)) lay(config, null)
    },

    previewQuestion: play,

    updateConfig(change: Partial<DictationSettings>) {
      const changed = mergeDictationConfig(config, change, region)
      setConfig(changed)
      if (sheet && !open) lay(changed, null)
    },
  }
}

export type Dictation = ReturnType<typeof useDictation>
