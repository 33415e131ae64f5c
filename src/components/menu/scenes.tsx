import { stoneColorVar } from '@tuvo/ui'
import { BIRCH, BIRCH_LINE, BIRCH_SIDE, Cut } from '@tuvo/ui/drawing/cut'
import { Fir, House, Tree } from '@tuvo/ui/drawing/toys'
import type { ReactNode } from 'react'
import type { MenuCard } from './cards'

const sky = 'var(--g-sky)'
const wall = 'var(--g-wall)'

interface Block {
  degree: number
  x: number
  y: number
  width: number
}

/** Painted blocks that stand in for the small stones where those don't fit. */
function Blocks({ blocks }: { blocks: Block[] }) {
  return (
    <g className="toy-blocks">
      {blocks.map(({ degree, x, y, width }) => (
        <rect key={x} x={x} y={y} width={width} height={17} rx={5} fill={stoneColorVar(degree)} />
      ))}
    </g>
  )
}

function PathScene() {
  return (
    <>
      <path d="M-40 100V66Q60 34 190 60T440 48T700 60V100Z" fill="var(--g-land)" />
      <path d="M-40 100V82Q120 62 260 80T440 74T700 80V100Z" fill="var(--g-leaf-2)" />
      <path
        d="M52 84Q150 30 200 72T330 82"
        fill="none"
        stroke={wall}
        strokeWidth={9}
        strokeLinecap="round"
        strokeDasharray="0 17"
      />
      <g transform="translate(356 84) scale(1.2)">
        <House />
      </g>
      <g transform="translate(306 70) scale(.72)">
        <Fir />
      </g>
      <g transform="translate(24 88) scale(.96)">
        <Tree />
      </g>
      <Blocks
        blocks={[
          { degree: 1, x: 66, y: 62, width: 30 },
          { degree: 2, x: 113, y: 46, width: 30 },
          { degree: 3, x: 160, y: 50, width: 30 },
          { degree: 4, x: 207, y: 64, width: 30 },
          { degree: 5, x: 256, y: 70, width: 30 },
        ]}
      />
    </>
  )
}

function GridScene() {
  return (
    <>
      <Cut d="M12 8H188V84H12Z" paint="var(--g-sheet)" />
      <path
        d="M48.4 10v72M82.8 10v72M117.2 10v72M151.6 10v72M14 28h172M14 46h172M14 64h172"
        stroke="var(--g-sheet-line)"
        strokeWidth={1.5}
      />
      <Blocks
        blocks={[
          { degree: 1, x: 17, y: 62, width: 30 },
          { degree: 2, x: 52, y: 44, width: 30 },
          { degree: 3, x: 86, y: 28, width: 30 },
          { degree: 5, x: 121, y: 12, width: 62 },
        ]}
      />
    </>
  )
}

function HomeScene() {
  return (
    <>
      <g transform="translate(164 84) scale(1.14)">
        <House />
      </g>
      <Blocks
        blocks={[
          { degree: 3, x: 10, y: 68, width: 26 },
          { degree: 5, x: 44, y: 68, width: 26 },
          { degree: 3, x: 78, y: 68, width: 26 },
        ]}
      />
    </>
  )
}

function HeadphonesScene() {
  return (
    <>
      <Cut d="M40 62V44A60 42 0 0 1 160 44V62H146V46A46 31 0 0 0 54 46V62Z" />
      <Cut d="M30 52H56V84H30Z" paint={sky} />
      <Cut d="M144 52H170V84H144Z" paint={sky} />
    </>
  )
}

function SeesawScene() {
  return (
    <>
      <Cut d="M100 58L118 84H82Z" paint={sky} />
      <Cut d="M14 70L184 42L185.5 50L15.5 78Z" height={4} />
    </>
  )
}

const rings = [19, 33, 47, 61, 75]

function NotebookScene() {
  return (
    <>
      <Cut d="M38 10H168V84H38Z" paint={sky} height={6} />
      <Cut d="M58 26H150V66H58Z" paint="var(--g-sheet)" height={1} rim={2} hasShadow={false} />
      {rings.map((y) => (
        <g key={y}>
          <circle cx={38} cy={y + 1.6} r={4} fill={BIRCH_LINE} />
          <circle cx={38} cy={y} r={4} fill={BIRCH} />
        </g>
      ))}
    </>
  )
}

function DrawerScene() {
  return (
    <>
      <Cut d="M28 40H172V86H28Z" paint={wall} />
      <path d="M80 58h40a5 5 0 0 1 0 10h-40a5 5 0 0 1 0-10z" fill={BIRCH_LINE} />
    </>
  )
}

const wheels = [34, 98, 142, 172]

function TrainScene() {
  return (
    <>
      <Blocks
        blocks={[
          { degree: 1, x: 20, y: 36, width: 28 },
          { degree: 3, x: 52, y: 36, width: 28 },
          { degree: 5, x: 84, y: 36, width: 28 },
        ]}
      />
      <Cut d="M16 54H116V72H16Z" height={4} />
      <Cut d="M130 72V30H152V44H184V72Z" paint={sky} />
      <path d="M136 36h10v10h-10z" fill="var(--g-window)" />
      <path d="M118 66H130" stroke={BIRCH_LINE} strokeWidth={5} strokeLinecap="round" />
      {wheels.map((x) => (
        <g key={x}>
          <circle cx={x} cy={79} r={9} fill={BIRCH_LINE} />
          <circle cx={x} cy={77} r={9} fill={BIRCH} />
          <circle cx={x} cy={77} r={3} fill={BIRCH_LINE} />
        </g>
      ))}
    </>
  )
}

function BoardScene() {
  return (
    <>
      <Cut d="M66 66L54 88M134 66L146 88" height={2} rim={6} hasShadow={false} />
      <Cut d="M34 8H166V66H34Z" paint="var(--g-board)" />
      <Blocks
        blocks={[
          { degree: 4, x: 50, y: 28, width: 26 },
          { degree: 6, x: 87, y: 28, width: 26 },
          { degree: 2, x: 124, y: 28, width: 26 },
        ]}
      />
    </>
  )
}

function KeyScene() {
  return (
    <>
      <Cut d="M26 48A24 24 0 1 1 73 40H178V56H73A24 24 0 0 1 26 48Z" />
      <circle cx={50} cy={48} r={9} fill="var(--g-lacquer)" />
      <path d="M41 48a9 9 0 0 1 18 0" fill={BIRCH_LINE} opacity={0.5} />
      <Blocks
        blocks={[
          { degree: 1, x: 104, y: 62, width: 18 },
          { degree: 5, x: 130, y: 62, width: 18 },
          { degree: 3, x: 156, y: 62, width: 18 },
        ]}
      />
    </>
  )
}

const sliders = [
  { degree: 2, x: 56, y: 22 },
  { degree: 4, x: 138, y: 50 },
  { degree: 6, x: 88, y: 78 },
]

function SlidersScene() {
  return sliders.map(({ degree, x, y }) => (
    <g key={degree}>
      <rect x={24} y={y - 4} width={152} height={10} rx={5} fill={BIRCH_LINE} />
      <rect x={24} y={y - 1} width={152} height={7} rx={3.5} fill={BIRCH_SIDE} />
      <circle
        className="toy-blocks"
        cx={x}
        cy={y}
        r={13}
        fill={stoneColorVar(degree)}
        stroke={BIRCH}
        strokeWidth={4}
      />
    </g>
  ))
}

/** The still life of each card. Its small stones are laid over it; the table is at y 88. */
export const scenes: Record<MenuCard['id'], ReactNode> = {
  path: <PathScene />,
  editor: <GridScene />,
  game: <HomeScene />,
  dictation: <HeadphonesScene />,
  duet: <SeesawScene />,
  defter: <NotebookScene />,
  library: <DrawerScene />,
  lesson: <TrainScene />,
  teacher: <BoardScene />,
  account: <KeyScene />,
  settings: <SlidersScene />,
}
