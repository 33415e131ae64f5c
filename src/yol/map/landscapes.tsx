import {
  Arches,
  Bird,
  Blocks,
  Boat,
  Bush,
  Cloud,
  Fir,
  Hill,
  House,
  Hut,
  Land,
  Peak,
  Stage,
  Stream,
  Terrace,
  Tower,
  ToyPiece,
  Tree,
} from '@tuvo/ui/drawing/toys'
import type { ComponentType } from 'react'
import { MAP_ROW_HEIGHT, WEEKS_PER_TERM } from './geometry'

/** The board begins this much above the first week's row. */
const TOP = 28
const BOARD_HEIGHT = WEEKS_PER_TERM * MAP_ROW_HEIGHT + 36

/** A toy, its place in percent and pixels, its size, and on which boards there is room for it. */
type Place = [toy: ComponentType, x: number, y: number, size: number, board?: 'wide' | 'slim']

// From the back to the front; toys stand only where no text runs.
const village: Place[] = [
  [Fir, 4, 84, 0.7, 'wide'],
  [Tree, 43, 46, 0.5, 'wide'],
  [Cloud, 91, 60, 0.8, 'wide'],
  [House, 13, 114, 1.25, 'wide'],
  [House, 10, 112, 0.9, 'slim'],
  [Bush, 33, 124, 0.6, 'wide'],
  [Fir, 82, 168, 0.66, 'wide'],
  [Fir, 92, 206, 0.96],
  [Tree, 74, 206, 0.5, 'wide'],
  [Bush, 84, 222, 0.6, 'wide'],
  [Fir, 6, 288, 0.84, 'wide'],
  [Tree, 13, 302, 0.8, 'wide'],
  [Fir, 20, 332, 0.6, 'wide'],
  [Hut, 7, 366, 0.86, 'wide'],
  [Bush, 17, 372, 0.6, 'wide'],
  [Bird, 9, 446, 0.56, 'wide'],
  [Tree, 11, 352, 0.84, 'slim'],
  [Arches, 92, 338, 0.84, 'wide'],
  [Bush, 95, 330, 0.6, 'slim'],
  [Tree, 86, 372, 0.56, 'wide'],
  [Boat, 88, 502, 0.84, 'wide'],
  [Boat, 93, 474, 0.56, 'slim'],
  [Fir, 6, 694, 0.86],
  [Tree, 15, 684, 0.96],
  [Fir, 24, 712, 0.62, 'wide'],
  [Tree, 94, 690, 0.8, 'wide'],
  [Fir, 87, 706, 0.6, 'wide'],
  [Hut, 91, 762, 1, 'wide'],
  [Bush, 84, 784, 0.6, 'wide'],
  [Fir, 93, 728, 0.8, 'slim'],
  [Hut, 92, 806, 0.8, 'slim'],
  [Tree, 96, 830, 0.7, 'wide'],
  [Blocks, 88, 884, 0.7, 'wide'],
  [Hut, 9, 822, 0.9],
  [Tree, 19, 818, 0.6, 'wide'],
  [Stage, 14, 946, 0.94, 'wide'],
  [Stage, 13, 948, 0.72, 'slim'],
]

const mountains: Place[] = [
  [Peak, 25, 118, 0.66, 'wide'],
  [Peak, 12, 144, 0.92],
  [Peak, 32, 138, 0.44, 'wide'],
  [Fir, 6, 166, 0.56, 'wide'],
  [Cloud, 90, 58, 0.8, 'wide'],
  [Fir, 84, 186, 0.66, 'wide'],
  [Fir, 93, 214, 0.96],
  [Fir, 87, 244, 0.6, 'wide'],
  [Hut, 93, 330, 0.9],
  [Tree, 84, 330, 0.56, 'wide'],
  [Fir, 10, 360, 0.84, 'slim'],
  [Hill, 10, 326, 0.6, 'wide'],
  [Fir, 6, 356, 0.66, 'wide'],
  [Fir, 13, 366, 0.8, 'wide'],
  [Bird, 22, 426, 0.56, 'wide'],
  [Boat, 88, 500, 0.66, 'wide'],
  [Boat, 9, 590, 0.9],
  [Tower, 20, 650, 0.92, 'wide'],
  [Tower, 9, 742, 0.8, 'slim'],
  [Boat, 5, 690, 0.5, 'wide'],
  [Bird, 8, 820, 0.66],
  [Tree, 94, 700, 0.84, 'wide'],
  [Tree, 92, 740, 0.84, 'slim'],
  [Hut, 91, 824, 0.76, 'slim'],
  [Fir, 85, 716, 0.66, 'wide'],
  [Arches, 89, 790, 0.84, 'wide'],
  [Tree, 80, 836, 0.66, 'wide'],
  [Hut, 93, 872, 1, 'wide'],
  [Bush, 83, 888, 0.7, 'wide'],
  [Stage, 14, 946, 0.94, 'wide'],
  [Stage, 13, 948, 0.72, 'slim'],
]

function Toys({ places }: { places: Place[] }) {
  return places.map(([toy, x, y, size, board], index) => (
    <ToyPiece
      key={index}
      toy={toy}
      x={`${x}%`}
      y={`${y + TOP}px`}
      size={size}
      className={board && `is-${board}`}
    />
  ))
}

function Village() {
  return (
    <>
      <Land height={BOARD_HEIGHT}>
        <Stream d="M-4 520Q20 494 42 502T78 508T104 470V526Q86 544 72 542T40 538T-4 562Z" />
        <Terrace d="M-4 -20H40Q50 60 40 108T-4 168Z" />
        <Terrace d="M104 232Q76 250 78 318T104 412Z" />
        <Terrace d="M-4 250Q18 256 20 330T-4 428Z" />
        <Terrace d="M104 636Q82 656 82 744T104 872Z" />
        <Terrace d="M-4 636Q28 640 26 728T30 880T38 1020H-4Z" />
      </Land>
      <Toys places={village} />
    </>
  )
}

function Mountains() {
  return (
    <>
      <Land height={BOARD_HEIGHT}>
        <Stream d="M-4 470Q20 462 42 496T76 508T104 464V522Q88 540 70 540T40 556T-4 740Z" />
        <Terrace d="M-4 -20H38Q47 70 28 132T-4 204Z" />
        <Terrace d="M104 96Q72 130 76 246T104 404Z" />
        <Terrace d="M-4 280Q12 286 13 340T-4 414Z" />
        <Terrace d="M104 616Q86 664 85 790T83 1020H104Z" />
      </Land>
      <Toys places={mountains} />
    </>
  )
}

/** The landscape of each term. */
export const landscapes = [Village, Mountains]
