import { type GameNote, toDegreeNote } from '@tuvo/lessons'
import { joinClasses, stoneClass } from '@tuvo/ui'
import type { CSSProperties } from 'react'
import { IkonOnay } from '../../components/ikon'
import { DegreeNumber } from './GameStone'
import './strips.css'

type StripState = 'idle' | 'lit' | 'next' | 'done'

const looks: Record<StripState, string | undefined> = {
  idle: undefined,
  lit: 'is-lit',
  next: 'is-selected',
  done: 'is-correct',
}

const LONGEST_ROW = 8

interface StripStoneProps {
  degree: number
  state: StripState
  /** In grid steps. */
  len?: number
}

export function StripStone({ degree, state, len }: StripStoneProps) {
  return (
    <i
      className={joinClasses(
        stoneClass(degree),
        'strip-stone',
        degree === 8 && 'has-ust',
        looks[state],
      )}
      style={len === undefined ? undefined : ({ '--len': len } as CSSProperties)}
      data-degree={degree}
      data-state={state}
    >
      {state === 'done' ? <IkonOnay /> : <DegreeNumber degree={degree} />}
    </i>
  )
}

/** A melody as stones, the one that sounds lit. */
export function StoneStrip({ stones, litIndex }: { stones: GameNote[]; litIndex: number }) {
  return (
    <div
      className={joinClasses(
        'g-rail g-quiet strip strip--tune',
        stones.length <= LONGEST_ROW && 'is-row',
      )}
      style={{ '--notes': stones.length } as CSSProperties}
      aria-hidden="true"
      data-testid="yol-strip"
    >
      {stones
        .map(toDegreeNote)
        .map(({ d, len }, index) =>
          d === 0 ? (
            <i key={index} className="strip-rest" style={{ '--len': len } as CSSProperties} />
          ) : (
            <StripStone
              key={index}
              degree={d}
              len={len}
              state={index === litIndex ? 'lit' : 'idle'}
            />
          ),
        )}
    </div>
  )
}

/** The stones to play, and how far the child has come. */
export function TargetStrip({ target, position }: { target: number[]; position: number }) {
  const isCompact = target.length > LONGEST_ROW
  return (
    <div
      className={joinClasses('g-rail g-quiet strip', isCompact && 'is-compact')}
      style={{ '--stones': target.length } as CSSProperties}
      data-testid="yol-target"
    >
      {target.map((degree, index) => (
        <StripStone
          key={index}
          degree={degree}
          state={index < position ? 'done' : index === position ? 'next' : 'idle'}
        />
      ))}
    </div>
  )
}
