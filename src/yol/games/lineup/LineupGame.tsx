import { expandLevels, type LineupLevel } from '@tuvo/lessons'
import { type CSSProperties, useState } from 'react'
import { useTranslation } from 'react-i18next'
import {
  type CardState,
  ChoiceCard,
  Controls,
  evenNotes,
  flows,
  GameArea,
  GameButton,
  type GameEnv,
  GamePicture,
  type GameProps,
  ListenButton,
  notesToEvents,
  Prompt,
  Rounds,
  useGamePlayer,
  useMark,
  useModel,
} from '../../kit'
import { buildLineupRound, type Lineup, type Suspect } from './rules'
import { MysteryPicture, SuspectPicture } from './SuspectPicture'
import './lineup.css'

const PAUSE_SEC = 0.5
const SHORTEST_NOTE_SEC = 0.1
const WRONG_MS = 1350
const LETTERS = ['A', 'B', 'C', 'D']

/** A tune has been seen, and four stand in the line-up: who played it? */
export default function LineupGame({ env, config }: GameProps<'lineup'>) {
  const [rounds] = useState(() =>
    expandLevels(config).map((level, index) => ({
      level,
      lineup: buildLineupRound(level, index, config.seed),
    })),
  )
  return (
    <Rounds env={env} flow={flows.cases} rounds={rounds}>
      {(env, { level, lineup }) => (
        <LineupRound env={env} level={level} lineup={lineup} plays={config.plays ?? 2} />
      )}
    </Rounds>
  )
}

interface LineupRoundProps {
  env: GameEnv
  level: LineupLevel
  lineup: Lineup
  /** How often the suspect is heard each time. */
  plays: number
}

function LineupRound({ env, level, lineup, plays }: LineupRoundProps) {
  const { t } = useTranslation()
  const { disguise, suspect, candidates, answer } = lineup
  const [picked, setPicked] = useState(env.isDone ? answer : undefined)
  const [wrong, setWrong] = useMark<number>(WRONG_MS)
  const player = useGamePlayer(env)
  const soundsOf = ({ notes, speed }: Suspect, tag: string, from = 0) => {
    const noteSec = Math.max(SHORTEST_NOTE_SEC, env.stepSec / speed)
    return notesToEvents(evenNotes(notes), noteSec, { from, tag: () => tag })
  }
  const hearingSec = suspect.notes.length * Math.max(SHORTEST_NOTE_SEC, env.stepSec) + PAUSE_SEC
  const suspectSounds = () =>
    Array.from({ length: plays }, (_, time) =>
      soundsOf(suspect, 'suspect', time * hearingSec),
    ).flat()
  const model = useModel(env, player, suspectSounds, { cutsIn: true })
  const pick = (place: number) => {
    setPicked(place)
    player.play(soundsOf(candidates[place], `place${place}`))
  }
  const accuse = (place: number) => {
    if (place === answer) {
      player.stop()
      return env.onOk()
    }
    setWrong(place)
    env.onNo(t(`e4e.lineup.hint.${disguise}`))
    model.again()
  }
  const stateOf = (place: number): CardState => {
    if (env.isDone) return picked === place ? 'correct' : 'locked'
    if (wrong === place) return 'retry'
    if (player.isLit(`place${place}`)) return 'lit'
    return picked === place ? 'chosen' : 'idle'
  }
  const file = disguise === 'tempo' ? (`tempo.${level.tempo ?? 'fast'}` as const) : disguise
  return (
    <GameArea
      kind="lineup"
      facts={{ answer, disguise, picked: picked ?? '', heard: model.isHeard }}
    >
      <Prompt testId="yol-lineup-goal">{t('e4e.lineup.goal')}</Prompt>
      {level.casefile && (
        <p className="lineup-file" data-testid="yol-lineup-file">
          {t(`e4e.lineup.file.${file}`)}
        </p>
      )}
      <GamePicture isLit={player.isLit('suspect')}>
        <MysteryPicture />
      </GamePicture>
      <div
        className="choice-cards lineup-cards"
        role="group"
        aria-label={t('e4e.lineup.silhouettes')}
        style={{ '--columns': candidates.length } as CSSProperties}
      >
        {candidates.map((_, place) => (
          <ChoiceCard
            key={place}
            state={stateOf(place)}
            label={t('e4e.lineup.silhouette', { l: LETTERS[place] })}
            testId={`yol-lineup-${place}`}
            onClick={() => pick(place)}
          >
            <SuspectPicture look={place} />
            <b>{LETTERS[place]}</b>
          </ChoiceCard>
        ))}
      </div>
      <Controls>
        <ListenButton model={model} isPrimary={picked === undefined} testId="yol-lineup-suspect">
          {t('e4e.lineup.suspect')}
        </ListenButton>
        <GameButton
          isPrimary
          disabled={picked === undefined || env.isDone}
          testId="yol-lineup-accuse"
          onClick={() => picked !== undefined && accuse(picked)}
        >
          {t('e4e.lineup.accuse')}
        </GameButton>
      </Controls>
    </GameArea>
  )
}
