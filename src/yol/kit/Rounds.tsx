import { createContext, type ReactNode, useLayoutEffect, useRef, useState } from 'react'
import type { RoundFlow } from './flows'
import type { GameEnv } from './types'
import { useOneShot } from './useOneShot'
import { verdictCue } from './verdict'

/** What a game's frame shows of the rounds it belongs to. */
export interface RoundState {
  flow: RoundFlow
  index: number
  total: number
  /** How many rounds are won. */
  won: number
  /** The round is won, and another one follows. */
  isWon: boolean
}

export const RoundContext = createContext<RoundState | null>(null)

interface RoundsProps<Round> {
  env: GameEnv
  flow: RoundFlow
  rounds: readonly Round[]
  children: (env: GameEnv, round: Round, index: number) => ReactNode
}

/** Moves the keyboard's focus into the new round, so that the child needn't look for it. */
function focusFirstToy(block: HTMLElement | null): boolean {
  const toy = block?.querySelector<HTMLElement>(
    '.game .pri, .game button:not([aria-disabled=true])',
  )
  toy?.focus({ preventScroll: true })
  return Boolean(toy)
}

/**
 * Leads through the rounds of a game. Each round is a component of its own that begins afresh, with
 * an `env` whose `onOk` wins the round. What has to outlive a round is state of the game around it.
 * A finished game shows its last round.
 */
export function Rounds<Round>({ env, flow, rounds, children }: RoundsProps<Round>) {
  const [index, setIndex] = useState(env.isDone ? rounds.length - 1 : 0)
  const [isWon, setIsWon] = useState(env.isDone)
  const block = useRef<HTMLDivElement>(null)
  const hadFocus = useRef(false)
  const isLast = index >= rounds.length - 1

  const advance = () => {
    hadFocus.current = block.current?.contains(document.activeElement) ?? false
    setIsWon(false)
    setIndex(index + 1)
  }
  useOneShot(isWon && !isLast ? flow.pauseMs : undefined, advance, index)
  // biome-ignore lint/correctness/useExhaustiveDependencies: every new round takes the focus over
  useLayoutEffect(() => {
    if (!hadFocus.current || focusFirstToy(block.current)) return
    // A little world appears only when its room has been measured.
    const frame = requestAnimationFrame(() => focusFirstToy(block.current))
    return () => cancelAnimationFrame(frame)
  }, [index])

  const winRound = () => {
    if (isWon) return
    setIsWon(true)
    if (isLast) return env.onOk()
    if (flow.hasSparks) env.ctl.feedback('good')
    if (flow.hasCue) env.audio.playPitches(verdictCue('ok'), 'edo12')
  }
  const round = rounds[index]
  if (round === undefined) return null
  const roundEnv: GameEnv = {
    ...env,
    isDone: env.isDone || isWon,
    autoPlayMs: index === 0 ? env.autoPlayMs : flow.nextModelMs,
    onOk: winRound,
  }
  const won = index + Number(isWon)
  const state = { flow, index, total: rounds.length, won, isWon: isWon && !isLast }
  return (
    <RoundContext value={state}>
      <div ref={block} className="rounds" key={index}>
        {children(roundEnv, round, index)}
      </div>
    </RoundContext>
  )
}
