import { cycleById, groupStarts } from '@tuvo/theory'
import { joinClasses } from '@tuvo/ui'
import { DrumPicture } from '@tuvo/ui/drawing/games'
import { type CSSProperties, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { IkonTekrarDinle } from '../../../components/ikon'
import {
  Controls,
  GameArea,
  GameButton,
  type GameProps,
  MachineButton,
  Prompt,
  ToyButton,
  useStepSequencer,
} from '../../kit'
import {
  type BeatRow,
  beatGridKey,
  countBeatCells,
  drumsAt,
  emptyBeatGrid,
  exampleBeat,
  missingInBeat,
  toggleBeatCell,
} from './rules'
import './beat.css'

/** More steps than this stand in two lines. */
const WRAP_AFTER = 9
const HIT_SEC = 0.2

/** A drum machine: the child fills its holes with pegs while it turns. */
export default function BeatGame({ env, config, pack }: GameProps<'beat'>) {
  const { t } = useTranslation()
  const { grouping } = cycleById(pack.cycleId)
  const steps = grouping.reduce((sum, length) => sum + length, 0)
  const starts = groupStarts({ grouping })
  const [grid, setGrid] = useState(() =>
    env.isDone ? exampleBeat(config, steps, starts) : emptyBeatGrid(config.rows, steps),
  )
  const [passes, setPasses] = useState(0)
  /**
   * The grid as it was when each pass began. When a pass is judged, the next one may have begun.
   */
  const keys = useRef(new Map<number, string>())

  const judge = (pass: number) => {
    setPasses(passes + 1)
    const wasSteady = keys.current.get(pass) === beatGridKey(grid)
    keys.current.delete(pass)
    const missing = missingInBeat(grid, starts, config)
    if (!missing) {
      if (!wasSteady) return
      machine.stop()
      env.onOk()
    } else if (countBeatCells(grid) > 0) {
      const { row, ...values } = missing.values ?? {}
      env.onNo(t(missing.key, row ? { ...values, row: nameOf(row as BeatRow) } : values))
    }
  }
  const machine = useStepSequencer(env, {
    steps,
    stepSec: () => env.stepSec,
    soundsAt(step, pass) {
      if (step === 0) keys.current.set(pass, beatGridKey(grid))
      return drumsAt(grid, step).map((drum) => ({ drum, at: 0, dur: HIT_SEC }))
    },
    onPass: judge,
  })

  const isWrapped = steps > WRAP_AFTER
  const rowCount = config.rows.length
  const nameOf = (row: BeatRow) => t(`e2b.beat.${row}`)
  const toggle = (row: BeatRow, step: number) => {
    if (env.isDone) return
    if (!grid[row]?.[step]) env.audio.drum(row)
    setGrid(toggleBeatCell(grid, row, step))
  }
  return (
    <GameArea
      kind="beat"
      squares={isWrapped ? Math.ceil(steps / 2) : steps}
      facts={{
        running: machine.isRunning,
        passes,
        steps,
        wrapped: isWrapped,
        cells: beatGridKey(grid),
      }}
    >
      <Prompt />
      <div
        className={joinClasses('g-tray beat-machine', isWrapped && 'is-wrapped')}
        style={{ '--rows': rowCount, '--steps': steps } as CSSProperties}
        role="group"
        aria-label={t('e2b.beat.machine')}
      >
        {config.rows.map((row) => (
          <div key={row} className="beat-row" data-testid={`yol-beat-row-${row}`}>
            <span className="beat-name">
              <DrumPicture kind={row} />
              <b>{nameOf(row)}</b>
            </span>
            <span className="beat-cells">
              {grid[row]?.map((isOn, step) => (
                <ToyButton
                  key={step}
                  className={joinClasses(
                    'beat-cell',
                    starts.includes(step) && 'is-start',
                    machine.step === step && 'is-now',
                  )}
                  aria-pressed={isOn}
                  aria-label={t('e2b.beat.cell', { row: nameOf(row), n: step + 1 })}
                  disabled={env.isDone}
                  data-g={starts.includes(step) ? starts.indexOf(step) + 1 : undefined}
                  testId={`yol-beat-${row}-${step}`}
                  onPress={() => toggle(row, step)}
                >
                  <i />
                </ToyButton>
              ))}
            </span>
          </div>
        ))}
      </div>
      <Controls>
        <MachineButton machine={machine} disabled={env.isDone} testId="yol-beat-play">
          {t(machine.isRunning ? 'e2b.stop' : 'e2b.beat.start')}
        </MachineButton>
        <GameButton
          icon={<IkonTekrarDinle />}
          disabled={env.isDone || countBeatCells(grid) === 0}
          testId="yol-beat-clear"
          onClick={() => setGrid(emptyBeatGrid(config.rows, steps))}
        >
          {t('e2b.beat.clear')}
        </GameButton>
      </Controls>
    </GameArea>
  )
}
