import {
  expandLevels,
  type PunctLevel,
  type PunctMark,
  punctMark,
  punctTopDegree,
} from '@tuvo/lessons'
import { joinClasses } from '@tuvo/ui'
import { Sign } from '@tuvo/ui/drawing/games'
import { type CSSProperties, useState } from 'react'
import { useTranslation } from 'react-i18next'
import {
  ChoiceCard,
  Controls,
  evenNotes,
  flows,
  GameArea,
  type GameEnv,
  type GameProps,
  ListenButton,
  notesToEvents,
  Prompt,
  Rounds,
  StoneRow,
  useGamePlayer,
  useMark,
  useModel,
  useOneShot,
} from '../../kit'
import './punct.css'

const NOTE_SEC = 0.5
const SHOWN_MS = 900
const LAST_MS = 450
const GLYPHS: Record<PunctMark, string> = { question: '?', comma: ',', stop: '.' }

/** Tunes are sentences: which mark fits their end? */
export default function PunctGame({ env, config }: GameProps<'punct'>) {
  return (
    <Rounds env={env} flow={flows.round} rounds={expandLevels(config)}>
      {(env, level) => <PunctRound env={env} level={level} />}
    </Rounds>
  )
}

function PunctRound({ env, level }: { env: GameEnv; level: PunctLevel }) {
  const { t } = useTranslation()
  const { tunes = [], comma = false } = level
  const top = punctTopDegree(tunes, level.top)
  const expected = tunes.map((tune) => punctMark(tune, top, comma))
  const offered: PunctMark[] = comma ? ['question', 'comma', 'stop'] : ['question', 'stop']
  const [stamped, setStamped] = useState<readonly PunctMark[]>(env.isDone ? expected : [])
  const [index, setIndex] = useState(env.isDone ? tunes.length - 1 : 0)
  const [wrong, setWrong] = useMark<PunctMark>(SHOWN_MS)
  const player = useGamePlayer(env)
  const tune = tunes[index] ?? []
  const soundsOf = (degrees: readonly number[]) =>
    notesToEvents(evenNotes(degrees), NOTE_SEC, { share: 0.85 })
  const model = useModel(env, player, () => soundsOf(tune), {
    playsAsHelp: false,
    glowsAsHelp: index === 0 && stamped.length === 0,
  })
  /** A right mark stands in its place for a moment; then the next sentence comes. */
  const isStamped = stamped.length > index
  const isLast = index === tunes.length - 1
  const goOn = () => {
    if (isLast) return env.onOk()
    setIndex(index + 1)
    model.next(soundsOf(tunes[index + 1]))
  }
  useOneShot(isStamped && !env.isDone ? (isLast ? LAST_MS : SHOWN_MS) : undefined, goOn, index)

  const stamp = (mark: PunctMark) => {
    if (mark === expected[index]) return setStamped([...stamped, mark])
    setWrong(mark)
    env.onNo(t(comma ? 'e4b.punct.noComma' : 'e4b.punct.no'))
    model.play()
  }
  const isReady = model.isHeard && !model.isDisabled && !isStamped
  const shown = isStamped ? stamped[index] : wrong
  return (
    <GameArea
      kind="punct"
      squares={Math.max(...tunes.map(({ length }) => length)) * 2 + 2}
      facts={{
        phase: env.isDone
          ? 'done'
          : player.isPlaying
            ? 'hear'
            : isStamped
              ? 'next'
              : isReady
                ? 'ready'
                : 'idle',
        index,
        total: tunes.length,
        comma,
        expected: expected.join(),
        stamped: stamped.join(),
      }}
    >
      <Prompt testId="yol-punct-prompt">{t('e4b.punct.prompt')}</Prompt>
      <p className="punct-text">
        <span data-testid="yol-punct-count">
          {t('e4b.punct.count', { n: index + 1, total: tunes.length })}
        </span>
        <span role="img" aria-label={t('e4b.punct.doneList')} data-testid="yol-punct-done">
          {stamped.map((mark, at) => (
            <b key={at}>{GLYPHS[mark]}</b>
          ))}
        </span>
      </p>
      <div key={index} className="game-row g-rail punct-sentence" data-testid="yol-punct-sentence">
        <StoneRow notes={evenNotes(tune, 2)} stateOf={(i) => (player.isLit(i) ? 'lit' : 'idle')} />
        <span
          className={joinClasses('punct-slot', isStamped && 'is-ok', wrong && 'is-no')}
          data-mark={shown ?? ''}
          data-testid="yol-punct-slot"
        >
          {shown ? <Sign name="stamp" value={shown} /> : '…'}
        </span>
      </div>
      <div
        className="choice-cards"
        role="group"
        aria-label={t('e4b.punct.stamps')}
        style={{ '--columns': offered.length } as CSSProperties}
      >
        {offered.map((mark) => (
          <ChoiceCard
            key={mark}
            state={isReady ? 'idle' : 'locked'}
            testId={`yol-punct-${mark}`}
            onClick={() => stamp(mark)}
          >
            <Sign name="stamp" value={mark} />
            {t(`e4b.punct.${mark}`)}
          </ChoiceCard>
        ))}
      </div>
      <Controls>
        <ListenButton model={model} disabled={isStamped} testId="yol-punct-hear">
          {t(model.isHeard || index > 0 ? 'e4b.punct.again' : 'e4b.punct.hear')}
        </ListenButton>
      </Controls>
    </GameArea>
  )
}
