/*
 * Draws the ground of each term and the toys standing on it. The land comes at once, the toys only
 * after a picture has been shown. Toys filters a list of places by board width and leaves out the
 * toy where Zunu stands for the current week. Heights are counted in the same rows as the trail,
 * so scenery and weeks stay side by side.
 */
import { isConcertWeek } from '@tuvo/lessons/progress'
import {
  Arches,
  Bird,
  Blocks,
  Boat,
  Bush,
  Cloud,
  Fir,
  Hill,
  Hut,
  Land,
  Peak,
  Stream,
  Terrace,
  Tower,
  ToyPiece,
  Tree,
  weekToys,
} from '@tuvo/ui/drawing/toys'
import { type ComponentType, useEffect, useState } from 'react'
import { afterNextPicture, useScreenSize } from '../../platform'
import { MAP_ROW_HEIGHT, WEEKS_PER_TERM, weekX } from './geometry'

/** The board begins this much above the first week's row. */
const TOP = 28
/**
 * Comes to 8 × 120 + 36 = 996: 28 pixels above the first row and 8 below the last.
 */
const BOARD_HEIGHT = WEEKS_PER_TERM * MAP_ROW_HEIGHT + 36

/** A toy, its place in percent and pixels, its size, and on which boards there is room for it. */
type Place = [toy: ComponentType, x: number, y: number, size: number, board?: 'wide' | 'slim']

/**
 * Taken apart by position: the toy of week n is weekToys[n - 1]. The place lists hold these same
 * components, which lets toyBehindZunu find them by identity.
 */
const [
  singingHouse,
  train,
  balloons,
  birds,
  paintBox,
  hornAndPencil,
  boots,
  stage,
  treeHouse,
  motif,
  masks,
  bells,
  magnifier,
  letterBlocks,
  staffFence,
  bigStage,
] = weekToys

// From the back to the front; toys stand only where no text runs.
const village: Place[] = [
  [Fir, 4, 84, 0.7, 'wide'],
  [Tree, 43, 46, 0.5, 'wide'],
  [Cloud, 91, 60, 0.8, 'wide'],
  [singingHouse, 13, 114, 1, 'wide'],
  [singingHouse, 11, 110, 0.74, 'slim'],
  [Bush, 33, 124, 0.6, 'wide'],
  [Fir, 94, 170, 0.66, 'wide'],
  [train, 84, 208, 0.78, 'wide'],
  [train, 86, 204, 0.5, 'slim'],
  [Fir, 6, 288, 0.84, 'wide'],
  [Tree, 13, 302, 0.8, 'wide'],
  [Fir, 20, 332, 0.6, 'wide'],
  [Hut, 7, 366, 0.86, 'wide'],
  [Bush, 17, 372, 0.6, 'wide'],
  [Tree, 11, 352, 0.84, 'slim'],
  [balloons, 88, 342, 0.6, 'wide'],
  [balloons, 91, 334, 0.42, 'slim'],
  [birds, 84, 446, 0.7, 'wide'],
  [birds, 86, 434, 0.48, 'slim'],
  [Boat, 88, 502, 0.84, 'wide'],
  [paintBox, 13, 588, 0.7, 'wide'],
  [paintBox, 15, 592, 0.54, 'slim'],
  [Tree, 5, 680, 0.8, 'wide'],
  [hornAndPencil, 10, 712, 0.68, 'wide'],
  [hornAndPencil, 12, 704, 0.5, 'slim'],
  [Tree, 94, 690, 0.8, 'wide'],
  [Fir, 87, 706, 0.6, 'wide'],
  [Hut, 91, 762, 1, 'wide'],
  [Bush, 84, 784, 0.6, 'wide'],
  [Fir, 93, 728, 0.8, 'slim'],
  [Hut, 92, 806, 0.8, 'slim'],
  [Tree, 96, 830, 0.7, 'wide'],
  [Blocks, 88, 884, 0.7, 'wide'],
  [boots, 10, 820, 0.66, 'wide'],
  [boots, 10, 818, 0.44, 'slim'],
  [stage, 14, 946, 0.94, 'wide'],
  [stage, 13, 948, 0.72, 'slim'],
]

/**
 * A place without a board, such as the Peak, is used on both. The other toys that appear on both
 * boards have an entry for each, with its own place and size.
 */
const mountains: Place[] = [
  [Peak, 12, 144, 0.92],
  [treeHouse, 32, 128, 0.72, 'wide'],
  [treeHouse, 29, 126, 0.5, 'slim'],
  [Fir, 6, 166, 0.56, 'wide'],
  [Cloud, 90, 58, 0.8, 'wide'],
  [Fir, 95, 186, 0.66, 'wide'],
  [motif, 85, 210, 0.72, 'wide'],
  [motif, 86, 206, 0.5, 'slim'],
  [masks, 89, 336, 0.58, 'wide'],
  [masks, 91, 326, 0.42, 'slim'],
  [Fir, 10, 360, 0.84, 'slim'],
  [Hill, 10, 326, 0.6, 'wide'],
  [Fir, 6, 356, 0.66, 'wide'],
  [Fir, 13, 366, 0.8, 'wide'],
  [Bird, 22, 426, 0.56, 'wide'],
  [bells, 85, 442, 0.6, 'wide'],
  [bells, 87, 434, 0.44, 'slim'],
  [Boat, 9, 590, 0.9, 'wide'],
  [Boat, 10, 582, 0.7, 'slim'],
  [Tower, 20, 650, 0.92, 'wide'],
  [magnifier, 88, 596, 0.62, 'wide'],
  [magnifier, 91, 634, 0.42, 'slim'],
  [letterBlocks, 13, 728, 0.66, 'wide'],
  [letterBlocks, 13, 712, 0.5, 'slim'],
  [Tree, 94, 700, 0.84, 'wide'],
  [Tree, 92, 740, 0.84, 'slim'],
  [Hut, 91, 824, 0.76, 'slim'],
  [Fir, 85, 716, 0.66, 'wide'],
  [Arches, 89, 790, 0.84, 'wide'],
  [Tree, 80, 836, 0.66, 'wide'],
  [Hut, 93, 872, 1, 'wide'],
  [Bush, 83, 888, 0.7, 'wide'],
  [staffFence, 11, 820, 0.62, 'wide'],
  [staffFence, 10, 814, 0.36, 'slim'],
  [bigStage, 14, 946, 0.8, 'wide'],
  [bigStage, 13, 946, 0.6, 'slim'],
]

interface LandscapeProps {
  /** The week where the child goes on. */
  current: number | undefined
}

/** The toy in whose place Zunu stands, if there isn't room for both. */
function toyBehindZunu(week: number, board: 'wide' | 'slim'): Place[0] | undefined {
  // Week 1 and the concert weeks keep all their toys.
  const isBeforeHisHouse = week === 1
  if (isBeforeHisHouse || isConcertWeek(week)) return undefined
  const own = weekToys[week - 1]
  // On a wide board only a week in the middle leaves room for both: weeks 5, 9 and 13 lie at 50
  // and keep their toy.
  if (board !== 'slim') return weekX(week) === 50 ? undefined : own
  // On a slim board he stands one week higher where the week lies at the edge.
  const isOutermost = week % 4 === 3
  // Weeks 3, 7, 11 and 15 leave a remainder of 3 and lie at 72 or 28. For week 7 this takes
  // weekToys[5], the toy of week 6. The smallest index is 1, so the lookup stays inside the list.
  return isOutermost ? weekToys[week - 2] : own
}

/** Whether the weeks have been drawn. Only then come the toys, which take a slow tablet long. */
let isPathSeen = false

/**
 * The state starts from the module's flag, so only the first opening waits; when the map is
 * mounted again later, its toys are there in the first render.
 */
function useIsPathSeen(): boolean {
  const [isSeen, setIsSeen] = useState(isPathSeen)
  useEffect(() => {
    if (isSeen) return
    // The flag is for later mounts, the state for this one: setting the flag alone would draw
    // nothing.
    void afterNextPicture().then(() => {
      isPathSeen = true
      setIsSeen(true)
    })
  }, [isSeen])
  return isSeen
}

/**
 * The place lists are fixed and places left out still use up their index, so a toy keeps its key
 * when the current week or the board changes.
 */
function Toys({ places, current }: LandscapeProps & { places: Place[] }) {
  const isSeen = useIsPathSeen()
  // This is also the default for a place without a board, which therefore passes the comparison
  // below on either width.
  const ownBoard = useScreenSize('roomy') ? 'wide' : 'slim'
  // Has to follow both hooks, or their number would change once the toys appear.
  if (!isSeen) return null
  // Without a current week no toy gives way. Heights become rows: the Peak at 144 stands 144 / 120
  // = 1.2 rows down plus 28 pixels, and so follows the row height set in the styles.
  return places.map(
    ([toy, x, y, size, board = ownBoard], index) =>
      board === ownBoard &&
      (current === undefined || toy !== toyBehindZunu(current, board)) && (
        <ToyPiece
          key={index}
          toy={toy}
          x={`${x}%`}
          y={`calc(var(--row) * ${y / MAP_ROW_HEIGHT} + ${TOP}px)`}
          size={size}
        />
      ),
  )
}

/**
 * The stream crosses the middle at a height of about 500 to 540, near the bridge that YolTrail
 * lays after the fourth week, at 4 × 120 + 28 = 508. Moving one means moving the other.
 */
function Village({ current }: LandscapeProps) {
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
      <Toys places={village} current={current} />
    </>
  )
}

/**
 * The same build as the village with its own ground. The stream again crosses near the bridge,
 * here after week 12, the fourth of its term.
 */
function Mountains({ current }: LandscapeProps) {
  return (
    <>
      <Land height={BOARD_HEIGHT}>
        <Stream d="M-4 470Q20 462 42 496T76 508T104 464V522Q88 540 70 540T40 556T-4 740Z" />
        <Terrace d="M-4 -20H38Q47 70 28 132T-4 204Z" />
        <Terrace d="M104 96Q72 130 76 246T104 404Z" />
        <Terrace d="M-4 280Q12 286 13 340T-4 414Z" />
        <Terrace d="M104 616Q86 664 85 790T83 1020H104Z" />
      </Land>
      <Toys places={mountains} current={current} />
    </>
  )
}

/** The landscape of each term. */
export const landscapes = [Village, Mountains]
