import { toGameNote } from '@tuvo/lessons'
import { Sign } from '@tuvo/ui/drawing/games'
import { type CSSProperties, useState } from 'react'
import { useTranslation } from 'react-i18next'
import {
  type CardState,
  ChoiceCard,
  GameArea,
  type GameProps,
  notesToEvents,
  Prompt,
  useGamePlayer,
  useMark,
} from '../../kit'
import { faceRoom, PairFace } from './PairFace'
import { dealPairCards, flipPairCard, ideaOf, type PairsFlipState, sideOf } from './rules'
import './pairs.css'

const SQUARE_SEC = 0.4
const MISS_MS = 1000

/** How many cards lie side by side on a wide screen, on a narrow one, and on a low one. */
function columnsFor(pairs: number) {
  const isFull = pairs === 6
  return {
    '--columns-wide': isFull ? 4 : pairs,
    '--columns-narrow': isFull ? 3 : 2,
    '--columns-low': pairs,
  }
}

/** Every idea lies on two cards, each time in another form: the child finds what belongs together. */
export default function PairsGame({ env, config: { forms, ideas } }: GameProps<'pairs'>) {
  const { t } = useTranslation()
  const tunes = ideas.map((idea) => idea.map(toGameNote))
  const [deal] = useState(() => dealPairCards(ideas.length))
  const [flip, setFlip] = useState<PairsFlipState>({
    open: [],
    found: env.isDone ? [...ideas.keys()] : [],
  })
  const closeCards = () => setFlip(({ found }) => ({ open: [], found }))
  const [isMissed = false, setIsMissed] = useMark<boolean>(MISS_MS, closeCards)
  const player = useGamePlayer(env)
  const { open, found } = flip
  const isWon = found.length === ideas.length
  const isBusy = player.isPlaying || isMissed

  const hear = (card: number, onEnd?: () => void) =>
    player.play(notesToEvents(tunes[ideaOf(card)], SQUARE_SEC, { tag: () => card }), onEnd)

  const tap = (card: number) => {
    if (isBusy || isWon || env.isDone) return
    const isSound = forms[sideOf(card)] === 'sound'
    const { state, event } = flipPairCard(flip, card)
    if (event === 'ignore') return isSound && hear(card)
    setFlip(state)
    const judge = () => {
      if (event === 'miss') {
        setIsMissed(true)
        env.onNo(t('ek.game2a.pairs.miss'))
      }
      if (event !== 'match') return
      if (state.found.length === ideas.length) env.onOk()
      else env.ctl.feedback('good')
    }
    if (isSound) hear(card, judge)
    else judge()
  }
  const stateOf = (card: number): CardState => {
    if (player.isLit(card)) return 'lit'
    if (found.includes(ideaOf(card))) return 'correct'
    if (!open.includes(card)) return 'back'
    return isMissed ? 'retry' : 'lit'
  }
  return (
    <GameArea
      kind="pairs"
      facts={{ found: found.length, total: ideas.length, busy: isBusy, deal: deal.join() }}
    >
      <Prompt testId="yol-pairs-prompt">
        {t('ek.game2a.pairs.prompt', { found: found.length, total: ideas.length })}
      </Prompt>
      <div
        className="pair-cards"
        role="group"
        aria-label={t('ek.game2a.pairs.grid')}
        style={{ ...columnsFor(ideas.length), '--cards': deal.length } as CSSProperties}
      >
        {deal.map((card, place) => {
          const state = stateOf(card)
          const form = forms[sideOf(card)]
          const isDown = state === 'back'
          return (
            <ChoiceCard
              key={card}
              state={state}
              label={
                isDown
                  ? t('ek.game2a.pairs.card', { n: place + 1 })
                  : t(`ek.game2a.pairs.form.${form}`)
              }
              disabled={env.isDone}
              testId={`yol-pairs-card-${place}`}
              onClick={() => tap(card)}
            >
              {isDown ? (
                <Sign name="note" />
              ) : (
                <span className="pair-face" style={faceRoom(form, tunes) as CSSProperties}>
                  <PairFace form={form} notes={tunes[ideaOf(card)]} />
                </span>
              )}
            </ChoiceCard>
          )
        })}
      </div>
    </GameArea>
  )
}
