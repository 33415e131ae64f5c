import { layersSolution, totalLength } from '@tuvo/lessons'
import { joinClasses } from '@tuvo/ui'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import type { TimedSound } from '../../../audio'
import { IkonOnay } from '../../../components/ikon'
import {
  Controls,
  GameArea,
  type GameProps,
  GameStone,
  MachineButton,
  octaveSteps,
  Prompt,
  rowForDegree,
  SlotPlace,
  ToyButton,
  useStepSequencer,
} from '../../kit'
import { emptyLane, missingInLane, noteStarts, paintLaneSlot } from './rules'
import './layers.css'

const SHARE = 0.9
const HIT_SEC = 0.2
const TOUCH_SEC = 0.6

const LAYERS = ['melody', 'bass', 'beat'] as const
type Layer = (typeof LAYERS)[number]

/** The child writes a bass under a tune, while both go round. */
export default function LayersGame({ env, play, config }: GameProps<'layers'>) {
  const { t } = useTranslation()
  const { bass, slots, beat: hasBeat = false } = config
  const [lane, setLane] = useState(() => (env.isDone && layersSolution(config)) || emptyLane(slots))
  const [brush, setBrush] = useState(bass[0] ?? 1)
  const [isOn, setIsOn] = useState<Record<Layer, boolean>>({
    melody: true,
    bass: true,
    beat: false,
  })
  const [passes, setPasses] = useState(0)
  const layers = LAYERS.filter((layer) => layer !== 'beat' || hasBeat)
  const melody = noteStarts(play)
  const steps = totalLength(melody)
  const slotSteps = Math.max(1, Math.ceil(steps / slots))

  const pitchOf = (degree: number) => rowForDegree(env.rows, degree)?.p
  const bassPitchOf = (degree: number) => {
    const p = pitchOf(degree)
    return p === undefined ? undefined : p - octaveSteps(env.system)
  }
  const note = (p: number | undefined, length: number): TimedSound[] =>
    p === undefined ? [] : [{ p, at: 0, dur: length * env.stepSec * SHARE }]

  const beatAt = (step: number): TimedSound[] => {
    if (step === 0) return [{ drum: 'kick', at: 0, dur: HIT_SEC }]
    return step === slotSteps / 2 ? [{ drum: 'shaker', at: 0, dur: HIT_SEC }] : []
  }

  const judge = () => {
    setPasses(passes + 1)
    const missing = missingInLane(lane, config)
    if (missing) return env.onNo(t(missing.key, missing.values))
    if (!isOn.melody || !isOn.bass) return env.onNo(t('e2b.layers.hintLayers'))
    machine.stop()
    env.onOk()
  }
  const machine = useStepSequencer(env, {
    steps,
    stepSec: () => env.stepSec,
    soundsAt(step) {
      const sung = isOn.melody ? melody.find(({ d, start }) => d > 0 && start === step) : undefined
      const within = step % slotSteps
      const degree = isOn.bass && within === 0 ? lane[step / slotSteps] : 0
      return [
        ...(sung ? note(pitchOf(sung.d), sung.len) : []),
        ...(degree ? note(bassPitchOf(degree), slotSteps) : []),
        ...(isOn.beat ? beatAt(within) : []),
      ]
    },
    onPass: judge,
  })

  /** While the tune goes round, a stone is heard when its turn comes. */
  const preview = (degree: number) => {
    const p = bassPitchOf(degree)
    if (p !== undefined && !machine.isRunning) env.audio.preview(p, env.system, { dur: TOUCH_SEC })
  }
  const paint = (slot: number) => {
    const painted = paintLaneSlot(lane, slot, brush)
    setLane(painted)
    if (painted[slot]) preview(brush)
  }
  const now = machine.step ?? -1
  const sungNow = melody.filter(({ start }) => start <= now).length - 1
  return (
    <GameArea
      kind="layers"
      squares={steps}
      facts={{
        running: machine.isRunning,
        passes,
        lane: lane.join(),
        on: layers.filter((layer) => isOn[layer]).join(),
      }}
    >
      <Prompt>{t('e2b.layers.laneTitle')}</Prompt>
      <div className="layers-switches" role="group" aria-label={t('e2b.layers.layers')}>
        {layers.map((layer) => (
          <ToyButton
            key={layer}
            className="rv-btn layers-switch"
            aria-pressed={isOn[layer]}
            testId={`yol-layers-on-${layer}`}
            onPress={() => setIsOn({ ...isOn, [layer]: !isOn[layer] })}
          >
            {isOn[layer] && <IkonOnay />}
            <span>{t(`e2b.layers.${layer}`)}</span>
          </ToyButton>
        ))}
      </div>
      <div className="g-tray layers-machine">
        <div
          className={joinClasses('layers-row', !isOn.melody && 'is-off')}
          role="group"
          aria-label={t('e2b.layers.melody')}
          data-off={!isOn.melody}
        >
          {melody.map(({ d, len, start }, index) => (
            <GameStone
              key={start}
              degree={d}
              len={len}
              state={isOn.melody && index === sungNow ? 'lit' : 'idle'}
            />
          ))}
        </div>
        <div
          className={joinClasses('layers-row layers-lane', !isOn.bass && 'is-off')}
          role="group"
          aria-label={t('e2b.layers.laneTitle')}
          data-off={!isOn.bass}
        >
          {lane.map((degree, slot) => (
            <SlotPlace
              key={slot}
              len={slotSteps}
              label={t('e2b.layers.slot', { n: slot + 1 })}
              disabled={env.isDone}
              testId={`yol-layers-slot-${slot}`}
              onClick={() => paint(slot)}
            >
              {degree > 0 ? (
                <GameStone
                  degree={degree}
                  len={slotSteps}
                  state={isOn.bass && Math.floor(now / slotSteps) === slot ? 'lit' : 'idle'}
                />
              ) : (
                <span aria-hidden="true">+</span>
              )}
            </SlotPlace>
          ))}
        </div>
      </div>
      <div className="layers-stones" role="group" aria-label={t('e2b.layers.pick')}>
        {bass.map((degree) => (
          <GameStone
            key={degree}
            degree={degree}
            len={4}
            state={degree === brush ? 'sel' : 'idle'}
            label={t('e2b.layers.brush', { d: degree })}
            testId={`yol-layers-brush-${degree}`}
            onClick={() => {
              setBrush(degree)
              preview(degree)
            }}
          />
        ))}
      </div>
      <Controls>
        <MachineButton machine={machine} disabled={env.isDone} testId="yol-layers-play">
          {t(machine.isRunning ? 'e2b.stop' : 'e2b.play')}
        </MachineButton>
      </Controls>
    </GameArea>
  )
}
