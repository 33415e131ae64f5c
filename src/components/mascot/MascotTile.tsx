import { colorOfDegree } from '@tuvo/theory'
import { MASCOT_DEGREES, type MascotPart } from './tiles'

const CELL = 10

/** What each pattern of the colour table draws in a cell; any other one stays empty. */
const strokes: Partial<Record<string, string>> = {
  'diagonal-single': 'M-1 11L11 -1',
  'horizontal-lines': 'M0 5H10',
  'vertical-lines': 'M5 0V10',
  'cross-hatch': 'M-1 11L11 -1M-1 -1L11 11',
  'wavy-line': 'M0 5Q2.5 1 5 5T10 5',
}

const patternId = (idPrefix: string, degree: number) => `${idPrefix}-p${degree}`

export function MascotPatterns({ idPrefix }: { idPrefix: string }) {
  return (
    <defs>
      {MASCOT_DEGREES.map((degree) => {
        const { pattern, textColor } = colorOfDegree(degree)
        return (
          <pattern
            key={degree}
            id={patternId(idPrefix, degree)}
            width={CELL}
            height={CELL}
            patternUnits="userSpaceOnUse"
          >
            {pattern === 'dots' ? (
              <circle cx={5} cy={5} r={1.8} fill={textColor} />
            ) : (
              <path
                d={strokes[pattern]}
                fill="none"
                stroke={textColor}
                strokeWidth={2}
                strokeLinecap="round"
              />
            )}
          </pattern>
        )
      })}
    </defs>
  )
}

function PatternOverlay({ part, idPrefix }: { part: MascotPart; idPrefix: string }) {
  const { degree, x, y, w, h, rx } = part
  const { pattern, textColor } = colorOfDegree(degree)
  if (pattern !== 'solid-double-border')
    return (
      <rect
        x={x}
        y={y}
        width={w}
        height={h}
        rx={rx}
        fill={`url(#${patternId(idPrefix, degree)})`}
      />
    )
  return (
    <rect
      x={x + 6}
      y={y + 6}
      width={w - 12}
      height={h - 12}
      rx={Math.max(rx - 6, 2)}
      fill="none"
      stroke={textColor}
      strokeWidth={3}
    />
  )
}

interface MascotTileProps {
  part: MascotPart
  idPrefix: string
  showNumber: boolean
  showPattern: boolean
}

export function MascotTile({ part, idPrefix, showNumber, showPattern }: MascotTileProps) {
  const { degree, x, y, w, h, rx, rotate, label } = part
  const { hex, textColor } = colorOfDegree(degree)
  return (
    <g transform={`rotate(${rotate} ${x + w / 2} ${y + h / 2})`}>
      <rect className="mascot-tile" x={x} y={y} width={w} height={h} rx={rx} fill={hex} />
      <rect
        x={x + 5}
        y={y + 4}
        width={Math.max(8, w - 10)}
        height={Math.max(4, Math.round(h * 0.16))}
        rx={Math.max(2, Math.round(rx * 0.45))}
        fill={textColor}
        opacity={0.22}
        pointerEvents="none"
      />
      {showPattern && <PatternOverlay part={part} idPrefix={idPrefix} />}
      {showNumber && label && (
        <text
          className="mascot-number"
          x={label.x}
          y={label.y}
          fontSize={label.size}
          fill={textColor}
          textAnchor="middle"
        >
          {degree}
        </text>
      )}
    </g>
  )
}
