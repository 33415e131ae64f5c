import { BIRCH, Cut } from '@tuvo/ui/drawing/cut'
import { Stroke } from '@tuvo/ui/drawing/games'

const BOWS = [
  { x: 45, y: 101, turn: 12 },
  { x: 44, y: 118, turn: -14 },
]

export function KitePicture({ paint }: { paint: string }) {
  return (
    <svg className="g-sign" viewBox="0 0 84 132" aria-hidden="true">
      <Stroke d="M42 84C36 92 52 100 44 110S46 122 40 128" width={2.5} color="currentColor" />
      <Cut d="M42 6L72 38L42 84L12 38Z" paint="var(--g-wall)" />
      <path d="M42 8L70 38H42ZM42 38V81L14 38Z" fill={paint} />
      <Stroke d="M42 8V81M14 38H70" width={2.5} color={BIRCH} />
      {BOWS.map(({ x, y, turn }) => (
        <g key={y} transform={`translate(${x} ${y}) rotate(${turn})`}>
          <Cut
            d="M0 0L-8 -4.5V4.5ZM0 0L8 -4.5V4.5Z"
            paint={paint}
            height={1.5}
            rim={2}
            hasShadow={false}
          />
        </g>
      ))}
    </svg>
  )
}

export function AnchorPicture({ paint = BIRCH }: { paint?: string }) {
  return (
    <svg className="g-sign" viewBox="0 0 76 90" aria-hidden="true">
      <Cut
        d="M38 3A11.5 11.5 0 1 1 38 26A11.5 11.5 0 1 1 38 3ZM38 8A6.5 6.5 0 1 0 38 21A6.5 6.5 0 1 0 38 8Z"
        paint={paint}
        height={3}
        rim={2.4}
      />
      <Cut
        d="M33.5 25H42.5V31H54V39H42.5V66C51 64 57 58 58 51L52 53L62 37L71 55L66 52.5C64 68 52 77 38 80C24 77 12 68 10 52.5L5 55L14 37L24 53L18 51C19 58 25 64 33.5 66V39H22V31H33.5Z"
        paint={paint}
        rim={3}
      />
    </svg>
  )
}
