import { tuneArrows } from '@tuvo/lessons'
import { Sign } from '@tuvo/ui/drawing/games'
import { type CSSProperties, useState } from 'react'
import { useTranslation } from 'react-i18next'
import {
  ChoiceCard,
  clearSlot,
  emptySlots,
  GameArea,
  type GameEnv,
  GameStone,
  isFull,
  Prompt,
  placeInSlot,
  SlotPlace,
  type Slots,
  tuneEvents,
  tuneStepSec,
  useGamePlayer,
  useMark,
} from '../../kit'
import { ArrowCard, HearTune, useHearTune } from './ArrowCard'
import { type BuildLevel, buildDeck, cardsShowing, firstDifferentArrow } from './rules'

const WRONG_MS = 1600

/** The child hears a tune and lays its arrows in order. */
export function ArrowsBuild({ env, level }: { env: GameEnv; level: BuildLevel }) {
  const { t } = useTranslation()
  const { tune, degrees } = level
  const arrows = tuneArrows(tune, degrees)
  const [deck] = useState(() => buildDeck(level))
  const [slots, setSlots] = useState<Slots<number>>(() =>
    env.isDone ? cardsShowing(arrows, deck) : emptySlots(deck.length),
  )
  /** Puts the judged cards back into the tray, except those that the child has moved since. */
  const sweep = (judged: Slots<number>) =>
    setSlots((now) => now.map((card, place) => (card === judged[place] ? undefined : card)))
  const [wrong, setWrong] = useMark<Slots<number>>(WRONG_MS, sweep)
  const player = useGamePlayer(env)
  const model = useHearTune(env, player, tune)
  const placed = slots.map((card) => (card === undefined ? undefined : deck[card]))
  const differs = firstDifferentArrow(placed, arrows)
  const isLocked = differs < 0 || env.isDone

  const lay = (card: number) => {
    const free = slots.indexOf(undefined)
    if (free < 0) return
    const next = placeInSlot(slots, free, card)
    setSlots(next)
    if (!isFull(next)) return
    const differs = firstDifferentArrow(
      next.map((card) => deck[card]),
      arrows,
    )
    if (differs < 0) return player.play(tuneEvents(tune, tuneStepSec(env.stepSec)), env.onOk)
    setWrong(next)
    env.onNo(t('e4a.arrows.build.no', { n: differs + 1 }))
  }
  const stateOf = (place: number) => {
    if (player.isLit(place + 1)) return 'next'
    return wrong && place === differs ? 'retry' : 'idle'
  }
  return (
    <GameArea
      kind="arrows"
      squares={2 * tune.length}
      facts={{
        mode: 'build',
        heard: model.isHeard,
        deck: deck.join(),
        placed: placed.map((arrow) => arrow ?? '_').join(),
      }}
    >
      <Prompt
        task={t('e4a.arrows.build.goal')}
        said={t('e4a.arrows.build.said')}
        testId="yol-arrows-goal"
      >
        {model.isHeard ? undefined : t('e4a.arrows.hearFirst')}
      </Prompt>
      <div className="game-row g-rail arrow-row" role="group" aria-label={t('e4a.arrows.slots')}>
        <GameStone degree={tune[0]} len={2} state={player.isLit(0) ? 'lit' : 'idle'} />
        {placed.map((arrow, place) => (
          <SlotPlace
            key={place}
            label={
              arrow
                ? t('e4a.arrows.cardPlaced', { arrow: t(`e4a.arrows.name.${arrow}`) })
                : t('ek.game.jigsawPlace', { n: place + 1 })
            }
            state={stateOf(place)}
            disabled={isLocked || !arrow}
            testId={`yol-arrows-slot-${place}`}
            onClick={() => setSlots(clearSlot(slots, place))}
          >
            {arrow && <ArrowCard arrow={arrow} />}
          </SlotPlace>
        ))}
      </div>
      <div
        className="choice-cards arrow-deck"
        role="group"
        aria-label={t('e4a.arrows.tray')}
        style={{ '--columns': deck.length } as CSSProperties}
      >
        {deck.map((arrow, card) => (
          <ChoiceCard
            key={card}
            state={!model.isHeard || slots.includes(card) ? 'locked' : 'idle'}
            disabled={isLocked}
            label={t('e4a.arrows.card', { arrow: t(`e4a.arrows.name.${arrow}`) })}
            testId={`yol-arrows-card-${card}`}
            onClick={() => lay(card)}
          >
            <Sign name="arrow" value={arrow} />
          </ChoiceCard>
        ))}
      </div>
      <HearTune model={model} />
    </GameArea>
  )
}
