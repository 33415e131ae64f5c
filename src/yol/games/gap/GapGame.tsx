import { toDegreeNote, totalLength } from '@tuvo/lessons'
import { type CSSProperties, useState } from 'react'
import { useTranslation } from 'react-i18next'
import {
  Controls,
  DragPiece,
  emptySlots,
  GameArea,
  type GameProps,
  GameStone,
  isFull,
  ListenButton,
  notesToEvents,
  Prompt,
  SlotPlace,
  type Slots,
  useDrag,
  useGamePlayer,
  useMark,
  useModel,
  useStoneLabel,
} from '../../kit'
import { applyFills, dropWrongFills, gapCandidates } from './rules'
import './gap.css'

/** The silence between Zunu's tune and the child's. */
const PAUSE_SEC = 0.7
const WRONG_MS = 900

/** A tune with a hole or two: by ear the child finds the stones that are missing. */
export default function GapGame({ env, play, config }: GameProps<'gap'>) {
  const { t } = useTranslation()
  const { holes, distractors, blind = false } = config
  const tune = play.map(toDegreeNote)
  const missing = holes.map((hole) => tune[hole].d)
  const [candidates] = useState(() => gapCandidates(missing, distractors))
  const [fills, setFills] = useState<Slots<number>>(() =>
    env.isDone ? missing : emptySlots(holes.length),
  )
  const [chosen, setChosen] = useState<number>()
  /** The child's wrong tune locks nothing: a better stone may be laid while it sounds. */
  const [isTrying, setIsTrying] = useState(false)
  const [judged, setJudged] = useMark<Slots<number>>(WRONG_MS, (judged) =>
    setFills((now) => dropWrongFills(now, judged, missing)),
  )
  const player = useGamePlayer(env)
  const stoneLabel = useStoneLabel()
  const model = useModel(env, player, () => notesToEvents(tune, env.stepSec), {
    onStart: () => setIsTrying(false),
    cutsIn: isTrying,
  })
  const isSolved = missing.every((degree, hole) => degree === fills[hole])
  const isLocked = (player.isPlaying && !isTrying) || env.isDone

  const judge = (next: Slots<number>) => {
    if (!isFull(next)) return
    const mine = applyFills(tune, holes, next)
    if (next.every((degree, hole) => degree === missing[hole])) {
      const from = totalLength(tune) * env.stepSec + PAUSE_SEC
      setIsTrying(false)
      setJudged(undefined)
      return player.play(
        [...notesToEvents(tune, env.stepSec), ...notesToEvents(mine, env.stepSec, { from })],
        env.onOk,
      )
    }
    setIsTrying(true)
    setJudged(next)
    player.play(notesToEvents(mine, env.stepSec))
    env.onNo(t('e3b.gap.no'))
  }
  /** Nothing laid into a hole empties it. */
  const lay = (degree: number | undefined, hole: number) => {
    const next = fills.map((held, at) => (at === hole ? degree : held))
    setChosen(undefined)
    setFills(next)
    judge(next)
  }
  const drag = useDrag<number>({
    disabled: isLocked,
    onTouch: (degree) => player.touch(degree),
    onTap: setChosen,
    onDrop(degree, on) {
      const hole = on?.closest<HTMLElement>('[data-hole]')?.dataset.hole
      if (hole !== undefined) lay(degree, Number(hole))
    },
  })
  const isWrong = (hole: number) =>
    judged !== undefined && judged[hole] === fills[hole] && fills[hole] !== missing[hole]
  const phase = () => {
    if (env.isDone) return 'done'
    if (isLocked) return isSolved ? 'compare' : 'hear'
    return model.isHeard ? 'compose' : 'idle'
  }

  return (
    <GameArea
      kind="gap"
      squares={totalLength(tune)}
      facts={{
        phase: phase(),
        blind,
        correct: missing.join(),
        cands: candidates.join(),
        fill: fills.map((degree) => degree ?? '_').join(),
      }}
    >
      <Prompt testId="yol-gap-prompt">
        {t(chosen === undefined ? 'e3b.gap.prompt' : 'e3b.gap.pick')}
      </Prompt>
      <div className="game-row g-rail" data-testid="yol-gap-row">
        {tune.map((note, index) => {
          const hole = holes.indexOf(index)
          const state = player.isLit(index) ? 'lit' : 'idle'
          if (hole < 0)
            return (
              <GameStone
                key={index}
                degree={note.d}
                len={note.len}
                state={state}
                label={stoneLabel(index, note)}
                testId={`yol-gap-note-${index}`}
              />
            )
          const degree = fills[hole]
          return (
            <span key={index} className="gap-hole" data-hole={hole}>
              <SlotPlace
                len={note.len}
                label={t('e3b.gap.hole', { n: hole + 1 })}
                state={
                  isWrong(hole) ? 'retry' : chosen !== undefined && !isLocked ? 'next' : 'idle'
                }
                disabled={isLocked}
                testId={`yol-gap-hole-${hole}`}
                onClick={() => lay(chosen, hole)}
              >
                {degree === undefined ? undefined : (
                  <GameStone
                    degree={degree}
                    len={note.len}
                    state={state}
                    isHidden={blind && !isSolved}
                  />
                )}
              </SlotPlace>
            </span>
          )
        })}
      </div>
      <div
        className="game-row g-tray gap-choices"
        role="group"
        aria-label={t('e3b.gap.pick')}
        style={{ '--count': candidates.length } as CSSProperties}
        data-testid="yol-gap-cands"
      >
        {candidates.map((degree, index) => (
          <DragPiece
            key={degree}
            drag={drag}
            piece={degree}
            isSelected={degree === chosen}
            disabled={isLocked}
            label={t('e3b.gap.stone', { n: index + 1 })}
            testId={`yol-gap-cand-${degree}`}
          >
            <GameStone
              degree={degree}
              len={2}
              state={degree === chosen ? 'sel' : 'idle'}
              isHidden={blind}
              disabled={isLocked}
            />
          </DragPiece>
        ))}
      </div>
      <Controls>
        <ListenButton model={model} testId="yol-gap-hear">
          {t('e3b.gap.hear')}
        </ListenButton>
      </Controls>
    </GameArea>
  )
}
