import type { VisualStep } from '@tuvo/dsp'
import { playOrder } from '@tuvo/kiremo'
import { useLayoutEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { WorldOrFlat } from '../../dunya'
import {
  Controls,
  GameArea,
  GameButton,
  GamePicture,
  type GameProps,
  isChoiceComplete,
  Prompt,
  sectionStones,
  TuneCard,
  type TunePoolItem,
  toggleTuneChoice,
  tuneItemLabel,
  useGamePlayer,
  useTunePool,
} from '../../kit'
import { WonBefore } from '../../kit/GameArea'
import { FlatStage } from './FlatStage'
import { concertPool, lastsAt, tuneSounds } from './rules'
import { StageWorld } from './StageWorld'
import { useWhenSeen } from './useWhenSeen'
import './stage.css'

const CURTAIN_SEC = 0.7
const BEFORE_FIRST_SEC = 0.8
const BETWEEN_SEC = 0.7
/** More tunes to choose from leave no room for the stage. */
const FEW_TUNES = 4

function Concert({ env, config, week }: GameProps<'stage'>) {
  const { t } = useTranslation()
  const { count, beat, fromLesson, order } = config
  const pool = concertPool(
    useTunePool({ week, fromLesson, order, rows: env.rows, otherPieces: true }),
    count,
  )
  const [picked, setPicked] = useState<string[]>([])
  const [programme, setProgramme] = useState<TunePoolItem[]>()
  const [now, setNow] = useState(-1)
  const [isOpen, setIsOpen] = useState(true)
  const [isOver, setIsOver] = useState(false)
  const [step, setStep] = useState<VisualStep>()
  const player = useGamePlayer(env)
  const whenSeen = useWhenSeen()
  // Effects run again when a kept game is shown again: then another concert can begin.
  useLayoutEffect(() => {
    setProgramme(undefined)
    setNow(-1)
    setIsOpen(true)
    setIsOver(false)
  }, [])
  // The child's pieces may arrive late, and change what is offered.
  const chosen = picked.filter((id) => pool.some((item) => item.id === id))
  const phase = isOver ? 'done' : programme ? 'perform' : 'pick'
  const current = programme?.[now]
  const piece = current?.piece
  const stones = piece && sectionStones(piece, step?.section ?? playOrder(piece)[0], env.rows)

  const wait = (lengthSec: number, onEnd: () => void) => player.play([], { lengthSec, onEnd })
  const perform = (items: TunePoolItem[], index: number) =>
    whenSeen(() => {
      const item = items[index]!
      const next = () => {
        // If the page was hidden, plays the tune once more from its beginning.
        if (document.hidden) return perform(items, index)
        if (index + 1 < items.length) return wait(BETWEEN_SEC, () => perform(items, index + 1))
        setIsOpen(false)
        wait(CURTAIN_SEC, () => {
          setIsOver(true)
          env.onOk()
        })
      }
      setNow(index)
      setStep(undefined)
      if (item.piece)
        return player.playPiece(item.piece, { hasBeat: beat, onStep: setStep, onEnd: next })
      const { sounds, lengthSec } = tuneSounds(item.notes, env.stepSec, beat)
      player.play(sounds, { lengthSec, onEnd: next })
    })
  const goOnStage = () => {
    const items = chosen.flatMap((id) => pool.find((item) => item.id === id) ?? [])
    setProgramme(items)
    setIsOpen(false)
    wait(CURTAIN_SEC, () => {
      setIsOpen(true)
      wait(BEFORE_FIRST_SEC, () => perform(items, 0))
    })
  }
  const prompt = () => {
    if (isOver) return t('e2b.stage.bravo')
    if (!programme) return t('e2b.stage.pickN', { n: count, count })
    // The first is announced before the closed curtain.
    const place = Math.max(0, now)
    return t('e2b.stage.now', {
      n: place + 1,
      total: programme.length,
      title: tuneItemLabel(t, programme[place]),
    })
  }
  const concert = {
    label: t('e2b.stage.pool'),
    isOpen,
    isPlaying: phase === 'perform',
    isOver,
    notes: stones?.map(({ d }) => d) ?? current?.notes ?? [],
    isLit: (index: number) =>
      stones ? player.isPlaying && lastsAt(stones[index], step?.step) : player.isLit(index),
  }
  return (
    <GameArea kind="stage" facts={{ phase, now, programme: chosen.join(), count }}>
      <Prompt testId="yol-stage-status">{prompt()}</Prompt>
      {(programme || pool.length <= FEW_TUNES) && (
        <GamePicture>
          <div className="stage-scene" data-open={isOpen} data-testid="yol-stage-scene">
            <WorldOrFlat
              fits={({ w, h }) => w >= 360 && h >= 220}
              world={(box) => <StageWorld {...concert} box={box} />}
              flat={<FlatStage {...concert} />}
            />
          </div>
        </GamePicture>
      )}
      {!programme && (
        <>
          <div className="tune-cards" role="group" aria-label={t('e2b.stage.pool')}>
            {pool.map((item) => (
              <TuneCard
                key={item.id}
                item={item}
                source={t(
                  item.source === 'lesson' ? 'e4f.own.lesson' : `e2b.stage.src.${item.kind}`,
                )}
                place={chosen.indexOf(item.id) + 1}
                onPick={() => setPicked(toggleTuneChoice(chosen, item.id, count))}
                testId={`yol-stage-pick-${item.id}`}
              />
            ))}
          </div>
          <Controls>
            <GameButton
              isPrimary={!env.isDone}
              disabled={!isChoiceComplete(chosen, count)}
              testId="yol-stage-go"
              onClick={goOnStage}
            >
              {`${t('e2b.stage.go')} (${chosen.length}/${count})`}
            </GameButton>
          </Controls>
        </>
      )}
    </GameArea>
  )
}

/**
 * The concert: the child chooses tunes, and they are played on a stage. A child who comes back can
 * give another concert, so the game never shows itself as won before.
 */
export default function StageGame(props: GameProps<'stage'>) {
  return (
    <WonBefore value={false}>
      <Concert {...props} />
    </WonBefore>
  )
}
