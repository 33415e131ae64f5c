import { toDegreeNote, totalLength } from '@tuvo/lessons'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import {
  Controls,
  FallingStones,
  GameArea,
  type GameProps,
  isTapRunPassed,
  ListenButton,
  notesToEvents,
  Prompt,
  rowsOfDegrees,
  StartButton,
  squaresPerBeat,
  useGamePlayer,
  useModel,
  useStoneRun,
  wasTooBusy,
} from '../../kit'
import { rainLanes, rainTargets } from './rules'

const WINDOW_MS = 200
const MIN_HIT = 0.7
/** How much slower the first try is, where the step begins with one. */
const PRACTICE = 1.6

/** The tune falls as stones; the child plays each as it lands in its hole. */
export default function RainGame({ env, play, config }: GameProps<'rain'>) {
  const { t } = useTranslation()
  const { windowMs = WINDOW_MS, minHit = MIN_HIT } = config
  const [isPractice, setIsPractice] = useState(config.practice === true)
  const [hasPractised, setHasPractised] = useState(false)
  const player = useGamePlayer(env)

  const squareSec = env.stepSec * (isPractice ? PRACTICE : 1)
  const beatSec = squaresPerBeat(env.stepSec, env.bpm) * squareSec
  const notes = play.map(toDegreeNote)
  const lengthSec = totalLength(notes) * squareSec
  const targets = rainTargets(play, squareSec)
  const lanes = rainLanes(targets)
  const shakers = () =>
    Array.from({ length: Math.ceil(lengthSec / beatSec - 1e-6) }, (_, beat) => ({
      drum: 'shaker' as const,
      at: beat * beatSec,
      dur: 0.1,
    }))
  const run = useStoneRun(env, {
    player,
    targets,
    beatSec,
    lengthSec,
    windowMs,
    sounds: shakers,
    onJudge(match) {
      setHasPractised(isPractice)
      setIsPractice(false)
      if (isPractice) return
      if (isTapRunPassed(match, minHit)) env.onOk()
      else env.onNo(t(wasTooBusy(match, minHit) ? 'e3b.rain.noMany' : 'e3b.rain.noLate'))
    },
  })
  const { hit, hits } = run.match
  const isJudged = run.phase === 'result'

  const model = useModel(env, player, () => notesToEvents(notes, env.stepSec), {
    run,
    glowsAsHelp: false,
  })
  const litNote = notes.findIndex((_, index) => model.isDisabled && player.isLit(index))
  const litIndex = litNote < 0 ? -1 : notes.slice(0, litNote).filter(({ d }) => d > 0).length

  const tap = (degree: number) => {
    player.touch(degree)
    run.tap(degree)
  }
  const prompt = () => {
    if (run.phase === 'count') return t('e3b.rain.ready')
    if (run.phase === 'run') return t('e3b.rain.go')
    if (hasPractised && isJudged) return t('e3b.rain.practiceDone')
    return isJudged ? t('e3b.rain.hits', { hits, total: targets.length }) : t('e3b.rain.prompt')
  }
  const startKey = isPractice ? 'startSlow' : isJudged ? 'again' : 'start'
  return (
    <GameArea
      kind="rain"
      facts={{
        ...run.facts,
        phase: player.isPlaying && !run.isLive ? 'example' : run.phase,
        speed: isPractice ? 'slow' : 'normal',
      }}
    >
      <Prompt testId="yol-rain-status">{prompt()}</Prompt>
      <FallingStones
        kind="rain"
        run={run}
        targets={targets}
        lanes={lanes}
        hit={hit}
        isJudged={isJudged}
        litIndex={litIndex}
        pads={{
          rows: rowsOfDegrees(env.rows, lanes),
          name: t('e3b.rain.prompt'),
          labelOf: (value) => t('e3b.rain.pad', { n: lanes.indexOf(value) + 1 }),
          testIdOf: (value) => `yol-rain-pad-${value}`,
          disabled: env.isDone,
          onTap: tap,
        }}
      />
      <Controls>
        <ListenButton model={model} isPrimary={false} testId="yol-rain-listen">
          {t('e3b.rain.listen')}
        </ListenButton>
        <StartButton env={env} run={run} disabled={model.isDisabled} testId="yol-rain-start">
          {t(`e3b.rain.${startKey}`)}
        </StartButton>
      </Controls>
    </GameArea>
  )
}
