import { expandLevels, type TraceLevel } from '@tuvo/lessons'
import { joinClasses } from '@tuvo/ui'
import { useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { IkonOynat } from '../../../components/ikon'
import {
  Controls,
  degreePalette,
  emptySlots,
  evenNotes,
  flows,
  GameArea,
  GameButton,
  type GameEnv,
  type GameProps,
  GameStone,
  isFull,
  MiniPad,
  notesToEvents,
  Prompt,
  Rounds,
  rowsOfDegrees,
  SlotPlace,
  type Slots,
  useGamePlayer,
  useMark,
  useOneShot,
  useStable,
} from '../../kit'
import { hasWrong, keepCorrect, liveTraceSlot } from './rules'
import './trace.css'

const LEAD_SEC = 0.8
const SHOWN_MS = 900
const SOLVED_MS = 500

/** A tune plays slowly, and the child writes each colour as it sounds. */
export default function TraceGame({ env, config }: GameProps<'trace'>) {
  return (
    <Rounds env={env} flow={flows.round} rounds={expandLevels(config)}>
      {(env, level) => <TraceRound env={env} level={level} />}
    </Rounds>
  )
}

function TraceRound({ env, level }: { env: GameEnv; level: TraceLevel }) {
  const { t } = useTranslation()
  const { tune = [], noteMs = 1100, degrees } = level
  const [row, setRow] = useState<Slots<number>>(() => (env.isDone ? tune : emptySlots(tune.length)))
  const [selected, setSelected] = useState<number>()
  const [isHeard, setIsHeard] = useState(false)
  const [refused, setRefused] = useMark<Slots<number>>(SHOWN_MS, (judged) =>
    // What the child has written anew meanwhile stays.
    setRow(
      row.map((degree, i) => (degree === judged[i] && degree !== tune[i] ? undefined : degree)),
    ),
  )
  const firstNoteMs = useRef(Number.POSITIVE_INFINITY)
  const player = useGamePlayer(env)
  const isSolved = !player.isPlaying && isFull(row) && !hasWrong(tune, row)
  const isOver = isSolved || env.isDone
  useOneShot(isSolved && !env.isDone ? SOLVED_MS : undefined, env.onOk)

  const judgeFull = (full: Slots<number>) => {
    if (!hasWrong(tune, full)) return
    setRefused(full)
    env.onNo(t('e4b.trace.noWrong'))
  }
  const judgeTune = useStable(() => {
    setIsHeard(true)
    if (isFull(row)) return judgeFull(row)
    env.onNo(t(hasWrong(tune, row) ? 'e4b.trace.noWrong' : 'e4b.trace.noBlank'))
    setRow(keepCorrect(tune, row))
  })
  const start = () => {
    setSelected(undefined)
    firstNoteMs.current = Number.POSITIVE_INFINITY
    const sounds = notesToEvents(evenNotes(tune), noteMs / 1000, { from: LEAD_SEC, share: 0.85 })
    player.play(sounds, {
      lengthSec: LEAD_SEC + (tune.length * noteMs) / 1000,
      onBegin: (zeroMs) => {
        firstNoteMs.current = zeroMs + LEAD_SEC * 1000
      },
      onEnd: judgeTune,
      onCut: () => {},
    })
  }
  const write = (place: number, degree: number) => {
    const next = row.map((held, index) => (index === place ? degree : held))
    setRow(next)
    return next
  }
  const writeLive = (degree: number) => {
    const sinceMs = performance.now() - firstNoteMs.current
    if (sinceMs < 0) return
    const note = Math.min(tune.length - 1, Math.floor(sinceMs / noteMs))
    const place = liveTraceSlot(note, sinceMs - note * noteMs, row)
    if (place !== undefined) write(place, degree)
  }
  const tapColour = (degree: number) => {
    if (player.isPlaying) return writeLive(degree)
    player.touch(degree)
    if (selected === undefined) return
    const next = write(selected, degree)
    const open = next.indexOf(undefined, selected + 1)
    setSelected(open < 0 ? undefined : open)
    if (isFull(next)) judgeFull(next)
  }
  const phase = isOver ? 'done' : player.isPlaying ? 'play' : isHeard ? 'after' : 'idle'
  const prompts = { idle: 'prompt', play: 'live', after: 'after', done: 'prompt' } as const
  const lit = tune.findIndex((_, index) => player.isLit(index))
  const isLocked = player.isPlaying || isOver
  return (
    <GameArea
      kind="trace"
      isTall
      squares={tune.length * 2}
      facts={{
        phase,
        tune: tune.join(),
        row: row.map((degree) => degree ?? '_').join(),
        'note-ms': noteMs,
        lit,
      }}
    >
      <Prompt task={t(`e4b.trace.${prompts[phase]}`)} testId="yol-trace-prompt" />
      <div
        className={joinClasses('game-row g-rail trace-row', refused && 'is-shaken')}
        data-testid="yol-trace-row"
      >
        {row.map((degree, place) => {
          const shared = {
            label: t('e4b.trace.stone', { n: place + 1 }),
            disabled: isLocked,
            testId: `yol-trace-stone-${place}`,
            onClick: () => setSelected(place === selected ? undefined : place),
          }
          if (degree === undefined)
            return (
              <SlotPlace
                key={place}
                {...shared}
                state={place === lit || place === selected ? 'next' : 'idle'}
              />
            )
          const state = place === lit ? 'lit' : place === selected ? 'sel' : isOver ? 'ok' : 'idle'
          return <GameStone key={place} {...shared} degree={degree} len={2} state={state} />
        })}
      </div>
      <MiniPad
        rows={rowsOfDegrees(env.rows, degreePalette(tune, degrees))}
        name={t('e4b.trace.palette')}
        labelOf={(n) => t('e4b.trace.pick', { n })}
        testIdOf={(degree) => `yol-trace-pick-${degree}`}
        disabled={isOver}
        onTap={tapColour}
      />
      <Controls>
        <GameButton
          icon={<IkonOynat />}
          isPrimary={!isHeard}
          glows={env.help >= 1 && phase === 'idle'}
          disabled={isLocked}
          testId="yol-trace-start"
          onClick={start}
        >
          {t(isHeard ? 'e4b.trace.again' : 'e4b.trace.start')}
        </GameButton>
      </Controls>
    </GameArea>
  )
}
