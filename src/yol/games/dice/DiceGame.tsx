import { type DiceFace, foldUpperHome } from '@tuvo/lessons'
import { joinClasses } from '@tuvo/ui'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { IkonOynat } from '../../../components/ikon'
import { REDUCED_MOTION, useMediaQuery } from '../../../platform'
import {
  Controls,
  GameArea,
  GameButton,
  type GameProps,
  GameStone,
  MiniPad,
  notesToEvents,
  Prompt,
  rowsOfDegrees,
  SlotPlace,
  useGamePlayer,
  useMark,
} from '../../kit'
import { BlankDie, DieCard } from './DieCard'
import {
  type DiceSlot,
  dieFaceKey,
  exampleThrow,
  judgeDieFace,
  placeToMend,
  rollDice,
  slotCountOf,
} from './rules'
import './dice.css'

const ROLL_MS = 700
const SQUARE_SEC = 0.42
/** More pads than this stand in two rows on a phone, and the dice get smaller. */
const MANY_PADS = 5

const emptyTune = (count: number): DiceSlot[] => Array.from({ length: count }, () => ({ len: 1 }))

const isFull = (slots: readonly DiceSlot[]) =>
  slots.length > 0 && slots.every(({ degree }) => degree !== undefined)

/** The dice tell the rules, and the child writes a tune that keeps them all. */
export default function DiceGame({ env, config }: GameProps<'dice'>) {
  const { t } = useTranslation()
  const { degrees, dice } = config
  const isStill = useMediaQuery(REDUCED_MOTION)
  const [example] = useState(() => (env.isDone ? exampleThrow(config) : { roll: [], slots: [] }))
  const [roll, setRoll] = useState<readonly DiceFace[]>(example.roll)
  const [slots, setSlots] = useState<readonly DiceSlot[]>(example.slots)
  const [selected, setSelected] = useState(0)
  const [isRolling = false, setIsRolling] = useMark<boolean>(ROLL_MS)
  const player = useGamePlayer(env)

  const brokenIn = (slots: readonly DiceSlot[]) =>
    roll.find((face) => judgeDieFace(face, slots) !== 'ok')
  const isReady = roll.length === 0
  const isSolved = isFull(slots) && !brokenIn(slots)
  const isLocked = isRolling || isSolved || env.isDone
  const isShown = !isReady && !isRolling
  const hasRhythm = roll.some(({ type }) => type === 'rhythm')

  const throwDice = () => {
    const next = rollDice(dice, degrees, { previous: roll, slots: config.slots })
    if (player.isPlaying) player.stop()
    setRoll(next)
    setSlots(emptyTune(slotCountOf(next, config.slots)))
    setSelected(0)
    if (!isStill) setIsRolling(true)
  }
  const play = (slots: readonly DiceSlot[], onEnd?: () => void) => {
    const notes = slots.map(({ degree = 0, len }) => ({ d: degree, len }))
    player.play(notesToEvents(notes, SQUARE_SEC), onEnd)
  }
  const change = (slot: Partial<DiceSlot>) => {
    const next = slots.map((held, at) => (at === selected ? { ...held, ...slot } : held))
    setSlots(next)
    if (!isFull(next)) return next
    const broken = brokenIn(next)
    if (!broken) {
      play(next, env.onOk)
      return next
    }
    setSelected(placeToMend(broken, roll, next.length, selected))
    const n = 'degree' in broken ? foldUpperHome(broken.degree) : undefined
    env.onNo(t(`ek.game2a.dice.no.${broken.type}`, { n }))
    return next
  }
  const write = (degree: number) => {
    if (!player.isPlaying) player.touch(degree, { dur: SQUARE_SEC })
    const next = change({ degree })
    const isOpen = ({ degree }: DiceSlot) => degree === undefined
    const after = next.findIndex((slot, at) => at > selected && isOpen(slot))
    const free = after < 0 ? next.findIndex(isOpen) : after
    if (free >= 0) setSelected(free)
  }
  const phase = () => {
    if (env.isDone) return 'done'
    if (isRolling) return 'rolling'
    if (isReady) return 'ready'
    return isSolved ? 'playing' : 'compose'
  }
  const isLong = slots[selected]?.len === 2

  return (
    <GameArea
      kind="dice"
      squares={hasRhythm ? slots.length * 1.5 : slots.length}
      unit={1}
      isTall={isShown}
      facts={{
        phase: phase(),
        faces: isShown ? roll.map(dieFaceKey).join('|') : '',
        slots: slots.map(({ degree }) => degree ?? '_').join(),
        lens: slots.map(({ len }) => len).join(),
      }}
    >
      <Prompt>{!isShown && t('ek.game2a.dice.prompt')}</Prompt>
      <div
        className={joinClasses(
          'dice-faces',
          !isShown && 'is-waiting',
          isShown && degrees.length > MANY_PADS && 'has-many',
        )}
        data-testid="yol-dice-faces"
      >
        {isShown
          ? roll.map((face, die) => (
              <DieCard key={die} face={face} status={judgeDieFace(face, slots)} />
            ))
          : dice.map((_, die) => <BlankDie key={die} isRolling={isRolling} />)}
      </div>
      {isShown && (
        <>
          <div
            className="game-row g-rail dice-strip"
            role="group"
            aria-label={t('ek.game2a.dice.strip')}
            data-testid="yol-dice-strip"
          >
            {slots.map(({ degree, len }, place) => {
              const isNext = place === selected && !isLocked
              return (
                <SlotPlace
                  key={place}
                  len={len}
                  label={t('ek.game2a.dice.slotAria', { n: place + 1 })}
                  state={isNext ? 'next' : 'idle'}
                  disabled={isLocked}
                  testId={`yol-dice-slot-${place}`}
                  onClick={() => setSelected(place)}
                >
                  {degree === undefined ? undefined : (
                    <GameStone
                      degree={degree}
                      len={len}
                      state={player.isLit(place) ? 'lit' : isNext ? 'sel' : 'idle'}
                    />
                  )}
                </SlotPlace>
              )
            })}
          </div>
          <MiniPad
            rows={rowsOfDegrees(env.rows, degrees)}
            name={t('ek.game2a.dice.palette')}
            labelOf={(degree) => t('ek.game2a.dice.stoneAria', { n: foldUpperHome(degree) })}
            testIdOf={(degree) => `yol-dice-stone-${degree}`}
            disabled={isLocked}
            onTap={write}
          />
        </>
      )}
      <Controls isOneLine>
        <GameButton
          isPrimary={isReady}
          glows={isReady || env.help >= 1}
          disabled={isLocked}
          testId="yol-dice-roll"
          onClick={throwDice}
        >
          {t(isShown ? 'ek.game2a.dice.reroll' : 'ek.game2a.dice.roll')}
        </GameButton>
        {isShown && hasRhythm && !isLocked && (
          <GameButton testId="yol-dice-len" onClick={() => void change({ len: isLong ? 1 : 2 })}>
            {t(isLong ? 'ek.game2a.dice.long' : 'ek.game2a.dice.short')}
          </GameButton>
        )}
        {isShown && (
          <GameButton
            icon={<IkonOynat />}
            disabled={isLocked || slots.every(({ degree }) => degree === undefined)}
            testId="yol-dice-play"
            onClick={() => play(slots)}
          >
            {t('ek.game2a.dice.play')}
          </GameButton>
        )}
      </Controls>
    </GameArea>
  )
}
