import {
  type DegreeNote,
  degreesOf,
  expandLevels,
  type ProofLevel,
  toGameNotes,
  totalLength,
  tuneEditOps,
} from '@tuvo/lessons'
import { joinClasses } from '@tuvo/ui'
import { type CSSProperties, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { IkonOnay, IkonOynat } from '../../../components/ikon'
import {
  Controls,
  degreePalette,
  flows,
  GameArea,
  GameButton,
  type GameEnv,
  type GameProps,
  GameStone,
  notesToEvents,
  Prompt,
  Rounds,
  ToyButton,
  useGamePlayer,
  useMark,
} from '../../kit'
import { doubleNote, lengthPalette, MOST_NOTES, replaceNote } from './rules'
import './proof.css'

const UNIT_SEC = 0.45
const BETWEEN_SEC = 0.8
const SHOWN_MS = 900

/** Zunu's tune was written down with mistakes: the child hears and mends them. */
export default function ProofGame({ env, config }: GameProps<'proof'>) {
  return (
    <Rounds env={env} flow={flows.round} rounds={expandLevels(config)}>
      {(env, level) => <ProofRound env={env} level={level} />}
    </Rounds>
  )
}

function ProofRound({ env, level }: { env: GameEnv; level: ProofLevel }) {
  const { t } = useTranslation()
  const { lengths = false, edits = false } = level
  const tune = toGameNotes(level.tune ?? [])
  const start = toGameNotes(level.written ?? [])
  const [written, setWritten] = useState(env.isDone ? tune : start)
  const [selected, setSelected] = useState<number>()
  const [isHeard, setIsHeard] = useState(false)
  const [isChecking, setIsChecking] = useState(false)
  const [isShaken, setIsShaken] = useMark<true>(SHOWN_MS)
  const player = useGamePlayer(env)
  const isLocked = (isChecking && player.isPlaying) || env.isDone
  const left = tuneEditOps(tune, written, lengths).length
  const all = [...tune, ...start]
  const palette = degreePalette(degreesOf(all), level.degrees)
  const note = selected === undefined ? undefined : written[selected]

  const hear = (notes: typeof tune, tag: string) => {
    setIsChecking(false)
    player.play(notesToEvents(notes, UNIT_SEC, { tag: (index) => tag + index }))
  }
  const check = () => {
    setIsChecking(true)
    if (left > 0) {
      setIsShaken(true)
      env.onNo(t('e4b.proof.no', { n: left, count: left }))
    }
    const from = totalLength(written) * UNIT_SEC + BETWEEN_SEC
    player.play(
      [
        ...notesToEvents(written, UNIT_SEC, { tag: (index) => `written${index}` }),
        ...notesToEvents(tune, UNIT_SEC, { from, tag: (index) => `true${index}` }),
      ],
      () => left === 0 && env.onOk(),
    )
  }
  const touch = ({ d, len }: DegreeNote) => player.touch(d, { dur: len * UNIT_SEC })
  const tapStone = (index: number) => {
    touch(written[index])
    setSelected(index === selected ? undefined : index)
  }
  const change = (index: number, part: { d: number } | { len: number }) => {
    setWritten(replaceNote(written, index, part))
    if ('d' in part) touch({ ...written[index], ...part })
  }
  const addAtEnd = () => {
    setWritten([...written, written[written.length - 1] ?? { d: 1, len: 1 }])
    setSelected(written.length)
  }
  const remove = (index: number) => {
    setWritten(written.filter((_, other) => other !== index))
    setSelected(undefined)
  }
  const stateOf = (index: number) => {
    if (player.isLit(`written${index}`)) return 'lit'
    return index === selected ? 'sel' : 'idle'
  }
  const factOf = (notes: typeof tune) => notes.map(({ d, len }) => `${d}:${len}`).join()
  const drawn = written.map(({ d, len }) => ({ d, len: lengths ? len : 1 }))
  return (
    <GameArea
      kind="proof"
      isTall
      squares={Math.max(totalLength(drawn) + (edits ? 1.4 : 0), 5)}
      unit={1}
      facts={{
        phase: env.isDone ? 'done' : isLocked ? 'check' : 'edit',
        lengths,
        edits,
        tune: factOf(tune),
        written: factOf(written),
        left,
      }}
    >
      <Prompt task={edits ? t('e4b.proof.promptEdits') : undefined} testId="yol-proof-prompt">
        {t(selected === undefined ? 'e4b.proof.prompt' : 'e4b.proof.fix')}
      </Prompt>
      <div
        className={joinClasses('game-row g-rail proof-strip', isShaken && 'is-shaken')}
        data-testid="yol-proof-strip"
      >
        {drawn.map(({ d, len }, index) => (
          <GameStone
            key={index}
            degree={d}
            len={len}
            state={stateOf(index)}
            label={t('e4b.proof.stone', { n: index + 1 })}
            isPressed={index === selected}
            disabled={isLocked}
            testId={`yol-proof-stone-${index}`}
            onClick={() => tapStone(index)}
          />
        ))}
        {edits && written.length < MOST_NOTES && (
          <ToyButton
            again="more"
            className="proof-add"
            aria-label={t('e4b.proof.addEnd')}
            disabled={isLocked}
            testId="yol-proof-add-end"
            onPress={addAtEnd}
          >
            +
          </ToyButton>
        )}
      </div>
      <div
        className="proof-picker"
        role="group"
        aria-label={t('e4b.proof.fix')}
        style={{ '--count': palette.length } as CSSProperties}
        data-testid="yol-proof-picker"
      >
        {note && selected !== undefined && (
          <>
            <div className="game-row g-tray">
              {palette.map((degree) => (
                <GameStone
                  key={degree}
                  degree={degree}
                  state={degree === note.d ? 'sel' : 'idle'}
                  label={t('e4b.proof.pick', { n: degree })}
                  disabled={isLocked}
                  testId={`yol-proof-pick-${degree}`}
                  onClick={() => change(selected, { d: degree })}
                />
              ))}
            </div>
            <div className="proof-tools">
              {lengths &&
                lengthPalette(all).map((len) => (
                  <ToyButton
                    key={len}
                    className="proof-length"
                    aria-label={t('e4b.proof.len', { n: len })}
                    aria-pressed={len === note.len}
                    disabled={isLocked}
                    testId={`yol-proof-len-${len}`}
                    onPress={() => change(selected, { len })}
                  >
                    <i style={{ width: len * 14 }} />
                    {len}
                  </ToyButton>
                ))}
              {edits && (
                <>
                  <GameButton
                    again="more"
                    disabled={isLocked || written.length >= MOST_NOTES}
                    testId="yol-proof-insert"
                    onClick={() => setWritten(doubleNote(written, selected))}
                  >
                    {t('e4b.proof.insert')}
                  </GameButton>
                  <GameButton
                    disabled={isLocked || written.length <= 1}
                    testId="yol-proof-remove"
                    onClick={() => remove(selected)}
                  >
                    {t('e4b.proof.remove')}
                  </GameButton>
                </>
              )}
            </div>
          </>
        )}
      </div>
      <Controls>
        <GameButton
          icon={<IkonOynat />}
          isPrimary={!isHeard}
          glows={env.help >= 1}
          disabled={isLocked}
          testId="yol-proof-hear"
          onClick={() => {
            setIsHeard(true)
            hear(tune, 'true')
          }}
        >
          {t('e4b.proof.hearTrue')}
        </GameButton>
        <GameButton
          icon={<IkonOynat />}
          disabled={isLocked}
          testId="yol-proof-hear-written"
          onClick={() => hear(written, 'written')}
        >
          {t('e4b.proof.hearWritten')}
        </GameButton>
        <GameButton
          icon={<IkonOnay />}
          isPrimary={isHeard}
          disabled={isLocked}
          testId="yol-proof-check"
          onClick={check}
        >
          {t('e4b.proof.check')}
        </GameButton>
      </Controls>
    </GameArea>
  )
}
