import { foldUpperHome, type MedleyLevel } from '@tuvo/lessons'
import { joinClasses } from '@tuvo/ui'
import { useMemo, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { IkonOynat } from '../../../components/ikon'
import {
  Controls,
  evenNotes,
  flows,
  GameArea,
  GameButton,
  type GameEnv,
  type GameProps,
  MiniPad,
  notesToEvents,
  Prompt,
  padValue,
  pickPlayableTunes,
  Rounds,
  rowsOfDegrees,
  TuneCard,
  TuneDots,
  type TunePoolItem,
  toggleTuneChoice,
  useGamePlayer,
  useTunePool,
} from '../../kit'
import { Bridge } from './Bridge'
import {
  bridgeWarning,
  checkMedleyBridge,
  gapsOf,
  isJoinable,
  joinableOrder,
  medleyGroups,
  medleyRuleText,
} from './rules'
import './medley.css'

const NOTE_SEC = 0.4
const DEGREES = [1, 2, 3, 4, 5, 6, 7, 8]

/** The first tunes that can follow each other, in that order. */
function joinableTunes(items: TunePoolItem[], level: MedleyLevel, pads: number[]) {
  const lists = items.map(({ notes }) => notes)
  const order = joinableOrder(level, lists, pads)
  return order?.map((notes) => items[lists.indexOf(notes)])
}

/**
 * The child's own tunes and some ready ones. If no bridge can join these, all ready ones are
 * offered.
 */
function medleyChoices(pool: TunePoolItem[], level: MedleyLevel, pads: number[]): TunePoolItem[] {
  const choose = (want: number) =>
    pickPlayableTunes(pool, {
      minNotes: 3,
      maxNotes: 8,
      want,
      playable: (degree) => pads.includes(degree),
    })
  const few = choose(Math.max(level.pieces + 1, 3))
  return joinableTunes(few, level, pads) ? few : choose(Number.POSITIVE_INFINITY)
}

interface PickProps {
  level: MedleyLevel
  items: TunePoolItem[]
  picked: TunePoolItem[]
  pads: number[]
  isDone: boolean
  onPick: (picked: TunePoolItem[]) => void
  onNo: (text: string) => void
  onGo: () => void
}

function PiecePicker(props: PickProps) {
  const { level, items, picked, pads, isDone, onPick, onNo, onGo } = props
  const { t } = useTranslation()
  const { pieces } = level
  const fits = (tunes: TunePoolItem[]) =>
    isJoinable(
      level.rule,
      tunes.map(({ notes }) => notes),
      level.slots,
      pads,
    )
  const isFull = picked.length === pieces
  const isFar = isFull && !fits(picked)
  const toggle = (id: string) => {
    const ids = toggleTuneChoice(
      picked.map((item) => item.id),
      id,
      pieces,
    )
    const next = ids.flatMap((each) => items.find((item) => item.id === each) ?? [])
    onPick(next)
    if (next.length === pieces && !isFull && !fits(next)) onNo(t('e4f.medley.no.far'))
  }
  const prompt = t('e4f.medley.pickN', { n: pieces })
  return (
    <GameArea kind="medley" facts={{ phase: 'pick', picked: picked.length }}>
      <Prompt task={isFar ? t('e4f.medley.no.far') : prompt} testId="yol-medley-status" />
      <div className="tune-cards" role="group" aria-label={prompt}>
        {items.map((item) => (
          <TuneCard
            key={item.id}
            item={item}
            place={picked.indexOf(item) + 1}
            disabled={isDone}
            onPick={() => toggle(item.id)}
            testId={`yol-medley-pick-${item.id}`}
          />
        ))}
      </div>
      <Controls isOneLine>
        <GameButton
          isPrimary
          disabled={!isFull || isFar || isDone}
          testId="yol-medley-go"
          onClick={onGo}
        >
          {`${t('e4f.medley.go')} (${picked.length}/${pieces})`}
        </GameButton>
      </Controls>
    </GameArea>
  )
}

interface BuilderProps {
  env: GameEnv
  level: MedleyLevel
  pieces: TunePoolItem[]
  onChangePieces: () => void
}

function BridgeBuilder({ env, level, pieces, onChangePieces }: BuilderProps) {
  const { t } = useTranslation()
  const { rule, slots } = level
  const tunes = pieces.map(({ notes }) => notes)
  const gaps = gapsOf(tunes)
  const [bridges, setBridges] = useState<number[][]>(() => gaps.map(() => []))
  const [active, setActive] = useState(0)
  const [isPraised, setIsPraised] = useState(false)
  const [isPlayed, setIsPlayed] = useState(false)
  const player = useGamePlayer(env)
  const isLocked = isPlayed || env.isDone

  const openBridge = (all: number[][]) =>
    all.findIndex((stones, index) => checkMedleyBridge(rule, gaps[index], stones))
  const isReady = openBridge(bridges) < 0
  const build = (index: number, stones: number[]) => {
    const next = bridges.map((held, at) => (at === index ? stones : held))
    setBridges(next)
    setActive(index)
    setIsPraised(false)
    return next
  }
  const tap = (degree: number) => {
    player.touch(degree)
    if (bridges[active].length >= slots) return env.onNo(t('e4f.medley.no.fewer'))
    const stones = [...bridges[active], degree]
    const next = build(active, stones)
    const warning = bridgeWarning(rule, gaps[active], stones, slots)
    if (warning) return env.onNo(t(`e4f.medley.no.${warning}`))
    if (checkMedleyBridge(rule, gaps[active], stones)) return
    env.ctl.feedback('good')
    setIsPraised(true)
    setActive(openBridge(next) < 0 ? active : openBridge(next))
  }

  const groups = medleyGroups(tunes, bridges)
  const play = () => {
    setIsPlayed(true)
    const degrees = groups.flat().map(({ d }) => d)
    player.play(notesToEvents(evenNotes(degrees), NOTE_SEC), env.onOk)
  }
  const { key, values = {} } = medleyRuleText(rule)
  const ruleText = t(key, values)
  const prompt = () => {
    if (isPlayed) return t('e4f.medley.playing')
    return isPraised && !isReady ? t('e4f.medley.bridgeOk') : undefined
  }
  const firstOf = (group: number) => groups.slice(0, group).flat().length
  return (
    <GameArea
      kind="medley"
      isTall
      squares={2 * slots + 8}
      facts={{ phase: isPlayed ? 'play' : 'bridge', active, ready: isReady }}
    >
      <Prompt task={isReady ? t('e4f.medley.ready') : ruleText} testId="yol-medley-status">
        {prompt()}
      </Prompt>
      {isPlayed ? (
        <div className="g-tray medley-strip" data-testid="yol-medley-strip">
          {groups.map((notes, group) => (
            <TuneDots
              key={group}
              notes={notes.map((note, index) => ({
                ...note,
                isLit: player.isLit(firstOf(group) + index),
              }))}
            />
          ))}
        </div>
      ) : (
        <div className={joinClasses('medley-bridges', gaps.length > 1 && 'are-two')}>
          <p className="medley-rule" aria-hidden="true">
            {ruleText}
          </p>
          {bridges.map((stones, index) => (
            <Bridge
              key={index}
              n={index + 1}
              ends={gaps[index]}
              stones={stones}
              slots={slots}
              isActive={index === active}
              holds={!checkMedleyBridge(rule, gaps[index], stones)}
              disabled={isLocked}
              onActivate={() => setActive(index)}
              onUndo={() => build(index, stones.slice(0, -1))}
            />
          ))}
        </div>
      )}
      {!isPlayed && (
        <MiniPad
          rows={rowsOfDegrees(env.rows, DEGREES)}
          name={t('e4f.translate.stonesRow')}
          labelOf={(value) => t('e4f.common.pad', { n: foldUpperHome(value) })}
          disabled={env.isDone}
          onTap={tap}
        />
      )}
      <Controls isOneLine>
        <GameButton disabled={isLocked} testId="yol-medley-change" onClick={onChangePieces}>
          {t('e4f.medley.change')}
        </GameButton>
        <GameButton
          icon={<IkonOynat />}
          isPrimary
          glows={isReady}
          disabled={!isReady || isLocked}
          testId="yol-medley-play"
          onClick={play}
        >
          {t('e4f.medley.play')}
        </GameButton>
      </Controls>
    </GameArea>
  )
}

interface RoundProps {
  env: GameEnv
  level: MedleyLevel
  pool: TunePoolItem[]
}

function MedleyRound({ env, level, pool }: RoundProps) {
  const pads = useMemo(() => rowsOfDegrees(env.rows, DEGREES).map(padValue), [env.rows])
  const items = useMemo(() => medleyChoices(pool, level, pads), [pool, level, pads])
  const [picked, setPicked] = useState<TunePoolItem[]>([])
  const [isBuilding, setIsBuilding] = useState(false)
  if (isBuilding)
    return (
      <BridgeBuilder
        env={env}
        level={level}
        pieces={picked}
        onChangePieces={() => {
          setPicked([])
          setIsBuilding(false)
        }}
      />
    )
  const wasWonBefore = env.isDone && picked.length === 0
  const chosen = (wasWonBefore && joinableTunes(items, level, pads)) || picked
  // The child's pieces may arrive late, and change what is offered.
  const offered = chosen.flatMap(({ id }) => items.find((item) => item.id === id) ?? [])
  return (
    <PiecePicker
      level={level}
      items={items}
      picked={offered}
      pads={pads}
      isDone={env.isDone}
      onPick={setPicked}
      onNo={env.onNo}
      onGo={() => {
        setPicked(offered)
        setIsBuilding(true)
      }}
    />
  )
}

/** The child joins its own tunes to a medley, with a small bridge of stones between each two. */
export default function MedleyGame({ env, config, week }: GameProps<'medley'>) {
  const { fromLesson } = config
  const pool = useTunePool({ week, fromLesson, order: 'saved', rows: env.rows })
  return (
    <Rounds env={env} flow={flows.medley} rounds={config.levels}>
      {(env, level) => <MedleyRound env={env} level={level} pool={pool} />}
    </Rounds>
  )
}
