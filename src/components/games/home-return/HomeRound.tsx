import type { HomeAnswer } from '@tuvo/kiremo'
import { Button, joinClasses } from '@tuvo/ui'
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { IkonKapat, IkonOnay, IkonOynat } from '../../ikon'
import { Answer, type AnswerState } from '../answers/Answer'
import { awayPicture, homePicture } from '../answers/homePictures'
import { TuneSlots } from './TuneSlots'
import type { HomeReturnGame } from './useHomeReturn'

const answers: { answer: HomeAnswer; picture: ReactNode }[] = [
  { answer: 'home', picture: homePicture },
  { answer: 'away', picture: awayPicture },
]

interface HomeRoundProps {
  game: HomeReturnGame
  onAnswer: (answer: HomeAnswer) => void
  /** The button to go on is elsewhere, so none here is the honey one. */
  isDone?: boolean
}

/** How an answer looks once one was given: the right one always shows. */
function stateOf(answer: HomeAnswer, { tune, answer: given }: HomeReturnGame) {
  if (!tune || !given) return undefined
  const state: AnswerState = (answer === 'home') === tune.isHome ? 'correct' : 'dimmed'
  return state === 'dimmed' && answer === given ? 'retry' : state
}

function Feedback({ game }: { game: HomeReturnGame }) {
  const { t } = useTranslation()
  const { tune, isCorrect, mustListenFirst } = game
  if (mustListenFirst) return t('games.homeReturn.listenFirst')
  if (!tune || isCorrect === undefined) return null
  const rightAnswer = t(`games.homeReturn.${tune.isHome ? 'home' : 'away'}`)
  const sentences = [
    t(`games.homeReturn.${isCorrect ? 'correct' : 'wrong'}`),
    t(`games.homeReturn.${tune.isHome ? 'endedHome' : 'endedAway'}`),
    ...(isCorrect ? [] : [t('games.homeReturn.rightAnswer', { answer: rightAnswer })]),
  ]
  return (
    <>
      {isCorrect ? <IkonOnay size="1.5em" /> : <IkonKapat size="1.5em" />}
      {sentences.join(' ')}
    </>
  )
}

/** One tune: hear it, say whether it came home, see its notes. */
export function HomeRound({ game, onAnswer, isDone = false }: HomeRoundProps) {
  const { t } = useTranslation()
  const { tune, isCorrect, mustListenFirst } = game
  const isAnswered = isCorrect !== undefined
  return (
    <div className={joinClasses('home-round', isAnswered && 'is-answered')}>
      <TuneSlots game={game} />
      <Button
        className={joinClasses('home-play', mustListenFirst && 'is-glow')}
        isPrimary={!isDone && !tune}
        size="large"
        data-testid="game-play"
        onClick={game.playTune}
      >
        <IkonOynat /> {t('games.homeReturn.play')}
      </Button>
      <div className="g-tray answers" role="group" aria-label={t('games.homeReturn.prompt')}>
        {answers.map(({ answer, picture }) => (
          <Answer
            key={answer}
            picture={picture}
            text={t(`games.homeReturn.${answer}`)}
            state={stateOf(answer, game)}
            disabled={isAnswered}
            testId={`game-${answer}`}
            onChoose={() => onAnswer(answer)}
          />
        ))}
      </div>
      <p
        className={joinClasses(
          'home-feedback',
          isAnswered && (isCorrect ? 'is-correct' : 'is-retry'),
        )}
        role="status"
        data-testid="game-feedback"
      >
        <Feedback game={game} />
      </p>
      {isAnswered && (
        <Button
          className="home-new"
          isPrimary={!isDone}
          data-testid="game-new"
          onClick={game.playNewTune}
        >
          {t('games.homeReturn.newRound')}
        </Button>
      )}
    </div>
  )
}
