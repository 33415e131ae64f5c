import { joinClasses } from '@tuvo/ui'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { IkonOynat } from '../../../components/ikon'
import {
  Controls,
  GameArea,
  GameButton,
  type GameProps,
  type GameSound,
  Prompt,
  useGamePlayer,
  useOneShot,
  usePointerTrail,
} from '../../kit'
import { PaintTrack } from './PaintTrack'
import {
  exampleStrokes,
  expectedPaintRuns,
  judgePaint,
  type PaintSound,
  type PaintStroke,
  paintedSounds,
  strokeCells,
} from './rules'
import './paint.css'

const SQUARE_SEC = 0.35
const SQUARES = 8
const SHARE = 0.9
const PASSES = 3
/** How long the game waits before it judges: the child may want to paint more. */
const JUDGE_MS = 1100

/** How far a stroke has come, whichever way the finger goes. */
const widened = ({ from, to } = { from: 1, to: 0 }, x: number) => ({
  from: Math.min(from, x),
  to: Math.max(to, x),
})

/** A rhythm painted with a finger: a long drag is a long sound, a tap a short one. */
export default function PaintGame({ env, config }: GameProps<'paint'>) {
  const { t } = useTranslation()
  const { steps = SQUARES, pattern, count, rest = false, startOnOne, degree = 1, drum } = config
  const [strokes, setStrokes] = useState<readonly PaintStroke[]>(() =>
    env.isDone ? exampleStrokes(config) : [],
  )
  const [live, setLive] = useState<{ from: number; to: number }>()
  /**
   * How many strokes there were when the wait for the judgement began; nothing while a finger
   * paints.
   */
  const [waiting, setWaiting] = useState<number>()
  const [isRight, setIsRight] = useState(false)
  const player = useGamePlayer(env)
  const sounds = paintedSounds(strokes, steps)
  const example = pattern && expectedPaintRuns(pattern, rest)
  const isLocked = isRight || env.isDone
  const passSec = steps * SQUARE_SEC
  const problem = judgePaint(sounds, steps, config)

  const play = (row: string, played: readonly PaintSound[], passes: number, onEnd?: () => void) => {
    const pass = (from: number) =>
      played.map(({ start, len }, index): GameSound => {
        const sound = { at: from + start * SQUARE_SEC, tag: `${row}${index}` }
        return drum
          ? { ...sound, drum, dur: SQUARE_SEC }
          : { ...sound, d: degree, dur: len * SQUARE_SEC * SHARE }
      })
    const all = Array.from({ length: passes }, (_, index) => pass(index * passSec)).flat()
    player.play(all, { lengthSec: passes * passSec, onEnd })
  }
  const judge = () => {
    setWaiting(undefined)
    if (problem) return env.onNo(t(`e3a.paint.no.${problem}`))
    setIsRight(true)
    play('mine', sounds, 1, env.onOk)
  }
  // With too few sounds the child has only begun: the game waits while they play.
  const judgeMs = problem === 'few' ? PASSES * passSec * 1000 : JUDGE_MS
  useOneShot(waiting === undefined ? undefined : judgeMs, judge, waiting)

  const trail = usePointerTrail<HTMLDivElement>(
    isLocked,
    {
      down({ x }) {
        setWaiting(undefined)
        setLive({ from: x, to: x })
        if (drum) player.drum(drum)
        else player.touch(degree)
      },
      move: ({ x }) => setLive((before) => widened(before, x)),
      up({ x }) {
        const { from, to } = widened(live, x)
        const painted = [...strokes, strokeCells(from, to, steps)]
        setLive(undefined)
        setStrokes(painted)
        setWaiting(painted.length)
        play('mine', paintedSounds(painted, steps), PASSES)
      },
      cancel() {
        setLive(undefined)
        if (strokes.length > 0) setWaiting(strokes.length)
      },
    },
    { columns: steps },
  )
  const clear = () => {
    setWaiting(undefined)
    player.stop()
    setStrokes([])
  }

  const rules = [
    t('e3a.paint.how'),
    pattern && t('e3a.paint.pattern'),
    count && !pattern && t('e3a.paint.count', { n: count }),
    rest && t('e3a.paint.rest'),
    startOnOne && t('e3a.paint.startOnOne'),
  ]
  const liveCells = live && strokeCells(live.from, live.to, steps)
  const shared = { steps, degree: drum ? undefined : degree }
  return (
    <GameArea
      kind="paint"
      squares={steps}
      unit={1}
      facts={{
        steps,
        phase: isLocked ? 'done' : player.isPlaying ? 'play' : 'idle',
        sounds: sounds.map(({ start, len }) => `${start}:${len}`).join(),
      }}
    >
      <Prompt testId="yol-paint-prompt">{rules.filter(Boolean).join(' ')}</Prompt>
      {example && (
        <div
          className="paint-model"
          role="group"
          aria-label={t('e3a.paint.model')}
          data-testid="yol-paint-model"
        >
          <b>{t('e3a.paint.model')}</b>
          <PaintTrack {...shared} sounds={example} isLit={(i) => player.isLit(`model${i}`)} />
        </div>
      )}
      <div
        className={joinClasses(
          'g-tray paint-tray',
          env.help >= 1 && sounds.length === 0 && !isLocked && 'rv-yol-glow',
        )}
      >
        <PaintTrack
          {...shared}
          {...trail}
          className="is-open"
          role="application"
          aria-label={t('e3a.paint.trackAria')}
          tabIndex={0}
          sounds={sounds}
          live={liveCells && { start: liveCells.start, len: liveCells.end - liveCells.start + 1 }}
          isLit={(i) => player.isLit(`mine${i}`)}
          data-testid="yol-paint-track"
          testIdOf={(piece, index) => `yol-paint-${piece}-${index}`}
        />
      </div>
      <Controls>
        {example && (
          <GameButton
            icon={<IkonOynat />}
            isPrimary={sounds.length === 0}
            disabled={isLocked || player.isPlaying}
            testId="yol-paint-model-play"
            onClick={() => play('model', example, 1)}
          >
            {t('e3a.paint.listenModel')}
          </GameButton>
        )}
        <GameButton
          icon={<IkonOynat />}
          isPrimary={sounds.length > 0 || !example}
          disabled={isLocked || player.isPlaying || sounds.length === 0}
          testId="yol-paint-play"
          onClick={() => play('mine', sounds, PASSES)}
        >
          {t('e3a.common.play')}
        </GameButton>
        <GameButton
          disabled={isLocked || (strokes.length === 0 && !player.isPlaying)}
          testId="yol-paint-clear"
          onClick={clear}
        >
          {t('e3a.common.clear')}
        </GameButton>
      </Controls>
    </GameArea>
  )
}
