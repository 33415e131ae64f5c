import {
  freshSeed,
  type HomeAnswer,
  type HomeTune,
  homeGameMelody,
  homeGameSchedule,
  isHomeAnswerCorrect,
  seededRandom,
} from '@tuvo/kiremo'
import { type LevelId, resolveScale } from '@tuvo/theory'
import { useRef, useState } from 'react'
import { useGameAudio } from '../../../audio'

export interface HomeGameChoice {
  level: LevelId
  scaleId: string
}

interface Round {
  tune: HomeTune
  /** What the child said; nothing yet. */
  answer?: HomeAnswer
}

const NO_NOTE = -1

/** The home game: tunes to hear, the answers to them, and the score of this visit. */
export function useHomeReturn(seed?: number) {
  const audio = useGameAudio()
  const [firstSeed] = useState(() => seed ?? freshSeed())
  const tunesMade = useRef(0)
  const [choice, setChoice] = useState<HomeGameChoice>({ level: 'kutu', scaleId: 'major' })
  const [round, setRound] = useState<Round | null>(null)
  // Both numbers change together: the learning path reads them from the page.
  const [score, setScore] = useState({ correct: 0, total: 0 })
  const [soundingNote, setSoundingNote] = useState(NO_NOTE)
  const [mustListenFirst, setMustListenFirst] = useState(false)

  const makeTune = () => {
    const random = seededRandom(firstSeed + tunesMade.current)
    tunesMade.current += 1
    return homeGameMelody(choice.level, choice.scaleId, undefined, random)
  }

  const play = (tune: HomeTune) => {
    setMustListenFirst(false)
    audio.playPitches(homeGameSchedule(tune), resolveScale(choice.scaleId).system, {
      onStep: setSoundingNote,
      onEnd: () => setSoundingNote(NO_NOTE),
    })
  }

  const playNewTune = () => {
    const tune = makeTune()
    setRound({ tune })
    play(tune)
  }

  return {
    ...choice,
    tune: round?.tune,
    answer: round?.answer,
    isCorrect: round?.answer && isHomeAnswerCorrect(round.tune, round.answer),
    score,
    soundingNote,
    mustListenFirst,

    playNewTune,
    playTune: () => (round ? play(round.tune) : playNewTune()),

    /** Answers whether it was right; nothing while there is no tune to answer. */
    giveAnswer(answer: HomeAnswer): boolean | undefined {
      if (!round) {
        setMustListenFirst(true)
        return undefined
      }
      const isCorrect = isHomeAnswerCorrect(round.tune, answer)
      setRound({ ...round, answer })
      setScore(({ correct, total }) => ({
        correct: correct + Number(isCorrect),
        total: total + 1,
      }))
      return isCorrect
    },

    /** Begins afresh at another level or scale; the score stays. */
    start(next: Partial<HomeGameChoice>) {
      audio.stop()
      setChoice({ ...choice, ...next })
      setSoundingNote(NO_NOTE)
      setRound(null)
      setMustListenFirst(false)
    },
  }
}

export type HomeReturnGame = ReturnType<typeof useHomeReturn>
