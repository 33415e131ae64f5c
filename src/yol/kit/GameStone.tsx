import { joinClasses, type StoneState, soundStoneClass, stoneClass } from '@tuvo/ui'
import type { CSSProperties } from 'react'
import { IkonOnay, IkonSesAcik, IkonTekrar } from '../../components/ikon'
import { OctaveUpMark } from '../../components/stone/OctaveUpMark'
import { ToyButton } from './ToyButton'
import './game-stone.css'

export type GameStoneState = 'idle' | 'lit' | 'ok' | 'sel' | 'no'

interface GameStoneProps {
  /** A pad value; 0 is a rest. */
  degree: number
  /** In grid squares. */
  len?: number
  state?: GameStoneState
  /** Tells only that it sounds, not what. */
  isHidden?: boolean
  /** What a hidden stone is called; without it a loudspeaker stands there. */
  letter?: string
  label?: string
  /** Tells screen readers whether a stone that can be taken and given back is taken. */
  isPressed?: boolean
  /** Its number is what the child learns here: it stays beside the check. */
  isLearned?: boolean
  /** Makes the stone a button. */
  onClick?: () => void
  /** Locked for now; the keyboard keeps its place. */
  disabled?: boolean
  testId?: string
}

const looks: Record<GameStoneState, StoneState | undefined> = {
  idle: undefined,
  lit: 'lit',
  ok: 'correct',
  sel: 'selected',
  no: 'retry',
}

/** What stands on a stone: the upper home is a 1 again, with a mark. */
export function DegreeNumber({ degree }: { degree: number }) {
  if (degree === 0) return null
  return degree === 8 ? (
    <>
      1<OctaveUpMark />
    </>
  ) : (
    degree
  )
}

/** A stone of a game, as wide as its note is long. */
export function GameStone({
  degree,
  len = 1,
  state = 'idle',
  isHidden = false,
  letter,
  label,
  isPressed,
  isLearned = false,
  onClick,
  disabled = false,
  testId,
}: GameStoneProps) {
  const look = looks[state]
  const isFaded = disabled && (state === 'idle' || state === 'sel')
  const shared = {
    className: joinClasses(
      isHidden ? soundStoneClass() : stoneClass(degree),
      'game-stone',
      degree === 0 && 'is-rest',
      degree === 8 && !isHidden && 'has-ust',
      look && `is-${look}`,
      isFaded && 'is-faded',
    ),
    style: { '--len': len } as CSSProperties,
    'data-degree': degree,
    'data-len': len,
    'data-state': state,
    'data-testid': testId,
  }
  const face = (
    <>
      {state === 'ok' && !isLearned ? (
        <IkonOnay />
      ) : isHidden ? (
        (letter ?? <IkonSesAcik />)
      ) : (
        <DegreeNumber degree={degree} />
      )}
      {(state === 'no' || (state === 'ok' && isLearned)) && (
        <span className="g-stone__mark">{state === 'no' ? <IkonTekrar /> : <IkonOnay />}</span>
      )}
    </>
  )
  if (!onClick)
    return (
      <span {...shared} {...(label && { role: 'img', 'aria-label': label })}>
        {face}
      </span>
    )
  return (
    <ToyButton
      {...shared}
      aria-label={label}
      aria-pressed={isPressed}
      disabled={disabled}
      onPress={onClick}
    >
      {face}
    </ToyButton>
  )
}
