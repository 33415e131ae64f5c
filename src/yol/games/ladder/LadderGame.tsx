import { joinClasses } from '@tuvo/ui'
import { type CSSProperties, useState } from 'react'
import { useTranslation } from 'react-i18next'
import {
  Controls,
  DragPiece,
  emptySlots,
  evenNotes,
  GameArea,
  type GameProps,
  GameStone,
  isFull,
  ListenButton,
  notesToEvents,
  Prompt,
  retryDelayMs,
  SlotPlace,
  type Slots,
  useGamePlayer,
  useLaidPieces,
  useMark,
  useModel,
} from '../../kit'
import { isLadderSolved, ladderTarget, ladderTrayOrder } from './rules'
import './ladder.css'

const NOTE_SEC = 0.5
const SHARE = 0.85

/** Grey stones that differ only in their sound: the child puts them in order on the steps. */
export default function LadderGame({ env, config }: GameProps<'ladder'>) {
  const { t } = useTranslation()
  const { order = 'up' } = config
  const isHeard = order === 'heard'
  const [{ stones, target, tray }] = useState(() => {
    const stones = [...config.degrees].sort((a, b) => a - b)
    const target = ladderTarget(stones, order)
    return { stones, target, tray: ladderTrayOrder(stones, target) }
  })
  const [slots, setSlots] = useState<Slots<number>>(() =>
    env.isDone ? target.map((degree) => stones.indexOf(degree)) : emptySlots(stones.length),
  )
  const [isWrong = false, setIsWrong] = useMark<boolean>(retryDelayMs())
  const player = useGamePlayer(env)
  const isSolved = isLadderSolved(slots, stones, target)

  const orderSounds = (tag: (place: number) => string) =>
    notesToEvents(evenNotes(target), NOTE_SEC, { share: SHARE, tag })
  // Only an order that has to be copied is played first. "From low to high" needs no model.
  const model = useModel(
    { ...env, autoPlayMs: isHeard ? env.autoPlayMs : undefined },
    player,
    () => orderSounds((place) => `tune${place}`),
    { playsAsHelp: isHeard && !isSolved, glowsAsHelp: isHeard && !isSolved },
  )
  const isLocked = player.isPlaying || isSolved || env.isDone

  const change = (next: Slots<number>) => {
    setSlots(next)
    if (!isFull(next)) return
    if (isLadderSolved(next, stones, target)) {
      setIsWrong(undefined)
      return player.play(
        orderSounds((place) => `step${place}`),
        env.onOk,
      )
    }
    setIsWrong(true)
    env.onNo(t(`ek.game2a.ladder.no.${order}`))
  }
  const { selected, lay, takeBack, drag } = useLaidPieces({
    slots,
    disabled: isLocked,
    onTouch: (stone) => player.touch(stones[stone], { dur: NOTE_SEC }),
    onChange: change,
  })

  const greyStone = (stone: number) => (
    <DragPiece
      key={stone}
      drag={drag}
      piece={stone}
      isSelected={stone === selected}
      disabled={isLocked}
      label={t('ek.game2a.ladder.stoneAria')}
      testId={`yol-ladder-${slots.includes(stone) ? `placed-${slots.indexOf(stone)}` : `stone-${stone}`}`}
    >
      <GameStone
        degree={stones[stone]}
        len={2}
        isHidden
        state={isWrong ? 'no' : stone === selected ? 'sel' : 'idle'}
      />
    </DragPiece>
  )
  const onStep = (place: number) => {
    const stone = slots[place]
    if (stone === undefined)
      return (
        <SlotPlace
          label={t('ek.game.jigsawPlace', { n: place + 1 })}
          state={selected === undefined ? 'idle' : 'next'}
          disabled={isLocked || selected === undefined}
          testId={`yol-ladder-slotbtn-${place}`}
          onClick={() => selected !== undefined && lay(selected, place)}
        />
      )
    if (!isSolved) return greyStone(stone)
    return (
      <GameStone
        degree={stones[stone]}
        len={2}
        state={player.isLit(`step${place}`) ? 'lit' : 'ok'}
        testId={`yol-ladder-placed-${place}`}
      />
    )
  }
  const phase = () => {
    if (env.isDone) return 'done'
    if (isSolved) return 'reveal'
    if (player.isPlaying) return 'hear'
    return model.isHeard ? 'compose' : 'idle'
  }
  const ends = order === 'down' ? (['high', 'low'] as const) : (['low', 'high'] as const)

  return (
    <GameArea
      kind="ladder"
      squares={2 * stones.length}
      facts={{
        phase: phase(),
        order,
        target: target.join(),
        stones: stones.join(),
        slots: slots.map((stone) => stone ?? '_').join(),
      }}
    >
      <Prompt testId="yol-ladder-prompt">{t(`ek.game2a.ladder.prompt.${order}`)}</Prompt>
      <div className="ladder" style={{ '--steps': stones.length } as CSSProperties}>
        <ol className={joinClasses('ladder-steps', `is-${order}`)} data-testid="yol-ladder-slots">
          {slots.map((_, place) => (
            <li
              key={place}
              data-slot={place}
              data-testid={`yol-ladder-slot-${place}`}
              style={{ '--place': place } as CSSProperties}
            >
              {onStep(place)}
            </li>
          ))}
        </ol>
        {!isHeard && (
          <p className="ladder-ends">
            {ends.map((end) => (
              <span key={end}>{t(`ek.game2a.ladder.${end}`)}</span>
            ))}
          </p>
        )}
      </div>
      {/* biome-ignore lint/a11y/useKeyWithClickEvents: by keyboard a laid stone is swapped instead */}
      <div
        className="game-row g-tray ladder-tray"
        role="group"
        aria-label={t('ek.game.jigsawTray')}
        data-tray
        data-testid="yol-ladder-tray"
        onClick={() => selected !== undefined && !isLocked && takeBack(selected)}
      >
        {tray.filter((stone) => !slots.includes(stone)).map(greyStone)}
      </div>
      <Controls>
        {isHeard && (
          <ListenButton model={model} disabled={isSolved} testId="yol-ladder-hear">
            {t('ek.game2a.ladder.hear')}
          </ListenButton>
        )}
      </Controls>
    </GameArea>
  )
}
