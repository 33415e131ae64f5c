import { type CountinLevel, expandLevels } from '@tuvo/lessons'
import { joinClasses } from '@tuvo/ui'
import { Sign } from '@tuvo/ui/drawing/games'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { IkonOnay, IkonTekrar } from '../../../components/ikon'
import {
  Controls,
  flows,
  GameArea,
  type GameEnv,
  type GameProps,
  type GameSound,
  PressPad,
  Prompt,
  Rounds,
  StartButton,
  useGamePlayer,
  useMark,
  useSeenTime,
  useSoundCheck,
  useTapRun,
} from '../../kit'
import { type CountinScore, countinWindowMs, scoreCountin } from './rules'
import './countin.css'

const SLOWEST_BPM = 50
const FASTEST_BPM = 140
const PLAIN_BPM = 80
const HELD_BEATS = 3
const PRESSED_MS = 120

/** Four claps, and then the child keeps the beat: in on one, out on the last. */
export default function CountinGame({ env, config }: GameProps<'countin'>) {
  return (
    <Rounds env={env} flow={flows.meter} rounds={expandLevels(config)}>
      {(env, level, index) => <CountinRound env={env} level={level} isFirst={index === 0} />}
    </Rounds>
  )
}

interface CountinRoundProps {
  env: GameEnv
  level: CountinLevel
  isFirst: boolean
}

function CountinRound({ env, level, isFirst }: CountinRoundProps) {
  const { t } = useTranslation()
  const { beats = 4, keep = 8, hold = false } = level
  const isUsual = env.bpm >= SLOWEST_BPM && env.bpm <= FASTEST_BPM
  const bpm = level.bpm ?? (isUsual ? env.bpm : PLAIN_BPM)
  const beatMs = Math.round(60_000 / bpm)
  const beatSec = beatMs / 1000
  const { windowMs } = useSeenTime(countinWindowMs(beatMs))
  const heldBeats = hold ? HELD_BEATS : 1
  const [score, setScore] = useState<CountinScore>()
  const [isPressed, setIsPressed] = useMark<true>(PRESSED_MS)
  const player = useGamePlayer(env)
  const sound = useSoundCheck()

  /** A drum on every beat, home and fifth in turn, and home at the end. */
  const band = (): GameSound[] =>
    Array.from({ length: keep }, (_, beat) => {
      const isLast = beat === keep - 1
      const at = beat * beatSec
      const note = { at, dur: (isLast ? heldBeats : 1) * beatSec * 0.9, tag: `beat${beat}` }
      const fifth = player.pitchOf(5) === undefined ? 1 : 5
      const d = isLast || beat % 4 === 0 ? 1 : fifth
      const drum: GameSound = { drum: 'kick', at, dur: beatSec * 0.5, tag: `beat${beat}` }
      return isLast || beat % 2 === 0 ? [drum, { d, ...note }] : [drum]
    }).flat()
  const judge = (taps: readonly { ms: number }[]) =>
    scoreCountin(
      taps.map(({ ms }) => ms),
      keep,
      beatMs,
      windowMs,
    )
  const run = useTapRun(env, {
    player,
    beatSec,
    countIn: beats,
    countSound: (beat) => ({ drum: 'clap', dur: beatSec * 0.9, tag: `count${beat}` }),
    lengthSec: (keep - 1 + heldBeats) * beatSec,
    windowMs,
    // Touches during the count are judged, too, to tell a child who comes in too soon.
    earlyMs: beats * beatMs,
    sounds: band,
    worthOf(taps) {
      const { hit, problem } = judge(taps)
      return hit.filter(Boolean).length - (problem ? keep : 0)
    },
    onJudge(taps) {
      const scored = judge(taps)
      setScore(scored)
      if (scored.problem) env.onNo(t(`e4c.countin.no.${scored.problem}`))
      else env.onOk()
    },
  })
  const start = () =>
    sound.whenSounding(() => {
      setScore(undefined)
      run.start()
    })
  const tap = () => {
    setIsPressed(true)
    run.tap(1)
  }
  const prompt = () => {
    if (sound.isSilent) return t('e4c.noAudio')
    if (run.phase === 'count') return t('e4c.countin.counting')
    if (run.phase === 'run') return t('e4c.countin.go')
    if (score?.problem) return t(`e4c.countin.no.${score.problem}`)
    return isFirst || env.isDone ? undefined : t('e4c.levelUp')
  }
  const count = [...Array(beats).keys()].find((beat) => player.isLit(`count${beat}`))
  return (
    <GameArea
      kind="countin"
      squares={keep * 2 + (hold ? 1.5 : 0)}
      facts={{
        phase: run.phase,
        zero: run.zeroMs ?? 0,
        beat: beatMs,
        window: windowMs,
        keep,
        beats,
        hold,
        bpm,
      }}
    >
      <Prompt
        task={t(hold ? 'e4c.countin.promptHold' : 'e4c.countin.prompt')}
        testId="yol-countin-status"
      >
        {prompt()}
      </Prompt>
      <ol
        className="g-pegs countin-lights"
        aria-label={t('e4c.countin.lights')}
        data-testid="yol-countin-lights"
      >
        {Array.from({ length: beats }, (_, beat) => (
          <li
            key={beat}
            className={joinClasses(
              beat === count && 'is-now',
              (run.phase === 'run' || (count !== undefined && beat < count)) && 'is-done',
            )}
          >
            {beat + 1}
          </li>
        ))}
      </ol>
      <ol className="game-row g-rail countin-beats" data-testid="yol-countin-beats">
        {Array.from({ length: keep }, (_, beat) => {
          const isLast = beat === keep - 1
          return (
            <li
              key={beat}
              className={joinClasses(
                player.isLit(`beat${beat}`) && 'is-now',
                isLast && hold && 'is-hold',
                score && (score.hit[beat] ? 'is-good' : 'is-miss'),
              )}
              data-testid={`yol-countin-beat-${beat}`}
            >
              {score ? (
                score.hit[beat] ? (
                  <IkonOnay />
                ) : (
                  <IkonTekrar />
                )
              ) : (
                (beat === 0 && t('e4c.countin.one')) || (isLast && t('e4c.countin.end'))
              )}
            </li>
          )
        })}
      </ol>
      <PressPad
        label={t('e4c.countin.pad')}
        isPressed={isPressed}
        disabled={env.isDone}
        testId="yol-countin-pad"
        onPress={tap}
        sign={<Sign name="clap" />}
      />
      <Controls>
        <StartButton env={env} run={run} testId="yol-countin-start" onStart={start}>
          {t(score || !isFirst ? 'e4c.again' : 'e4c.start')}
        </StartButton>
      </Controls>
    </GameArea>
  )
}
