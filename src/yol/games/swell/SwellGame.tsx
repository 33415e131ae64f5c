import { joinClasses, stoneClass } from '@tuvo/ui'
import { Sign } from '@tuvo/ui/drawing/games'
import { type CSSProperties, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { IkonOynat } from '../../../components/ikon'
import {
  Controls,
  DegreeBands,
  DegreeNumber,
  DrawnLine,
  evenNotes,
  GameArea,
  GameButton,
  type GameProps,
  type LinePoint,
  MiniPad,
  notesToEvents,
  Prompt,
  rowsOfDegrees,
  useGamePlayer,
  usePointerTrail,
  useStepSequencer,
} from '../../kit'
import { exampleLine, judgeSwellShape, levelToVelocity, traceToLevels } from './rules'
import './swell.css'

const NOTE_SEC = 0.45
const SHARE = 0.9
const OWN_LENGTH = 4
const EVEN_LEVEL = 0.5
const KEY_ROWS = 6

const unique = (degrees: readonly number[]) => [...new Set(degrees)].sort((a, b) => a - b)

/** The child draws how loud each note of a tune is. */
export default function SwellGame({ env, config }: GameProps<'swell'>) {
  const { t } = useTranslation()
  const { shape, degrees, own: isOwn = false, len = OWN_LENGTH } = config
  const [ownTune, setOwnTune] = useState<readonly number[]>(() =>
    env.isDone ? degrees.slice(0, len) : [],
  )
  const [line, setLine] = useState<readonly LinePoint[]>(() =>
    env.isDone ? exampleLine(shape) : [],
  )
  const [levels, setLevels] = useState<readonly number[] | undefined>()
  const [isDrawing, setIsDrawing] = useState(false)
  const player = useGamePlayer(env)

  const tune = isOwn ? ownTune : degrees
  const missing = isOwn ? len - ownTune.length : 0
  const isEcho = shape === 'echo'
  const notes = isEcho && missing === 0 ? [...tune, ...tune] : tune
  const columns = isEcho ? 2 * (tune.length + missing) : tune.length + missing
  const places = missing > 0 ? len : columns
  const isBusy = player.isPlaying || env.isDone
  const isLocked = isBusy || missing > 0

  /** The tune goes round as long as the finger draws. */
  const guide = useStepSequencer(env, {
    steps: Math.max(1, notes.length),
    stepSec: () => NOTE_SEC,
    soundsAt(step) {
      const p = player.pitchOf(notes[step])
      const vel = levelToVelocity(EVEN_LEVEL)
      return p === undefined ? [] : [{ p, at: 0, dur: NOTE_SEC * SHARE, vel }]
    },
  })
  const play = (drawn: readonly number[] | undefined, onEnd?: () => void) => {
    const passSec = notes.length * NOTE_SEC
    const passes = drawn && !isEcho ? 2 : 1
    const pass = (from: number) =>
      notesToEvents(evenNotes(notes), NOTE_SEC, { from, share: SHARE }).map((sound, column) => ({
        ...sound,
        vel: drawn && levelToVelocity(drawn[column]),
      }))
    const all = Array.from({ length: passes }, (_, index) => pass(index * passSec)).flat()
    player.play(all, { lengthSec: passes * passSec, onEnd })
  }
  const clear = () => {
    guide.stop()
    setIsDrawing(false)
    setLine([])
    setLevels(undefined)
  }
  const finish = (drawn: readonly LinePoint[]) => {
    guide.stop()
    const read = traceToLevels(drawn, columns)
    if (!read) {
      clear()
      return env.onNo(t('e3a.swell.short'))
    }
    setLine(drawn)
    setLevels(read)
    setIsDrawing(false)
    const problem = judgeSwellShape(read, shape)
    if (problem) env.onNo(t(`e3a.swell.no.${problem === 'flat' ? 'flat' : shape}`))
    play(read, problem ? undefined : env.onOk)
  }
  const trail = usePointerTrail<HTMLDivElement>(
    isLocked,
    {
      down(point) {
        setLine([point])
        setLevels(undefined)
        setIsDrawing(true)
        guide.start()
      },
      move: (point) => setLine((points) => [...points, point]),
      up: (point) => finish([...line, point]),
      cancel: clear,
    },
    { columns, rows: KEY_ROWS },
  )
  const pick = (degree: number) => {
    player.touch(degree)
    if (missing > 0) setOwnTune([...ownTune, degree])
  }

  const hasDrawing = line.length > 0 || levels !== undefined
  return (
    <GameArea
      kind="swell"
      facts={{
        shape,
        cols: columns,
        phase: env.isDone ? 'done' : player.isPlaying ? 'play' : isDrawing ? 'draw' : 'idle',
        levels: levels?.map((level) => level.toFixed(2)).join() ?? '',
      }}
    >
      <Prompt testId="yol-swell-prompt">{t(`e3a.swell.prompt.${shape}`)}</Prompt>
      {isOwn && (
        <div className="swell-own" data-tune={ownTune.join()} data-testid="yol-swell-own">
          {missing > 0 && (
            <>
              <b>{t('e3a.swell.ownPrompt', { n: len })}</b>
              <MiniPad
                rows={rowsOfDegrees(env.rows, unique(degrees))}
                disabled={isBusy}
                labelOf={(degree) => String(degree === 8 ? 1 : degree)}
                testIdOf={(degree) => `yol-swell-pick-${degree}`}
                onTap={pick}
              />
            </>
          )}
        </div>
      )}
      <div
        className={joinClasses('swell-board', missing > 0 && 'is-off')}
        style={{ '--columns': places } as CSSProperties}
      >
        <DegreeBands
          degrees={[]}
          label={t('e3a.swell.canvasAria')}
          glows={env.help >= 1 && !hasDrawing && !isLocked}
          testId="yol-swell-canvas"
          {...trail}
        >
          <span className="swell-end is-loud">
            <Sign name="loudness" value={3} />
            {t('e3a.swell.loud')}
          </span>
          <span className="swell-end is-soft">
            {t('e3a.swell.soft')}
            <Sign name="loudness" value={1} />
          </span>
          {Array.from({ length: columns - 1 }, (_, column) => (
            <i
              key={column}
              className={joinClasses(
                'swell-line',
                isEcho && column + 1 === columns / 2 && 'is-half',
              )}
              style={{ left: `${((column + 1) / columns) * 100}%` }}
            />
          ))}
          <svg viewBox="0 0 100 100" preserveAspectRatio="none" aria-hidden="true">
            <DrawnLine line={line} isFaded={levels !== undefined} />
          </svg>
        </DegreeBands>
        <div className="swell-notes">
          {Array.from({ length: places }, (_, column) => {
            const degree = notes[column]
            const isLit = player.isLit(column) || guide.step === column
            return (
              <span key={column} className="swell-place">
                {degree !== undefined && (
                  <i
                    className={joinClasses(stoneClass(degree), 'swell-note', isLit && 'is-lit')}
                    style={{ '--level': levels?.[column] ?? EVEN_LEVEL } as CSSProperties}
                    data-testid={`yol-swell-note-${column}`}
                  >
                    <DegreeNumber degree={degree} />
                  </i>
                )}
              </span>
            )
          })}
        </div>
      </div>
      <Controls isOneLine>
        <GameButton
          icon={<IkonOynat />}
          isPrimary
          disabled={isLocked}
          testId="yol-swell-play"
          onClick={() => play(levels)}
        >
          {t(levels ? 'e3a.common.play' : 'e3a.common.listen')}
        </GameButton>
        <GameButton disabled={isBusy || !hasDrawing} testId="yol-swell-again" onClick={clear}>
          {t('e3a.common.again')}
        </GameButton>
        {isOwn && (
          <GameButton
            disabled={isBusy || ownTune.length === 0}
            testId="yol-swell-own-clear"
            onClick={() => {
              setOwnTune([])
              clear()
            }}
          >
            {t('e3a.swell.ownClear')}
          </GameButton>
        )}
      </Controls>
    </GameArea>
  )
}
