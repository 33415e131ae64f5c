import { type ReactNode, useEffect, useEffectEvent, useState } from 'react'
import { IkonOynat } from '../../components/ikon'
import { GameButton } from './GameButton'
import { TapToHearNote } from './TapToHearNote'
import type { GameEnv } from './types'
import { useAutoPlayOnce } from './useAutoPlayOnce'
import type { GamePlayer, GameSound } from './useGamePlayer'
import type { TapRun } from './useTapRun'
import { retryDelayMs } from './verdict'

interface ModelOptions {
  onStart?: () => void
  onHeard?: () => void
  /** The run that the child prepares for. Once that has begun, the model only plays when asked. */
  run?: Pick<TapRun, 'phase'>
  /** Whether it plays again for a child who hesitates. */
  playsAsHelp?: boolean
  /**
   * Whether its button glows for such a child. Unless given, it does if the model plays as help and
   * wasn't heard yet.
   */
  glowsAsHelp?: boolean
  /** Whether it may cut short what sounds now. */
  cutsIn?: boolean
}

/** What must be heard first: it plays by itself, on a touch, and again as help. */
export function useModel(
  env: GameEnv,
  player: GamePlayer,
  sounds: () => readonly GameSound[],
  { onStart, onHeard, run, playsAsHelp = true, glowsAsHelp, cutsIn = false }: ModelOptions = {},
) {
  const [isHeard, setIsHeard] = useState(false)
  const isDisabled = (player.isPlaying && !cutsIn) || env.isDone
  const isQuiet = !player.isPlaying && !player.isWaiting && !env.isDone
  const isBefore = !run || run.phase === 'idle'
  const hear = (tune: readonly GameSound[]) => {
    onStart?.()
    player.hear(tune, () => {
      setIsHeard(true)
      onHeard?.()
    })
  }
  const play = () => hear(sounds())
  const needsTap = useAutoPlayOnce(env.autoPlayMs, isHeard || !isQuiet || !isBefore, play)

  const playAsHelp = useEffectEvent(() => {
    if (playsAsHelp && isBefore && isQuiet) play()
  })
  useEffect(() => {
    if (env.help >= 2) playAsHelp()
  }, [env.help])

  return {
    play,
    /** Goes on to another tune, which is to be heard anew. */
    next(tune: readonly GameSound[]) {
      setIsHeard(false)
      hear(tune)
    },
    /**
     * Plays it once more after the sound for a wrong answer. A touch on its button plays it at
     * once.
     */
    again: () => player.soon(play, retryDelayMs()),
    isHeard,
    isDisabled,
    glows: needsTap || (env.help >= 1 && isQuiet && (glowsAsHelp ?? (playsAsHelp && !isHeard))),
    needsTap,
  }
}

export type Model = ReturnType<typeof useModel>

interface ListenButtonProps {
  model: Model
  children: ReactNode
  testId?: string
  /** The honey button: until the model was heard, unless the game says otherwise. */
  isPrimary?: boolean
  disabled?: boolean
}

export function ListenButton({
  model,
  children,
  testId,
  isPrimary = !model.isHeard,
  disabled = false,
}: ListenButtonProps) {
  return (
    <>
      <GameButton
        icon={<IkonOynat />}
        isPrimary={isPrimary}
        glows={model.glows}
        disabled={model.isDisabled || disabled}
        testId={testId}
        onClick={model.play}
      >
        {children}
      </GameButton>
      {model.needsTap && <TapToHearNote />}
    </>
  )
}
