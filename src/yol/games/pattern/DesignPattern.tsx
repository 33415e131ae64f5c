import { patternSolution, toDegreeNote } from '@tuvo/lessons'
import { useTranslation } from 'react-i18next'
import { IkonOynat } from '../../../components/ikon'
import {
  Controls,
  GameArea,
  GameButton,
  type GameProps,
  isFull,
  MiniPad,
  notesToEvents,
  octaveSteps,
  Prompt,
  rowsOfDegrees,
  type Slots,
  StoneRow,
  useGamePlayer,
  useWrittenRow,
} from '../../kit'
import { Carpet, CarpetCell } from './Carpet'
import { bassLoop, checkPatternDesign, repeatCell } from './rules'

/** The child weaves a pattern of its own, and hears it as the bass of a tune. */
export function DesignPattern({ env, play, config }: GameProps<'pattern'>) {
  const { t } = useTranslation()
  const { degrees, cols, rows, cell = [1, 1], len = cell.length, unit = 2, startOn } = config
  const row = useWrittenRow<number>(len, env.isDone ? patternSolution(config) : undefined)
  const player = useGamePlayer(env)
  const isLocked = player.isPlaying || env.isDone

  /** Answers whether the pattern is right, and says why not. */
  const judge = (slots: Slots<number>) => {
    const hint = checkPatternDesign(config, slots)
    if (hint) env.onNo(t(`e3c.pattern.${hint}`, { d: startOn }))
    return !hint
  }
  const bassSounds = (written: readonly number[]) => {
    const bass = bassLoop(written, play.map(toDegreeNote), unit)
    return notesToEvents(bass, env.stepSec).flatMap(({ d, ...sound }) => {
      const p = player.pitchOf(d)
      return p === undefined ? [] : [{ ...sound, p: p - octaveSteps(env.system) }]
    })
  }
  const hear = () => {
    const { slots } = row
    if (!isFull(slots)) return
    const melody = notesToEvents(play.map(toDegreeNote), env.stepSec)
    player.play([...melody, ...bassSounds(slots)], () => {
      if (judge(slots)) env.onOk()
    })
  }
  return (
    <GameArea
      kind="pattern"
      isTall
      squares={Math.max(len * 2, 8)}
      facts={{
        phase: env.isDone ? 'done' : player.isPlaying ? 'playing' : 'edit',
        fills: row.slots.map((d) => d ?? '_').join(),
        wrong: '',
      }}
    >
      <Prompt />
      <Carpet columns={cols} rows={rows} share={0.2}>
        {repeatCell(row.slots, cols * rows).map((degree, position) => (
          <CarpetCell
            key={position}
            degree={degree}
            state="idle"
            testId={`yol-pattern-cell-${position}`}
          />
        ))}
      </Carpet>
      <StoneRow
        on="rail"
        name={t('e3c.pattern.cell')}
        notes={row.slots.map((d = 0) => ({ d, len: 2 }))}
        stateOf={(slot) => (slot === row.cursor && !isLocked ? 'sel' : 'idle')}
        labelOf={(slot) => t('e3c.pattern.cellSlot', { n: slot + 1 })}
        disabled={isLocked}
        testId="yol-pattern-slot"
        onPick={row.select}
      />
      <MiniPad
        rows={rowsOfDegrees(env.rows, degrees)}
        name={t('e3c.pattern.cell')}
        labelOf={(d) => t('e3c.pattern.stoneAria', { d })}
        testIdOf={(d) => `yol-pattern-stone-${d}`}
        disabled={isLocked}
        onTap={(degree) => {
          player.touch(degree)
          judge(row.write(degree))
        }}
      />
      <Controls>
        <GameButton
          icon={<IkonOynat />}
          isPrimary
          glows={env.help >= 1}
          disabled={isLocked || !isFull(row.slots)}
          testId="yol-pattern-play"
          onClick={hear}
        >
          {t('e3c.pattern.playBoth')}
        </GameButton>
      </Controls>
    </GameArea>
  )
}
