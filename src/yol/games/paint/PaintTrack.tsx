import { joinClasses, soundStoneClass, stoneClass } from '@tuvo/ui'
import type { ComponentPropsWithRef, CSSProperties } from 'react'
import type { PaintSound } from './rules'

interface PaintTrackProps extends Omit<ComponentPropsWithRef<'div'>, 'children'> {
  steps: number
  sounds: readonly PaintSound[]
  /** The colour of the sounds; a drum has none. */
  degree?: number
  /** What the finger paints now. */
  live?: PaintSound
  isLit: (index: number) => boolean
  testIdOf?: (piece: 'cell' | 'bar', index: number) => string
}

/** A strip of squares, and the sounds that lie on it. */
export function PaintTrack(props: PaintTrackProps) {
  const { steps, sounds, degree, live, isLit, testIdOf, className, ...area } = props
  const paint = degree === undefined ? soundStoneClass() : stoneClass(degree, { plaka: false })
  const placeOf = ({ start, len }: PaintSound) => ({
    left: `${((start / steps) * 100).toFixed(3)}%`,
    width: `${((len / steps) * 100).toFixed(3)}%`,
  })
  const isPainted = (square: number) =>
    sounds.some(({ start, len }) => start <= square && square < start + len)
  return (
    <div className={joinClasses('paint-track', className)} {...area}>
      {Array.from({ length: steps }, (_, square) => (
        <span
          key={square}
          className="paint-cell"
          style={{ '--at': square } as CSSProperties}
          data-testid={testIdOf?.('cell', square)}
        >
          {testIdOf && (sounds.length > 0 && !isPainted(square) ? '-' : square + 1)}
        </span>
      ))}
      {sounds.map((sound, index) => (
        <span
          key={sound.start}
          className={joinClasses('paint-bar', isLit(index) && 'is-lit')}
          style={placeOf(sound)}
          data-len={sound.len}
          data-testid={testIdOf?.('bar', index)}
        >
          <i className={paint} />
        </span>
      ))}
      {live && (
        <span className="paint-bar is-live" style={placeOf(live)}>
          <i className={paint} />
        </span>
      )}
    </div>
  )
}
