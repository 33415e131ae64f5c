import type { ReactNode } from 'react'
import { IkonDur, IkonOynat } from '../../components/ikon'
import { GameButton } from './GameButton'

interface MachineButtonProps {
  machine: { isRunning: boolean; start: () => void; stop: () => void }
  /** What it says now: to start, or to stop. */
  children: ReactNode
  glows?: boolean
  disabled: boolean
  testId: string
}

/** Starts and stops music that goes round and round. */
export function MachineButton({ machine, children, ...look }: MachineButtonProps) {
  const { isRunning, start, stop } = machine
  return (
    <GameButton
      isPrimary
      icon={isRunning ? <IkonDur /> : <IkonOynat />}
      onClick={isRunning ? stop : start}
      {...look}
    >
      {children}
    </GameButton>
  )
}
