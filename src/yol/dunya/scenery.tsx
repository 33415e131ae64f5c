import { Rock, Tuft } from '@tuvo/ui/drawing/games'
import { House as HouseToy } from '@tuvo/ui/drawing/toys'
import type { ComponentType, CSSProperties } from 'react'
import type { FloorPoint } from './geometry'
import { positionVars } from './place'
import type { PropSpec } from './props'

interface StandingToyProps extends FloorPoint {
  toy: ComponentType
  /** 1 is its size on the map. */
  size?: number
}

/** Any toy, standing on the land and facing the viewer. */
export function StandingToy({ toy: Toy, size = 0.6, ...point }: StandingToyProps) {
  return (
    <div className="dn-at" style={positionVars(point)}>
      <svg
        className="dn-toy"
        viewBox="-70 -100 140 120"
        style={{ '--toy-size': size } as CSSProperties}
        aria-hidden="true"
      >
        <Toy />
      </svg>
    </div>
  )
}

function HouseOutline() {
  return (
    <path
      className="dn-ghost"
      d="M-20 -25V0H20V-25M-28 -25L0 -50L28 -25ZM-6 0V-10a6 6 0 0 1 12 0V0"
    />
  )
}

const HOUSE_HEIGHT = 54

interface HouseProps extends FloorPoint {
  /** How high it is. */
  height: number
  /** Zunu hides it: only its outline is drawn. */
  ghost?: boolean
}

/** The home. */
export function House({ height, ghost = false, ...point }: HouseProps) {
  return (
    <StandingToy {...point} toy={ghost ? HouseOutline : HouseToy} size={height / HOUSE_HEIGHT} />
  )
}

const propToys = { rock: { toy: Rock, height: 34 }, tuft: { toy: Tuft, height: 40 } }

const SMALLEST_SCALE = 0.7

/** Rocks and grass. A small picture leaves them out, as they would only be specks. */
export function PropLayer({ items, scale }: { items: readonly PropSpec[]; scale: number }) {
  if (scale < SMALLEST_SCALE) return null
  return items.map(({ kind, gx, gy, px }) => (
    <StandingToy
      key={`${kind} ${gx} ${gy}`}
      toy={propToys[kind].toy}
      x={gx}
      y={gy}
      size={px / propToys[kind].height}
    />
  ))
}
