import { joinClasses } from '@tuvo/ui'
import { type CSSProperties, createContext, type ReactNode, useContext, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { KNOWS_DOUBLE_TAPS } from '../../platform'
import { HeadSlot, useRoundTask } from './HeadInfo'
import { RoundContext, type RoundState } from './Rounds'
import type { GameKind } from './types'
import { useFocusedPlace } from './useFocusedPlace'
import './game-area.css'
import './game-row.css'

type Fact = string | number | boolean | undefined

interface GameAreaProps {
  /** Also gives the frame its test id, `yol-<kind>`, and its class, `game--<kind>`. */
  kind: GameKind
  /** What tests and styles may know of the game, as "data-" attributes. */
  facts?: Record<string, Fact>
  /** How many grid squares the longest row has. The size of all stones follows from it. */
  squares?: number
  /** How many squares an ordinary stone is long. */
  unit?: 1 | 2
  /**
   * For a game that needs all the height: on short phones its buttons stand beside the round's
   * pegs.
   */
  isTall?: boolean
  children: ReactNode
}

function levelFacts(rounds: RoundState | null) {
  if (!rounds) return {}
  return { level: rounds.index + (rounds.flow.firstLevel ?? 0), levels: rounds.total }
}

/** The frame of every game: as high as the room it gets, its parts one below the other. */
export function GameArea({ kind, facts, squares = 8, unit = 2, isTall, children }: GameAreaProps) {
  const rounds = useContext(RoundContext)
  const focus = useFocusedPlace()
  const attributes = Object.fromEntries(
    Object.entries({ ...levelFacts(rounds), ...facts }).map(([name, fact]) => [
      `data-${name}`,
      fact,
    ]),
  )
  return (
    <div
      className={joinClasses('game g-quiet', `game--${kind}`, isTall && 'is-tall')}
      data-testid={`yol-${kind}`}
      style={{ '--squares': Math.max(squares, 4), '--unit': unit } as CSSProperties}
      {...KNOWS_DOUBLE_TAPS}
      {...attributes}
      {...focus}
    >
      {children}
    </div>
  )
}

function RoundPegs({ rounds: { flow, index, total, won } }: { rounds: RoundState }) {
  const { t } = useTranslation()
  return (
    <span
      className="g-pegs g-pegs--small game-rounds"
      role="img"
      aria-label={t(flow.level, { n: index + 1, total })}
      data-testid="yol-rounds"
    >
      {Array.from({ length: total }, (_, at) => (
        <i key={at} className={joinClasses(at < won && 'is-done', at === won && 'is-now')} />
      ))}
    </span>
  )
}

/** The child has come back to a game that was won before: it shows its solution. */
export const WonBefore = createContext(false)

interface PromptProps {
  /** What this round asks beyond the lesson's own sentence. Zunu says it in his bubble. */
  task?: string
  /** The task in Zunu's own words, where its text speaks about him. */
  said?: string
  children?: ReactNode
  testId?: string
}

/** What to do now, beside the round's pegs. On small screens only screen readers get the words. */
export function Prompt({ task, said = task, children, testId }: PromptProps) {
  const { t } = useTranslation()
  const rounds = useContext(RoundContext)
  const [firstTask] = useState(task)
  // In a game of one round the lesson's own sentence has said it already, and better.
  const isNew = (rounds?.total ?? 1) > 1 || task !== firstTask
  const isSaid = useRoundTask(said, isNew) && isNew
  const won = useContext(WonBefore) ? 'yol.great' : rounds?.isWon && rounds.flow.won
  return (
    <div className="game-info">
      {rounds && rounds.total > 1 && (
        <HeadSlot slot="levels">
          <RoundPegs rounds={rounds} />
        </HeadSlot>
      )}
      <HeadSlot slot="hint">
        <p className="game-prompt" role="status" aria-live="polite" data-testid={testId}>
          {won ? t(won) : (children ?? (isSaid ? undefined : task))}
        </p>
      </HeadSlot>
    </div>
  )
}

interface ControlsProps {
  /** There is one button to press; the others are small tools beside or below it. */
  hasTools?: boolean
  /** On a phone all buttons share one line, which leaves the toys more height. */
  isOneLine?: boolean
  children: ReactNode
}

/** The place of a game's buttons: below, or at the right on a phone held sideways. */
export function Controls({ hasTools, isOneLine, children }: ControlsProps) {
  const className = joinClasses(
    'game-controls',
    hasTools && 'has-tools',
    isOneLine && 'is-one-line',
  )
  return <div className={className}>{children}</div>
}

interface GamePictureProps {
  /** What it shows sounds now. */
  isLit?: boolean
  children: ReactNode
}

/** The part of a game that takes all the room the others leave. */
export function GamePicture({ isLit, children }: GamePictureProps) {
  return <div className={joinClasses('game-picture', isLit && 'is-lit')}>{children}</div>
}
