/*
 * Draws the pictures of a weather game as SVG: a framed sky by day or dusk, a cloud that can rain,
 * and a basket marked with a sun or a rain cloud. Sky and Basket both draw Sun around the origin
 * and place it with a surrounding group, while RainCloud and the rain basket share the CLOUD
 * outline. Shapes are painted from back to front, so the order of elements decides what covers
 * what.
 */
import { BIRCH, BIRCH_LINE, BIRCH_SIDE, Cut, round } from '../cut'
import { Cloud } from '../toys'
import { boxPath, discPath, Rod, Stroke } from './shapes'

/**
 * The first colour is the dusk sky and also the disc behind the basket's rain mark; the other two
 * paint the two farthest lands.
 */
const DUSK = ['#3d3a7c', '#7d5590', '#e59a74']
const CLOUD = 'M20 60A17 17 0 0 1 19 26A25 25 0 0 1 66 17A20 20 0 0 1 84 27A17 17 0 0 1 82 60Z'
const MOON = 'M6 -26A26 26 0 1 0 24 14A21 21 0 0 1 6 -26Z'
const RAYS = 12
const flat = { hasShadow: false }

/** A sun's outline: twelve soft rays. */
function sunPath(radius: number): string {
  const point = (share: number, angle: number) =>
    `${round(radius * share * Math.sin(angle))} ${round(-radius * share * Math.cos(angle))}`
  const half = Math.PI / RAYS
  // A ray runs from valley to tip to valley. With half at 15 degrees, ray 0 goes from -15 to 15
  // and ray 1 starts at 15, so neighbours meet and the outline closes without gaps. For radius 22
  // the tip lies 22 from the centre and the valleys 16.72.
  const ray = (index: number) => {
    const angle = index * 2 * half
    return `${point(0.76, angle - half)}Q${point(0.82, angle - half / 2)} ${point(1, angle)}Q${point(0.82, angle + half / 2)} ${point(0.76, angle + half)}`
  }
  return `M${Array.from({ length: RAYS }, (_, index) => ray(index)).join('L')}Z`
}

function Sun({ radius }: { radius: number }) {
  return (
    <>
      <Cut d={sunPath(radius)} paint="var(--g-honey)" height={3} rim={radius / 12} />
      <circle r={radius * 0.62} fill="var(--g-window)" />
    </>
  )
}

/** Land from the left edge of the picture to its right edge. */
function SkyLand({ y, top, paint }: { y: number; top: string; paint: string }) {
  // The given top must end at x 175, because V83 then drops straight down the right edge. The
  // corners of radius 11 repeat those of the frame in Sky.
  return <path d={`M3 ${y}${top}V83A11 11 0 0 1 164 94H14A11 11 0 0 1 3 83Z`} fill={paint} />
}

/** The weather over a tune: sunny, or dusk with a moon. */
export function Sky({ isDusk }: { isDusk: boolean }) {
  // The frame is drawn twice: filled first as the sky, then as a birch outline at the end, which
  // covers the side edges of the lands.
  const frame = boxPath(3, 3, 172, 91, 11)
  return (
    <svg className="g-picture" viewBox="0 0 182 104" aria-hidden="true">
      <Cut d={frame} paint={isDusk ? DUSK[0] : 'var(--g-sky)'} height={4} />
      {isDusk ? (
        <>
          <SkyLand y={46} top="Q60 36 100 46T175 44" paint={DUSK[1]} />
          <SkyLand y={66} top="Q50 56 90 64T175 60" paint={DUSK[2]} />
          <SkyLand y={76} top="Q50 54 100 74T175 70" paint="#2f4a58" />
          <g transform="translate(134 30) scale(.62)">
            <Cut d={MOON} paint="var(--g-window)" height={3} rim={3} {...flat} />
          </g>
        </>
      ) : (
        <>
          <g transform="translate(134 32)">
            <Sun radius={22} />
          </g>
          <g transform="translate(48 44) scale(.7)">
            <Cloud />
          </g>
          <SkyLand y={74} top="Q44 50 96 72T175 66" paint="var(--g-leaf)" />
          <SkyLand y={84} top="Q90 70 175 82" paint="var(--g-land-2)" />
        </>
      )}
      <path d={frame} fill="none" stroke={BIRCH} strokeWidth={4} />
    </svg>
  )
}

/** A cloud; when it is switched on, it rains. */
export function RainCloud({ rains }: { rains: boolean }) {
  return (
    <svg className="g-sign" viewBox="0 0 104 92" aria-hidden="true">
      <Cut d={CLOUD} paint={rains ? '#8fa3c8' : 'var(--g-wall)'} />
      {rains &&
        [28, 51, 74].map((x) => (
          <path
            key={x}
            d={`M${x} 70C${x + 4} 76 ${x + 5.5} 78 ${x + 5.5} 81A5.5 5.5 0 0 1 ${x - 5.5} 81C${x - 5.5} 78 ${x - 4} 76 ${x} 70Z`}
            fill="#4f8fd6"
          />
        ))}
    </svg>
  )
}

const rim = (index: number) => `${14 + index * 11.5} 49`
const foot = (index: number) => `${22 + index * 9.5} 85`
/**
 * Strands cross by linking each rim point with the foot two places on, and the reverse. For i 0
 * they run from x 14 to 41 and from 37 to 22; the last pair reaches index 8, at rim x 106 and foot
 * x 98.
 */
const WEAVE = Array.from(
  { length: 7 },
  (_, i) => `M${rim(i)}L${foot(i + 2)}M${rim(i + 2)}L${foot(i)}`,
).join('')

/** A woven basket with the sign of what goes in. */
export function Basket({ mark }: { mark: 'sun' | 'rain' }) {
  return (
    <svg className="g-picture" viewBox="0 0 120 98" aria-hidden="true">
      <Rod d="M22 44C22 -6 98 -6 98 44" color={BIRCH_SIDE} width={6} />
      <path d="M12 42A48 10 0 0 1 108 42V50H12Z" fill={BIRCH_LINE} />
      <Cut d="M11 44H109L100 84Q99 88 94 88H26Q21 88 20 84Z" paint={BIRCH_SIDE} />
      <Stroke d={WEAVE} color={BIRCH} width={4} />
      <Cut d={boxPath(7, 40, 106, 9, 4.5)} height={3} rim={2} {...flat} />
      <g transform="translate(60 68)">
        <Cut
          d={discPath(0, 0, 18)}
          paint={mark === 'sun' ? 'var(--g-sky)' : DUSK[0]}
          height={3}
          rim={3}
          {...flat}
        />
        {mark === 'sun' ? (
          <Sun radius={14} />
        ) : (
          <g transform="translate(-13.8 -13) scale(.27)">
            <path d={CLOUD} fill="var(--g-wall)" />
            <path d="M26 72V92M51 76V98M76 72V92" stroke="#7db2ee" strokeWidth={12} />
          </g>
        )}
      </g>
    </svg>
  )
}
