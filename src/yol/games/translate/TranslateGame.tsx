import { foldUpperHome, type TranslateLevel, totalLength } from '@tuvo/lessons'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import type { TextName } from '../../../i18n'
import {
  Controls,
  flows,
  GameArea,
  type GameEnv,
  type GameProps,
  MiniPad,
  notesToEvents,
  Prompt,
  Rounds,
  rowsOfDegrees,
  StoneRow,
  ToyButton,
  useEchoes,
  useGamePlayer,
  useMark,
} from '../../kit'
import type { StaffNoteView } from '../../kit/staff/StaffNote4f'
import { StaffView4f } from '../../kit/staff/StaffView4f'
import { buildStaffMap, writeNote } from '../../kit/staff/staffMap'
import { toTimedNotes } from '../../kit/staff/timedTune'
import { checkPadTap, checkStaffPick, type TranslateHint } from './rules'
import './translate.css'

type Writing = 'stones' | 'staff'

const SQUARE_SEC = 0.225
/** The last answer rings out before both writings are heard. */
const BEFORE_CHECK_MS = 900
const BETWEEN_MS = 350
const WRONG_MS = 800

type Reason = TextName<'e4f.translate.no'>
const pickTexts: Record<TranslateHint, Reason> = { higher: 'up', lower: 'down', length: 'length' }
const padTexts: Record<TranslateHint, Reason> = {
  higher: 'colorUp',
  lower: 'colorDown',
  length: 'length',
}

function HollowHead() {
  return (
    <svg className="g-icon" viewBox="0 0 24 24" aria-hidden="true">
      <ellipse
        cx="12"
        cy="12"
        rx="9"
        ry="6"
        transform="rotate(-20 12 12)"
        fill="none"
        stroke="currentColor"
        strokeWidth="3"
      />
    </svg>
  )
}

interface RoundProps {
  env: GameEnv
  level: TranslateLevel
  from: Writing
  scaleId: string
}

function TranslateRound({ env, level, from, scaleId }: RoundProps) {
  const { t } = useTranslation()
  const [map] = useState(() => buildStaffMap(env.rows, scaleId))
  const notes = toTimedNotes(level.tune)
  // Stones have the same lengths as on the grid: two squares are a quarter note.
  const stones = notes.map(({ d, long }) => ({ d, len: long ? 4 : 2 }))
  const lengthsCount = notes.some(({ long }) => long)
  const [position, setPosition] = useState(env.isDone ? notes.length : 0)
  const [isLong, setIsLong] = useState(false)
  const [wrong, setWrong] = useMark<Pick<StaffNoteView, 'step' | 'long'>>(WRONG_MS)
  const [isPraised, setIsPraised] = useState(false)
  const [sounding, setSounding] = useState<Writing>()
  const player = useGamePlayer(env)
  const echoes = useEchoes()
  const awaited = env.isDone ? undefined : notes[position]

  const hear = (writing: Writing, onEnd: () => void) => {
    setSounding(writing)
    player.play(notesToEvents(stones, SQUARE_SEC, { tag: (index) => writing + index }), onEnd)
  }
  const hearBoth = () =>
    hear('stones', () => player.soon(() => hear('staff', env.onOk), BETWEEN_MS))

  const accept = () => {
    echoes.answered()
    env.ctl.feedback('good')
    setWrong(undefined)
    setIsLong(false)
    setIsPraised(true)
    setPosition(position + 1)
    if (position === notes.length - 1) player.soon(hearBoth, BEFORE_CHECK_MS)
  }
  const refuse = (text: Reason) => {
    setIsPraised(false)
    env.onNo(t(`e4f.translate.no.${text}`))
  }
  const pickStep = (step: number) => {
    if (!awaited) return
    const hint = checkStaffPick(map, awaited, step, isLong, lengthsCount)
    if (hint && echoes.isEcho()) return
    if (hint) {
      setWrong({ step, long: isLong })
      return refuse(pickTexts[hint])
    }
    player.touch(awaited.d)
    accept()
  }
  const tapPad = (degree: number) => {
    if (!awaited) return
    player.touch(degree)
    const hint = checkPadTap(awaited, degree, isLong, lengthsCount)
    if (!hint) accept()
    else if (!echoes.isEcho()) refuse(padTexts[hint])
  }

  const column = (index: number): StaffNoteView => {
    const written = writeNote(map, notes[index])
    if (player.isLit(`staff${index}`)) return { ...written, state: 'now' }
    if (index < position) return { ...written, state: 'ok' }
    if (from === 'staff') return { ...written, state: index === position ? 'now' : 'idle' }
    if (index === position && wrong) return { ...wrong, state: 'no' }
    return { step: null, long: false, state: 'idle' }
  }
  const stoneState = (index: number) => {
    if (player.isLit(`stones${index}`)) return 'lit'
    return index < position ? 'ok' : index === position ? 'sel' : 'idle'
  }
  const prompt = () => {
    if (sounding) return t(`e4f.translate.${sounding}Playing`)
    if (position === notes.length) return t('e4f.translate.checking')
    return isPraised ? t('e4f.translate.ok') : undefined
  }
  const task = [
    t(from === 'staff' ? 'e4f.translate.promptStaff' : 'e4f.translate.promptStones'),
    lengthsCount && t('e4f.translate.promptLonger'),
  ]
  const litStone = notes.find((_, index) => player.isLit(`stones${index}`))

  return (
    <GameArea
      kind="translate"
      isTall
      squares={totalLength(stones)}
      facts={{ from, position, sounding }}
    >
      <Prompt task={task.filter(Boolean).join(' ')} testId="yol-translate-status">
        {prompt()}
      </Prompt>
      {from === 'stones' && (
        <StoneRow
          on="rail"
          name={t('e4f.translate.stonesRow')}
          notes={stones}
          stateOf={stoneState}
          labelOf={(index) => t('e4f.translate.stone', { n: foldUpperHome(notes[index].d) })}
          testId="yol-translate-stones"
        />
      )}
      <div className="staff-desk">
        <StaffView4f
          map={map}
          notes={notes.map((_, index) => column(index))}
          hints={level.hint || env.help >= 2}
          active={awaited && position}
          onPick={from === 'stones' ? pickStep : undefined}
          disabled={!awaited}
          label={t('e4f.translate.staffRow')}
          testId="yol-translate-staff"
        />
        {from === 'staff' && (
          <MiniPad
            again="each"
            rows={rowsOfDegrees(env.rows, map.degrees)}
            glow={env.help >= 2 ? awaited?.d : undefined}
            lit={litStone?.d}
            name={t('e4f.translate.promptStaff')}
            labelOf={(value) => t('e4f.common.pad', { n: foldUpperHome(value) })}
            disabled={!awaited}
            onTap={tapPad}
          />
        )}
      </div>
      <Controls>
        {lengthsCount && (
          <ToyButton
            className="rv-btn game-btn"
            aria-pressed={isLong}
            disabled={!awaited}
            testId="yol-translate-long"
            onPress={() => setIsLong(!isLong)}
          >
            <HollowHead />
            <span>{t('e4f.translate.long')}</span>
          </ToyButton>
        )}
      </Controls>
    </GameArea>
  )
}

/** The same tune in two writings: the child turns stones into notes, or notes into stones. */
export default function TranslateGame({ env, config, pack }: GameProps<'translate'>) {
  return (
    <Rounds env={env} flow={flows.translate} rounds={config.levels}>
      {(env, level) => (
        <TranslateRound
          env={env}
          level={level}
          from={level.from ?? config.from ?? 'stones'}
          scaleId={pack.scaleId}
        />
      )}
    </Rounds>
  )
}
