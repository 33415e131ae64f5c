import { RHYTHM_MIN_HIT, RHYTHM_WINDOW_MS } from '@tuvo/lessons'
import { joinClasses } from '@tuvo/ui'
import { Sign } from '@tuvo/ui/drawing/games'
import { useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { REDUCED_MOTION, useMediaQuery } from '../../../platform'
import {
  BlockRail,
  Controls,
  GameArea,
  type GameProps,
  isTapRunPassed,
  ListenButton,
  PressPad,
  Prompt,
  padValue,
  rowForDegree,
  SoundBlock,
  StartButton,
  squaresPerBeat,
  useFrames,
  useGamePlayer,
  useMark,
  useModel,
  useStoneRun,
  wasTooBusy,
} from '../../kit'
import { rhythmCells, rhythmTargets } from './rules'
import './rhythm.css'

const CLICK_SEC = 0.08
const FIRST_CLICK = 88
const CLICK = 79
const PRESSED_MS = 120

/** A rhythm runs past as blocks; the child taps each with the line. */
export default function RhythmGame({ env, config }: GameProps<'rhythm'>) {
  const { t } = useTranslation()
  const { windowMs = RHYTHM_WINDOW_MS, minHit = RHYTHM_MIN_HIT } = config
  const isStill = useMediaQuery(REDUCED_MOTION)
  const track = useRef<HTMLDivElement>(null)
  /** The block under the line, where that only jumps. */
  const [now, setNow] = useState(-1)
  const [isPressed, setIsPressed] = useMark<true>(PRESSED_MS)
  const player = useGamePlayer(env)

  const cells = rhythmCells(config.pattern)
  const squares = cells.reduce((sum, { len }) => sum + len, 0)
  const lengthSec = squares * env.stepSec
  const beatSec = squaresPerBeat(env.stepSec, env.bpm) * env.stepSec
  const targets = rhythmTargets(cells, env.stepSec)
  const home = rowForDegree(env.rows, 1) ?? env.rows[0]
  const pad = home ? padValue(home) : 1

  const blocks = () =>
    cells.flatMap(({ from, len, isRest }, index) =>
      isRest ? [] : [{ d: pad, at: from * env.stepSec, dur: len * env.stepSec * 0.9, tag: index }],
    )
  const clicks = () =>
    Array.from({ length: Math.ceil(lengthSec / beatSec - 1e-6) }, (_, beat) => ({
      p: CLICK,
      at: beat * beatSec,
      dur: CLICK_SEC,
    }))
  const run = useStoneRun(env, {
    player,
    targets,
    beatSec,
    countSound: (beat) => ({
      p: beat === 0 ? FIRST_CLICK : CLICK,
      dur: CLICK_SEC,
      tag: `beat${beat}`,
    }),
    lengthSec,
    windowMs,
    sounds: clicks,
    onJudge(match) {
      if (isTapRunPassed(match, minHit)) env.onOk()
      else env.onNo(t(wasTooBusy(match, minHit) ? 'ek.game.rhythmNoMany' : 'ek.game.rhythmNoLate'))
    },
  })
  const { hit, hits } = run.match
  const isJudged = run.phase === 'result'
  const model = useModel(env, player, blocks, { run, glowsAsHelp: false })

  useFrames(run.isLive, () => {
    const square = (run.shownMs() ?? -1) / 1000 / env.stepSec
    const at = Math.min(squares, Math.max(0, isStill ? Math.floor(square) : square)) / squares
    track.current?.style.setProperty('--at', at.toFixed(4))
    if (isStill) setNow(cells.findIndex(({ from, len }) => from <= square && square < from + len))
  })
  const tap = () => {
    setIsPressed(true)
    player.touch(pad)
    run.tap(1)
  }
  const prompts = {
    idle: () => t('ek.game.rhythmPrompt'),
    count: () => t('ek.game.rhythmReady'),
    run: () => t('ek.game.rhythmGo'),
    result: () => t('ek.game.rhythmHits', { hits, total: targets.length }),
  }
  let block = -1
  return (
    <GameArea
      kind="rhythm"
      squares={squares}
      facts={{
        ...run.facts,
        phase: player.isPlaying && !run.isLive ? 'example' : run.phase,
      }}
    >
      <Prompt testId="yol-rhythm-status">{prompts[run.phase]()}</Prompt>
      <span className="g-pegs" aria-hidden="true">
        {[0, 1, 2, 3].map((beat) => (
          <i key={beat} className={joinClasses(player.isLit(`beat${beat}`) && 'is-now')} />
        ))}
      </span>
      <BlockRail ref={track} isRunning={run.isLive} testId="yol-rhythm-track">
        {cells.map(({ len, isRest }, index) => {
          if (!isRest) block += 1
          const isHit = !isRest && hit[block]
          const isMissed = !isRest && isJudged && !isHit
          return (
            <SoundBlock
              key={index}
              len={len}
              isRest={isRest}
              isLit={player.isLit(index) || (run.isLive && !isRest && index === now)}
              look={isHit ? 'hit' : isMissed ? 'miss' : undefined}
              testId={`yol-block-${index}`}
            />
          )
        })}
      </BlockRail>
      <PressPad
        label={t('ek.game.rhythmPad')}
        isPressed={isPressed}
        disabled={env.isDone}
        testId="yol-rhythm-pad"
        onPress={tap}
        sign={<Sign name="hold" />}
      />
      <Controls>
        <ListenButton model={model} isPrimary={false} testId="yol-rhythm-listen">
          {t('ek.game.rhythmListen')}
        </ListenButton>
        <StartButton env={env} run={run} disabled={model.isDisabled} testId="yol-rhythm-start">
          {t('ek.game.rhythmStart')}
        </StartButton>
      </Controls>
    </GameArea>
  )
}
