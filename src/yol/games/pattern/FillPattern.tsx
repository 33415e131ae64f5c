import { useTranslation } from 'react-i18next'
import {
  GameArea,
  type GameProps,
  isFull,
  MiniPad,
  Prompt,
  rowsOfDegrees,
  useGamePlayer,
  useWrittenRow,
} from '../../kit'
import { Carpet, CarpetCell } from './Carpet'
import { repeatCell, wrongGaps } from './rules'

const CELL_SEC = 0.32

/** A carpet with holes: the child finds the pattern and mends them. */
export function FillPattern({ env, config }: GameProps<'pattern'>) {
  const { t } = useTranslation()
  const { degrees, cols, rows, cell = [], gaps = [] } = config
  const row = useWrittenRow<number>(gaps.length)
  const player = useGamePlayer(env)
  const isLocked = player.isPlaying || env.isDone
  const woven = repeatCell(cell, cols * rows)
  const wrong = isFull(row.slots) ? wrongGaps(config, row.slots) : []

  const place = (degree: number) => {
    player.touch(degree)
    const fills = row.write(degree)
    if (!isFull(fills)) return
    if (wrongGaps(config, fills).length > 0)
      return env.onNo(t('e3c.pattern.hintFill', { n: cell.length }))
    const sounds = woven.map((d, tag) => ({ d, at: tag * CELL_SEC, dur: CELL_SEC * 0.9, tag }))
    player.play(sounds, env.onOk)
  }
  const stateOf = (position: number, gap: number) => {
    if (player.isLit(position)) return 'lit'
    if (wrong.includes(gap)) return 'no'
    return gap === row.cursor && !isLocked ? 'sel' : 'idle'
  }
  return (
    <GameArea
      kind="pattern"
      isTall
      facts={{
        phase: env.isDone ? 'done' : player.isPlaying ? 'playing' : 'edit',
        fills: row.slots.map((d) => d ?? '_').join(),
        wrong: wrong.join(),
      }}
    >
      <Prompt />
      <Carpet columns={cols} rows={rows}>
        {woven.map((degree, position) => {
          const gap = gaps.indexOf(position)
          const state = stateOf(position, gap)
          return gap < 0 ? (
            <CarpetCell
              key={position}
              degree={degree}
              state={state}
              testId={`yol-pattern-cell-${position}`}
            />
          ) : (
            <CarpetCell
              key={position}
              degree={env.isDone ? degree : row.slots[gap]}
              state={state}
              label={t('e3c.pattern.gap', { n: gap + 1 })}
              disabled={isLocked}
              testId={`yol-pattern-gap-${gap}`}
              onClick={() => row.select(gap)}
            />
          )
        })}
      </Carpet>
      <MiniPad
        rows={rowsOfDegrees(env.rows, degrees)}
        name={t('e3c.pattern.cell')}
        labelOf={(d) => t('e3c.pattern.stoneAria', { d })}
        testIdOf={(d) => `yol-pattern-stone-${d}`}
        disabled={isLocked}
        onTap={place}
      />
    </GameArea>
  )
}
