export type MascotMood = 'idle' | 'happy' | 'cheer' | 'playing' | 'sleepy' | 'talking' | 'thinking'

const SMILING_EYES = 'M80 42Q86 33 92 42M108 42Q114 33 120 42'
const SLEEPING_EYES = 'M80 41Q86 48 92 41M108 41Q114 48 120 41'

interface OpenEyesProps {
  y?: number
  glint?: { dx: number; dy: number }
  hasSmallGlints?: boolean
}

function OpenEyes({ y = 42, glint = { dx: -2.2, dy: -2.5 }, hasSmallGlints }: OpenEyesProps) {
  return (
    <g className="mascot-eyes">
      {[86, 114].map((x) => (
        <g key={x}>
          <circle className="mascot-dark" cx={x} cy={y} r={7.5} />
          <circle className="mascot-light" cx={x + glint.dx} cy={y + glint.dy} r={2.4} />
          {hasSmallGlints && <circle className="mascot-light" cx={x + 2.2} cy={y + 2.2} r={1.1} />}
        </g>
      ))}
    </g>
  )
}

export function MascotFace({ mood }: { mood: MascotMood }) {
  switch (mood) {
    case 'happy':
    case 'cheer':
    case 'playing':
      return (
        <>
          <path className="mascot-line" d={SMILING_EYES} />
          <path className="mascot-dark" d="M92 50Q100 62 108 50Z" />
        </>
      )
    case 'sleepy':
      return <path className="mascot-line" d={`${SLEEPING_EYES}M96 53Q100 56 104 53`} />
    case 'talking':
      return (
        <>
          <OpenEyes />
          <ellipse className="mascot-dark mascot-mouth" cx={100} cy={53} rx={6} ry={4.5} />
        </>
      )
    case 'thinking':
      return (
        <>
          <OpenEyes y={40} glint={{ dx: -1.5, dy: -3 }} />
          <path className="mascot-line" d="M95 53Q100 50 105 53" />
        </>
      )
    case 'idle':
      return (
        <>
          <OpenEyes hasSmallGlints />
          <path className="mascot-line" d="M94 50Q100 56 106 50" />
        </>
      )
  }
}

/** Signs beside the figure: what they are, where they stand, and how large. */
const signs: Partial<Record<MascotMood, [text: string, x: number, y: number, size: number][]>> = {
  sleepy: [
    ['z', 144, 32, 16],
    ['z', 156, 20, 11],
  ],
  cheer: [
    ['✦', 30, 30, 18],
    ['✦', 152, 24, 14],
  ],
  playing: [
    ['♪', 146, 34, 20],
    ['♫', 30, 30, 16],
  ],
  thinking: [['?', 146, 26, 22]],
}

export function MascotSigns({ mood }: { mood: MascotMood }) {
  return signs[mood]?.map(([text, x, y, size]) => (
    <text key={x} className="mascot-sign" x={x} y={y} fontSize={size}>
      {text}
    </text>
  ))
}
