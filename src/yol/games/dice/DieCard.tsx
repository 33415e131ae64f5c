import { type DiceFace, foldUpperHome } from '@tuvo/lessons'
import { joinClasses, stoneColorVar } from '@tuvo/ui'
import { Cut } from '@tuvo/ui/drawing/cut'
import { boxPath, SHEET_INK, Sign, Stroke } from '@tuvo/ui/drawing/games'
import { useTranslation } from 'react-i18next'
import { IkonOnay, IkonTekrar } from '../../../components/ikon'
import { dieFaceKey, type FaceStatus } from './rules'

const LETTER = { l: 22, s: 11 }
const LETTER_GAP = 5

/** The stone on which the tune begins or ends, and the notes that are free. */
function EndPicture({ degree, side }: { degree: number; side: 1 | -1 }) {
  const { t } = useTranslation()
  const paint = stoneColorVar(degree)
  const ink = paint.replace(/\)$/, '-ink)')
  return (
    <>
      <g transform={`translate(${13 * side} 0)`}>
        <Cut d={boxPath(-11, -11, 22, 22, 5)} paint={paint} height={3} rim={4} hasShadow={false} />
        <text
          y={degree === 8 ? 3 : 6}
          textAnchor="middle"
          fill={ink}
          style={{ font: '600 17px var(--g-display)' }}
        >
          {foldUpperHome(degree)}
        </text>
        {degree === 8 && (
          <text y={10} textAnchor="middle" fill={ink} style={{ font: '700 8px var(--g-text)' }}>
            {t('tas.ust')}
          </text>
        )}
      </g>
      {[9, 22].map((x) => (
        <circle key={x} cx={-x * side} r={4} fill={SHEET_INK} opacity={0.4} />
      ))}
    </>
  )
}

function RhythmPicture({ pattern }: { pattern: string }) {
  const widths = [...pattern].map((letter) => (letter === 'l' ? LETTER.l : LETTER.s))
  const whole = widths.reduce((sum, width) => sum + width + LETTER_GAP, -LETTER_GAP)
  const starts = widths.map((_, at) =>
    widths.slice(0, at).reduce((x, width) => x + width + LETTER_GAP, -whole / 2),
  )
  const scale = Math.min(1, 56 / whole)
  return (
    <g transform={`scale(${scale})`}>
      {widths.map((width, at) => (
        <path key={at} d={boxPath(starts[at], -9, width, 18, 3)} fill={SHEET_INK} />
      ))}
    </g>
  )
}

function JumpPicture() {
  return (
    <>
      <path
        d="M-18 12Q-14 -22 14 -12"
        fill="none"
        stroke={SHEET_INK}
        strokeWidth={5}
        strokeLinecap="round"
        strokeDasharray="1 9"
      />
      <circle cx={-18} cy={15} r={7} fill={SHEET_INK} />
      <circle cx={18} cy={-10} r={7} fill={SHEET_INK} />
    </>
  )
}

function FacePicture({ face }: { face: DiceFace }) {
  if (face.type === 'start') return <EndPicture degree={face.degree} side={-1} />
  if (face.type === 'end') return <EndPicture degree={face.degree} side={1} />
  return face.type === 'rhythm' ? <RhythmPicture pattern={face.pattern} /> : <JumpPicture />
}

function useFaceText(face: DiceFace): string {
  const { t } = useTranslation()
  if (face.type === 'rhythm') return t('ek.game2a.dice.face.rhythm')
  if ('degree' in face)
    return t(`ek.game2a.dice.face.${face.type}`, { n: foldUpperHome(face.degree) })
  return t(`ek.game2a.dice.face.${face.type}`, { count: face.count })
}

/** A rolled die with its rule, and whether the tune keeps it. */
export function DieCard({ face, status }: { face: DiceFace; status: FaceStatus }) {
  const text = useFaceText(face)
  return (
    <div
      className={joinClasses('die-card', `is-${status}`)}
      data-status={status}
      data-face={dieFaceKey(face)}
      data-testid={`yol-dice-face-${face.type}`}
    >
      {face.type === 'count' && face.count <= 6 ? (
        <Sign name="die" pips={face.count} />
      ) : (
        <Sign name="die">
          {face.type === 'count' ? (
            <CountPicture count={face.count} />
          ) : (
            <FacePicture face={face} />
          )}
        </Sign>
      )}
      <span>{text}</span>
      {status !== 'open' && (
        <span className="g-stone__mark">{status === 'ok' ? <IkonOnay /> : <IkonTekrar />}</span>
      )}
    </div>
  )
}

/** More pips than a die has: two rows of them. */
function CountPicture({ count }: { count: number }) {
  return Array.from({ length: count }, (_, at) => (
    <circle key={at} cx={(at % 4) * 15 - 22.5} cy={at < 4 ? -10 : 10} r={5.5} fill={SHEET_INK} />
  ))
}

/** A die that hasn't been rolled, or rolls. */
export function BlankDie({ isRolling }: { isRolling: boolean }) {
  const { t } = useTranslation()
  return (
    <div
      className={joinClasses('die-card', isRolling && 'is-rolling')}
      data-testid="yol-dice-blank"
    >
      <Sign name="die">
        <Stroke d="M-11 -9C-11 -24 11 -24 11 -9C11 1 0 0 0 9M0 21V21.1" width={7} />
      </Sign>
      <span>{t('ek.game2a.dice.blank')}</span>
    </div>
  )
}
