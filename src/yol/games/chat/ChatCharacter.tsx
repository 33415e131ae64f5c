import { joinClasses } from '@tuvo/ui'
import { Cut } from '@tuvo/ui/drawing/cut'
import { discPath, SHEET_INK, Stroke } from '@tuvo/ui/drawing/games'

const SKIN = '#fdeed5'
const CHEEK = '#ee7f62'
const HAIR = '#4f3a5e'

/** Eyes that look at the other one, and a mouth that sings. */
function Face({ look, isTalking }: { look: number; isTalking: boolean }) {
  return (
    <>
      {[-1, 1].map((side) => (
        <g key={side}>
          <ellipse cx={side * 18} cy={9} rx={4.4} ry={3.2} fill={CHEEK} opacity={0.5} />
          <circle cx={side * 10.5} cy={-1} r={5} fill={SHEET_INK} />
          <circle cx={side * 10.5 - 1.5 + look} cy={-2.8} r={1.8} fill="#ffffff" />
        </g>
      ))}
      {isTalking ? (
        <g transform="translate(0 13)">
          <ellipse cy={1} rx={8.6} ry={8.4} fill={SHEET_INK} />
          <path d="M-6 5.4Q0 .4 6 5.4Q4 9.2 0 9.2T-6 5.4Z" fill={CHEEK} />
        </g>
      ) : (
        <Stroke d="M-7 11Q0 18 7 11" />
      )}
    </>
  )
}

function SoundArcs() {
  return <Stroke d="M76 46Q81 56 76 66M83 41Q89 56 83 71" width={3.4} color="currentColor" />
}

function Child({ isTalking }: { isTalking: boolean }) {
  return (
    <>
      <Cut d={discPath(38, 21, 9)} paint={HAIR} height={4} />
      <Cut d={discPath(38, 57, 32)} paint={SKIN} height={6} />
      <path d="M7.6 53A30.4 30.4 0 0 1 68.4 53Q54 50 47 39Q35 51 7.6 53Z" fill={HAIR} />
      <g transform="translate(41 62)">
        <Face look={1} isTalking={isTalking} />
      </g>
      {isTalking && <SoundArcs />}
    </>
  )
}

function Cat({ isTalking }: { isTalking: boolean }) {
  return (
    <>
      <Cut
        d="M15 50C13 34 14 20 19 11Q21 8 24 10Q32 15 37 23Q46 21 55 23Q60 15 68 10Q71 8 73 11C78 20 79 34 77 50C82 76 66 89 46 89S10 76 15 50Z"
        paint="var(--g-leaf)"
        height={6}
      />
      <path
        d="M45 37C66 37 70 40.8 70 60.5S66 84 45 84S20 80.2 20 60.5S24 37 45 37ZM21 28Q21 21 23 16Q28 20 31 25ZM71 28Q71 21 69 16Q64 20 61 25Z"
        fill={SKIN}
      />
      <g transform="translate(43 59)">
        <Face look={0} isTalking={isTalking} />
      </g>
      <path d="M39.5 59H46.5L43 63Z" fill={CHEEK} />
      <Stroke d="M23 62L12 60M23 68L12 69.5M64 62L75 60M64 68L75 69.5" width={2} />
      {isTalking && (
        <g transform="translate(84 0) scale(-1 1)">
          <SoundArcs />
        </g>
      )}
    </>
  )
}

interface ChatCharacterProps {
  /** The child asks, on the left; the cat answers, on the right. */
  side: 'a' | 'b'
  isTalking: boolean
}

export function ChatCharacter({ side, isTalking }: ChatCharacterProps) {
  const Drawing = side === 'a' ? Child : Cat
  return (
    <svg
      className={joinClasses('chat-char', `is-${side}`, isTalking && 'is-talking')}
      viewBox="0 0 88 100"
      aria-hidden="true"
      data-talking={isTalking}
      data-testid={`yol-chat-char-${side}`}
    >
      <Drawing isTalking={isTalking} />
    </svg>
  )
}
