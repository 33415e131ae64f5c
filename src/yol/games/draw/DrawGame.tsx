import { Sign } from '@tuvo/ui/drawing/games'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { IkonOynat } from '../../../components/ikon'
import { useScreenSize } from '../../../platform'
import {
  BandDot,
  Controls,
  DegreeBands,
  DrawnLine,
  evenNotes,
  GameArea,
  GameButton,
  type GameProps,
  type LinePoint,
  notesToEvents,
  Prompt,
  padValue,
  useGamePlayer,
  usePointerTrail,
} from '../../kit'
import { contourGhost, exampleLine, judgeDrawing, type Trace, traceToColumnRows } from './rules'
import './draw.css'

const NOTE_SEC = 0.5
const COLUMNS = 8

type Drawn = Trace & { isRight: boolean }

/** The child draws a tune with a finger, and hears what it has drawn. */
export default function DrawGame({ env, config }: GameProps<'draw'>) {
  const { t } = useTranslation()
  const { contour, steps: columns = COLUMNS, minTravel, endOn } = config
  const offered = config.degrees ?? env.rows.map(padValue).filter((degree) => degree > 0)
  const degrees = [...new Set(offered)].sort((a, b) => a - b)
  const endRow = endOn ? degrees.indexOf(endOn) : -1
  const rules = {
    contour,
    rowCount: degrees.length,
    minTravel,
    endRow: endRow < 0 ? undefined : endRow,
  }
  const [example] = useState(() => (env.isDone ? exampleLine(rules) : []))
  const [stroke, setStroke] = useState<readonly LinePoint[]>(example)
  const [result, setResult] = useState<Drawn | undefined>(() => {
    const trace = traceToColumnRows(example, columns, degrees.length)
    return trace && { ...trace, isRight: true }
  })
  const hasButtonsBeside = useScreenSize('low')
  const player = useGamePlayer(env)
  const isLocked = player.isPlaying || env.isDone
  const hasDrawing = stroke.length > 0 || result !== undefined

  const playRows = (rows: readonly number[], onEnd?: () => void) =>
    player.play(
      notesToEvents(evenNotes(rows.map((row) => degrees[row])), NOTE_SEC, { share: 0.85 }),
      onEnd,
    )
  const finish = (drawn: readonly LinePoint[]) => {
    const trace = traceToColumnRows(drawn, columns, degrees.length)
    if (!trace) {
      setStroke([])
      return env.onNo(t('ek.game2a.draw.short'))
    }
    const { rows, problem } = judgeDrawing(trace.rows, rules)
    setResult({ first: trace.first, rows, isRight: !problem })
    if (problem === 'shape') env.onNo(t(`ek.game2a.draw.shape.${contour}`))
    if (problem === 'end') env.onNo(t('ek.game2a.draw.end'))
    playRows(rows, problem ? undefined : env.onOk)
  }
  const clear = () => {
    setStroke([])
    setResult(undefined)
  }
  const trail = usePointerTrail<HTMLDivElement>(
    isLocked,
    {
      down(point) {
        setResult(undefined)
        setStroke([point])
      },
      move: (point) => setStroke((points) => [...points, point]),
      up: (point) => {
        const drawn = [...stroke, point]
        setStroke(drawn)
        finish(drawn)
      },
      cancel: clear,
    },
    { columns, rows: degrees.length },
  )

  const facts = {
    contour,
    rows: degrees.length,
    cols: columns,
    side: hasButtonsBeside,
    phase: env.isDone
      ? 'done'
      : player.isPlaying
        ? 'play'
        : stroke.length && !result
          ? 'draw'
          : 'idle',
    notes: result?.rows.map((row) => degrees[row]).join() ?? '',
    start: result?.first ?? '',
  }
  return (
    <GameArea kind="draw" squares={columns} facts={facts}>
      <Prompt testId="yol-draw-prompt">
        <span className="draw-prompt">
          <Sign name="contour" value={contour} />
          <span>
            {t(`ek.game2a.draw.prompt.${contour}`)}
            {endOn && ` ${t('ek.game2a.draw.endOn', { n: endOn === 8 ? 1 : endOn })}`}
          </span>
        </span>
      </Prompt>
      <DegreeBands
        degrees={[...degrees].reverse()}
        label={t('ek.game2a.draw.canvasAria')}
        glows={env.help >= 1 && !hasDrawing && !isLocked}
        testId="yol-draw-canvas"
        {...trail}
      >
        <svg viewBox="0 0 100 100" preserveAspectRatio="none" aria-hidden="true">
          {env.help >= 2 && !hasDrawing && (
            <path className="band-ghost" d={contourGhost(contour)} />
          )}
          <DrawnLine line={stroke} isFaded={result !== undefined} />
        </svg>
        {result?.rows.map((row, index) => (
          <BandDot
            key={index}
            degree={degrees[row]}
            x={(result.first + index + 0.5) / columns}
            row={degrees.length - 1 - row}
            state={player.isLit(index) ? 'lit' : result.isRight ? 'ok' : 'idle'}
            testId={`yol-draw-dot-${index}`}
          />
        ))}
      </DegreeBands>
      <Controls>
        <GameButton
          icon={<IkonOynat />}
          disabled={!result || isLocked}
          testId="yol-draw-play"
          onClick={() => result && playRows(result.rows)}
        >
          {t('ek.game.spotPlay')}
        </GameButton>
        <GameButton
          isPrimary={result !== undefined}
          disabled={isLocked || !hasDrawing}
          testId="yol-draw-again"
          onClick={clear}
        >
          {t('ek.game2a.draw.again')}
        </GameButton>
      </Controls>
    </GameArea>
  )
}
