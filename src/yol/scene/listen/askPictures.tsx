import { Cut } from '@tuvo/ui/drawing/cut'
import { Peak } from '@tuvo/ui/drawing/toys'
import type { ReactNode } from 'react'
import { awayPicture, homePicture } from '../../../components/games/answers/homePictures'
import type { Ask } from './asks'

// Answers are drawn for children who don't read yet.

const PAINTS = ['var(--g-sky)', 'var(--g-leaf)', 'var(--g-wall)']

interface PlankProps {
  x: number
  y: number
  width: number
  paint?: string
  letter?: string
}

function Plank({ x, y, width, paint = PAINTS[0], letter }: PlankProps) {
  return (
    <g transform={`translate(${x} ${y})`}>
      <Cut d={`M0 0h${width}v38h-${width}z`} paint={paint} height={6} />
      {letter && (
        <text x={width / 2} y={28} textAnchor="middle" className="ask-letter">
          {letter}
        </text>
      )}
    </g>
  )
}

/** Planks in a row, in the middle of the picture; each is as long as its sound. */
function Planks({ widths, letters }: { widths: number[]; letters?: string[] }) {
  const gap = 14
  const total = widths.reduce((sum, width) => sum + width + gap, -gap)
  let x = (240 - total) / 2
  return widths.map((width, i) => {
    const start = x
    x += width + gap
    const letter = letters?.[i]
    const paint = letter && PAINTS[letter.charCodeAt(0) % PAINTS.length]
    return <Plank key={start} x={start} y={56} width={width} paint={paint} letter={letter} />
  })
}

/** Planks that climb, fall or jump; the heights count from the top. */
function Stairs({ heights }: { heights: number[] }) {
  return heights.map((y, i) => <Plank key={i} x={22 + i * 52} y={y} width={40} />)
}

function Balloon({ sign }: { sign: string }) {
  return (
    <>
      <Cut
        d="M70 24H170Q186 24 186 40V78Q186 94 170 94H128L104 116V94H70Q54 94 54 78V40Q54 24 70 24Z"
        paint="var(--g-wall)"
        height={6}
      />
      <text x={120} y={78} textAnchor="middle" className="ask-sign">
        {sign}
      </text>
    </>
  )
}

const pictures: Record<Exclude<Ask, 'choice'>, ReactNode[]> = {
  home: [homePicture, awayPicture],
  qa: [<Balloon key="q" sign="?" />, <Balloon key="a" sign="!" />],
  updown: [
    <Stairs key="up" heights={[92, 68, 44, 20]} />,
    <Stairs key="down" heights={[20, 44, 68, 92]} />,
  ],
  stepleap: [
    <Stairs key="step" heights={[84, 68, 52, 36]} />,
    <Stairs key="leap" heights={[92, 92, 18, 18]} />,
  ],
}

const lengths: Record<string, number> = { kısa: 34, uzun: 78 }
const speeds: Record<string, number[]> = { hızlı: [24, 24, 24, 24, 24], yavaş: [70, 70] }

/** Draws what an answer of the pack says, where its words can be drawn. */
function choicePicture(text: string): ReactNode {
  const words = text.toLocaleLowerCase('tr').split(/[\s,]+/)
  if (words.every((word) => word in lengths))
    return <Planks widths={words.map((word) => lengths[word])} />
  if (words.length === 1 && words[0] in speeds) return <Planks widths={speeds[words[0]]} />
  if (words.every((word) => word.length === 1))
    return (
      <Planks
        widths={words.map(() => 56)}
        letters={words.map((word) => word.toLocaleUpperCase('tr'))}
      />
    )
  return (
    <g transform="translate(120 124)">
      <Peak />
    </g>
  )
}

export function askPicture(ask: Ask, index: number, turkishText?: string): ReactNode {
  return ask === 'choice' ? choicePicture(turkishText ?? '') : pictures[ask][index]
}
