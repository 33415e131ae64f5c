import { colorOfDegree } from '@tuvo/theory'
import { useId } from 'react'
import { MascotFace, type MascotMood, MascotSigns } from './MascotFace'
import { MascotPatterns, MascotTile } from './MascotTile'
import { MASCOT_PARTS, MASCOT_VIEW } from './tiles'
import './mascot.css'

const HEAD_TURN = 'rotate(-5 100 41)'

interface MascotProps {
  /** The width; the height follows. */
  size?: number
  mood?: MascotMood
  showNumbers?: boolean
  showPatterns?: boolean
  /** The name for screen readers, unless the mascot is decoration. */
  title?: string
  decorative?: boolean
}

const armOf = (key: string) => /^arm-(left|right)/.exec(key)?.[1]

/** Zunu without depth, for paper: his body holds the seven colours of the stones. */
export function Mascot({
  size = 160,
  mood = 'idle',
  showNumbers = false,
  showPatterns = false,
  title,
  decorative = false,
}: MascotProps) {
  const idPrefix = useId()
  const { width, height } = MASCOT_VIEW
  return (
    <svg
      className="mascot"
      viewBox={`0 0 ${width} ${height}`}
      width={size}
      height={Math.round((size * height) / width)}
      data-mood={mood}
      focusable="false"
      role={decorative ? undefined : 'img'}
      aria-hidden={decorative || undefined}
      aria-label={decorative ? undefined : title}
    >
      {showPatterns && <MascotPatterns idPrefix={idPrefix} />}
      <g className="mascot-body">
        {MASCOT_PARTS.map((part) => {
          const tile = (
            <MascotTile
              key={part.key}
              part={part}
              idPrefix={idPrefix}
              showNumber={showNumbers}
              showPattern={showPatterns}
            />
          )
          const arm = armOf(part.key)
          return arm ? (
            <g key={part.key} className={`mascot-arm mascot-arm--${arm}`}>
              {tile}
            </g>
          ) : (
            tile
          )
        })}
        <g transform={HEAD_TURN}>
          {showPatterns && (
            <rect x={76} y={30} width={48} height={30} rx={9} fill={colorOfDegree(6).hex} />
          )}
          <MascotFace mood={mood} />
        </g>
        <MascotSigns mood={mood} />
      </g>
    </svg>
  )
}
