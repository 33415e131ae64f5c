import type { ReactNode } from 'react'
import { GameButton } from './GameButton'
import type { GameEnv } from './types'
import type { TapRun } from './useTapRun'

interface StartButtonProps {
  env: GameEnv
  run: Pick<TapRun, 'phase' | 'isLive' | 'start'>
  children: ReactNode
  testId: string
  /** For a game that has more to do than to start the run. */
  onStart?: () => void
  disabled?: boolean
}

/** Starts a run in time; it glows for a child who hesitates before it. */
export function StartButton({
  env,
  run,
  children,
  testId,
  onStart = run.start,
  disabled = run.isLive || env.isDone,
}: StartButtonProps) {
  return (
    <GameButton
      isPrimary
      glows={env.help >= 1 && run.phase === 'idle'}
      disabled={disabled}
      testId={testId}
      onClick={onStart}
    >
      {children}
    </GameButton>
  )
}
