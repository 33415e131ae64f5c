import {
  Arches,
  Blocks,
  Boat,
  Bush,
  Fir,
  House,
  Hut,
  Peak,
  Tower,
  ToyPiece,
  Tree,
} from '@tuvo/ui/drawing/toys'
import { Stand } from '@tuvo/ui/drawing/zunu'
import { Zunu3D } from '../shell/Zunu3D'

/** Where the toys stand: pixels from the middle of the shelf. */
const toys = [
  { toy: Peak, from: -606, size: 1.5 },
  { toy: Fir, from: -524, size: 1 },
  { toy: Fir, from: -470, size: 1.3 },
  { toy: Tower, from: -392, size: 1.5 },
  { toy: Blocks, from: -312, size: 1.35 },
  { toy: Tree, from: -196, size: 1.35 },
  { toy: House, from: 206, size: 1.5 },
  { toy: Arches, from: 330, size: 1.3 },
  { toy: Boat, from: 450, size: 1.3 },
  { toy: Tree, from: 540, size: 1.45 },
  { toy: Hut, from: 612, size: 1.5 },
  { toy: Bush, from: 680, size: 1.3 },
]

/** Zunu in the middle of a shelf, toys to both sides. */
export function Shelf({ mood }: { mood: string }) {
  return (
    <div className="welcome-shelf">
      {toys.map(({ toy, from, size }) => (
        <ToyPiece key={from} toy={toy} x={`calc(50% + ${from}px * var(--near, 1))`} size={size} />
      ))}
      <Stand hasPodium={false}>
        <Zunu3D mood={mood} />
      </Stand>
    </div>
  )
}
