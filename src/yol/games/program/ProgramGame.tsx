import { expandLevels, type ProgramLevel } from '@tuvo/lessons'
import { joinClasses } from '@tuvo/ui'
import { type CSSProperties, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useScreenSize } from '../../../platform'
import {
  flows,
  GameArea,
  type GameEnv,
  type GameProps,
  Prompt,
  pickPlayableTunes,
  Rounds,
  rowForDegree,
  ToyButton,
  type TunePoolItem,
  tuneItemLabel,
  tuneSourceLabel,
  useGamePlayer,
  useStable,
  useTunePool,
} from '../../kit'
import { ProgramPoster } from './ProgramPoster'
import { ProgramRow } from './ProgramRow'
import {
  checkProgramme,
  type ProgrammeEntry,
  pieceToChange,
  programmeCount,
  programmeSounds,
  settingKey,
  wonProgramme,
} from './rules'
import './program.css'

const MAX_OWN = 5
const MIN_CHOICES = 3

interface PoolProps {
  items: TunePoolItem[]
  isFull: boolean
  onPick: (id: string) => void
}

function PiecePool({ items, isFull, onPick }: PoolProps) {
  const { t } = useTranslation()
  return (
    <div
      className="program-pool"
      role="group"
      aria-label={t('e4c.program.pool')}
      data-testid="yol-program-pool"
    >
      {items.map((item) => (
        <ToyButton
          key={item.id}
          className="rv-btn program-piece"
          disabled={isFull}
          data-source={item.source}
          data-lesson={item.source === 'lesson'}
          testId={`yol-program-pick-${item.id}`}
          onPress={() => onPick(item.id)}
        >
          <span aria-hidden="true">+</span>
          <span>
            {tuneItemLabel(t, item)}
            <small>{tuneSourceLabel(t, item)}</small>
          </span>
        </ToyButton>
      ))}
    </div>
  )
}

interface RoundProps {
  env: GameEnv
  level: ProgramLevel
  pool: TunePoolItem[]
}

function ProgramRound({ env, level, pool }: RoundProps) {
  const { t } = useTranslation()
  const count = programmeCount(level)
  const items = pickPlayableTunes(pool, {
    minNotes: 1,
    maxNotes: 8,
    maxOwn: MAX_OWN,
    want: Math.max(count, MIN_CHOICES),
    playable: (degree) => rowForDegree(env.rows, degree) !== undefined,
  })
  const [chosen, setEntries] = useState<ProgrammeEntry[]>([])
  const wasWonBefore = env.isDone && chosen.length === 0
  const entries = wasWonBefore ? wonProgramme(items.slice(0, count).map(({ id }) => id)) : chosen
  /** How each piece was set when it was last heard. */
  const [heard, setHeard] = useState<Record<string, string>>({})
  const [playingId, setPlayingId] = useState<string>()
  const [openId, setOpenId] = useState<string>()
  /** On a phone only one row at a time shows the settings of its piece. */
  const isNarrow = useScreenSize('phone')
  const player = useGamePlayer(env)
  const itemOf = ({ id }: ProgrammeEntry) => items.find((item) => item.id === id)
  const titleOf = (entry: ProgrammeEntry) => {
    const item = itemOf(entry)
    return item ? tuneItemLabel(t, item) : ''
  }

  const areHeard = (list: ProgrammeEntry[], keys: Record<string, string>) =>
    list.every((entry) => keys[entry.id] === settingKey(entry))
  const isHeard = (entry: ProgrammeEntry) => env.isDone || areHeard([entry], heard)
  const problem = checkProgramme(entries, level)

  const change = (next: ProgrammeEntry[]) => {
    setEntries(next)
    if (!checkProgramme(next, level) && areHeard(next, heard)) env.onOk()
  }
  /** The child may have changed the concert while the piece sounded. */
  const endPreview = useStable((id: string, key: string) => {
    const keys = { ...heard, [id]: key }
    setHeard(keys)
    setPlayingId(undefined)
    setOpenId(undefined)
    if (!areHeard(entries, keys)) return
    if (problem) env.onNo(t(`e4c.program.no.${problem}`, { n: count }))
    else env.onOk()
  })
  const preview = (entry: ProgrammeEntry) => {
    const notes = itemOf(entry)?.notes ?? []
    if (notes.length === 0) return
    setPlayingId(entry.id)
    const sounds = programmeSounds(notes, entry, env.stepSec)
    player.hear(sounds, () => endPreview(entry.id, settingKey(entry)))
  }
  const moveUp = (index: number) => {
    const next = [...entries]
    ;[next[index - 1], next[index]] = [next[index], next[index - 1]]
    change(next)
  }

  const asked = [
    t('e4c.program.pick', { n: count }),
    level.noFastPair && t('e4c.program.no.fastPair'),
    level.startQuiet && t('e4c.program.no.startQuiet'),
    level.endLoud && t('e4c.program.no.endLoud'),
  ]
  const isUnfinished = problem === 'count' || problem === 'unset'
  const task = () => {
    if (isUnfinished) return asked.filter(Boolean).join(' ')
    if (problem) return t(`e4c.program.no.${problem}`)
    return t(entries.every(isHeard) ? 'e4c.program.ready' : 'e4c.program.previewAll')
  }
  const prompt = () => {
    if (problem === 'count')
      return t('e4c.program.pickN', { n: count, left: count - entries.length })
    return problem === 'unset' ? t('e4c.program.no.unset') : undefined
  }
  const isFull = entries.length >= count
  const open =
    entries.find(({ id }) => id === openId) ??
    entries.find((entry) => !isHeard(entry)) ??
    pieceToChange(entries, level)
  const next = [open, ...entries].find((entry) => entry?.speed && entry.loud && !isHeard(entry))
  return (
    <GameArea kind="program" facts={{ count }}>
      <Prompt task={task()} testId="yol-program-status">
        {prompt()}
      </Prompt>
      <div
        className={joinClasses('program-band', isFull && 'is-full')}
        style={{ '--pieces': count } as CSSProperties}
      >
        <PiecePool
          items={items.filter((item) => !entries.some(({ id }) => id === item.id))}
          isFull={isFull || env.isDone}
          onPick={(id) => {
            setOpenId(id)
            change([...entries, { id }])
          }}
        />
        <ProgramPoster
          heading={t('e4c.program.poster')}
          entries={entries}
          count={count}
          titleOf={titleOf}
          itemOf={itemOf}
        />
      </div>
      <ol className="program-rows" data-testid="yol-program-rows" data-issue={problem ?? ''}>
        {entries.map((entry, index) => (
          <ProgramRow
            key={entry.id}
            index={index}
            entry={entry}
            title={titleOf(entry)}
            isHeard={isHeard(entry)}
            isLit={player.isPlaying && playingId === entry.id}
            isPlaying={player.isPlaying}
            isDone={env.isDone}
            isNext={entry === next}
            glows={env.help >= 1 && entry === next}
            isOpen={!isNarrow || entry === open}
            onOpen={isNarrow ? () => setOpenId(entry.id) : undefined}
            onUp={() => moveUp(index)}
            onSet={(setting) =>
              change(entries.map((each) => (each === entry ? { ...each, ...setting } : each)))
            }
            onPlay={() => preview(entry)}
            onRemove={() => change(entries.filter((each) => each !== entry))}
          />
        ))}
        {Array.from({ length: count - entries.length }, (_, index) => (
          <li key={index} className="program-row is-free" aria-hidden="true">
            <b className="program-order">{entries.length + index + 1}</b>
          </li>
        ))}
      </ol>
    </GameArea>
  )
}

/** The child puts a small concert together: which pieces, in which order, how fast and how loud. */
export default function ProgramGame({ env, config, week }: GameProps<'program'>) {
  const { fromLesson } = config
  const pool = useTunePool({ week, fromLesson, order: 'saved', rows: env.rows })
  return (
    <Rounds env={env} flow={flows.meter} rounds={expandLevels(config)}>
      {(env, level) => <ProgramRound env={env} level={level} pool={pool} />}
    </Rounds>
  )
}
