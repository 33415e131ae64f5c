import { useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useGameAudio } from '../../../audio'
import { REDUCED_MOTION, useMediaQuery } from '../../../platform'
import {
  Controls,
  GameArea,
  type GameProps,
  MachineButton,
  Prompt,
  useFrames,
  useSoundCheck,
  useStepSequencer,
} from '../../kit'
import { changeZones, isBeside, isInZone, matchStartBpm, middleOfZone } from './rules'
import { SpeedLever } from './SpeedLever'
import { TrainLane } from './TrainLane'

const BPM = 100
const STEPS = 4
const HIT_SEC = 0.2
/** After this many wrong beats in a row Zunu gives a hint. */
const PATIENCE = 12

/** The child drives a train by a lever: beside Zunu's, or first faster and then slower. */
export function TempoLever({ env, config }: Pick<GameProps<'tempo'>, 'env' | 'config'>) {
  const { t } = useTranslation()
  const { task, bpm: target = BPM, tol, start: from = BPM, order } = config
  const isMatch = task === 'match'
  const need = config.hold ?? (isMatch ? 8 : 4)
  const zones = isMatch ? [] : changeZones(from, order)
  const lastZone = Math.max(0, zones.length - 1)
  const [bpm, setBpm] = useState(() => {
    if (env.isDone) return isMatch ? target : middleOfZone(zones[lastZone])
    return isMatch ? matchStartBpm(target) : from
  })
  const [streak, setStreak] = useState(0)
  const [zoneIndex, setZoneIndex] = useState(env.isDone ? lastZone : 0)
  const wrongBeats = useRef(0)
  const isStill = useMediaQuery(REDUCED_MOTION)
  const ownLane = useRef<HTMLDivElement>(null)
  const zunuLane = useRef<HTMLDivElement>(null)
  const ride = useRef({ lastMs: 0, own: 0, zunu: 0 })
  const zone = zones[zoneIndex]

  const judgeBeat = () => {
    const isGood = isMatch ? isBeside(bpm, target, tol) : isInZone(bpm, zone)
    wrongBeats.current = isGood ? 0 : wrongBeats.current + 1
    const reached = isGood ? streak + 1 : 0
    setStreak(reached)
    if (reached >= need) {
      if (zoneIndex < zones.length - 1) {
        setZoneIndex(zoneIndex + 1)
        return setStreak(0)
      }
      stop()
      return env.onOk()
    }
    if (wrongBeats.current < PATIENCE) return
    wrongBeats.current = 0
    if (!isMatch) return env.onNo(t('e3b.tempo.noChange'))
    env.onNo(t(bpm < target ? 'e3b.tempo.noMatchFast' : 'e3b.tempo.noMatchSlow'))
  }
  // Zunu's train and the child's sound at the same time, so each needs its own player.
  const ownAudio = useGameAudio()
  const ownTrain = useStepSequencer(isMatch ? { ...env, audio: ownAudio } : env, {
    steps: STEPS,
    stepSec: () => 60 / bpm,
    soundsAt: () => [{ drum: 'clap', at: 0, dur: HIT_SEC }],
    onStep: isMatch ? undefined : judgeBeat,
  })
  const zunuTrain = useStepSequencer(env, {
    steps: STEPS,
    stepSec: () => 60 / target,
    soundsAt: () => [{ drum: 'kick', at: 0, dur: HIT_SEC }],
    onStep: judgeBeat,
  })
  const isRunning = isMatch ? zunuTrain.isRunning : ownTrain.isRunning
  const stop = () => {
    ownTrain.stop()
    if (isMatch) zunuTrain.stop()
  }
  const sound = useSoundCheck()
  const start = () => {
    wrongBeats.current = 0
    ride.current = { lastMs: performance.now(), own: 0, zunu: 0 }
    setStreak(0)
    setZoneIndex(0)
    if (isMatch) zunuTrain.start()
    ownTrain.start()
  }

  useFrames(isRunning && !isStill, () => {
    const at = ride.current
    const now = performance.now()
    const minutes = (now - at.lastMs) / 60000
    ride.current = { lastMs: now, own: at.own + minutes * bpm, zunu: at.zunu + minutes * target }
    ownLane.current?.style.setProperty('--beats', (ride.current.own % 1).toFixed(3))
    zunuLane.current?.style.setProperty('--beats', (ride.current.zunu % 1).toFixed(3))
  })
  const status = () => {
    if (sound.isSilent) return t('e4c.noAudio')
    if (!isRunning || streak === 0) return t('e3b.tempo.bpm', { bpm })
    return t(isMatch ? 'e3b.tempo.beats' : 'e3b.tempo.hold', { n: streak, total: need })
  }
  const prompt = isMatch
    ? 'e3b.tempo.matchPrompt'
    : zone.way === 'slower'
      ? 'e3b.tempo.changeSlower'
      : 'e3b.tempo.changeFaster'
  return (
    <GameArea
      kind="tempo"
      facts={{
        task,
        running: isRunning,
        bpm,
        target: isMatch ? target : undefined,
        streak,
        zone: zoneIndex,
        zones: zones.map(({ way, min, max }) => `${way}:${min}-${max}`).join(),
      }}
    >
      <Prompt testId="yol-tempo-prompt">{t(prompt)}</Prompt>
      <div className="tempo-lanes">
        {isMatch && (
          <TrainLane
            ref={zunuLane}
            name={t('e3b.tempo.zunuTrain')}
            paint="var(--g-sky)"
            lamp={zunuTrain.step}
            testId="yol-tempo-zunu"
          />
        )}
        <TrainLane
          ref={ownLane}
          name={t('e3b.tempo.yourTrain')}
          paint="var(--g-honey)"
          lamp={ownTrain.step}
          testId="yol-tempo-child"
        />
      </div>
      <SpeedLever bpm={bpm} zone={zone} disabled={env.isDone} onChange={setBpm} />
      <p className="tempo-status" role="status" data-testid="yol-tempo-status">
        {status()}
      </p>
      <Controls>
        <MachineButton
          machine={{ isRunning, start: () => sound.whenSounding(start), stop }}
          glows={env.help >= 1 && !isRunning}
          disabled={env.isDone}
          testId="yol-tempo-start"
        >
          {t(isRunning ? 'e3b.tempo.stop' : 'e3b.tempo.start')}
        </MachineButton>
      </Controls>
    </GameArea>
  )
}
