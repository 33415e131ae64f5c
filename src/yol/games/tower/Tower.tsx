import { joinClasses } from '@tuvo/ui'
import type { CSSProperties, ReactNode } from 'react'

interface TowerProps {
  /** From the ground up; nothing: the floor is still open. */
  floors: readonly ReactNode[]
  name: string
  floorName: (floor: number) => string
  isLit: boolean
  testId?: string
}

/** Stones on a pole: they sound all at once. */
export function Tower({ floors, name, floorName, isLit, testId }: TowerProps) {
  return (
    <div
      className={joinClasses('chord-tower', isLit && 'is-lit')}
      role="group"
      aria-label={name}
      data-lit={isLit}
      data-testid={testId}
      style={{ '--floors': floors.length } as CSSProperties}
    >
      {floors
        .map((stone, index) => (
          <div
            key={index}
            className={joinClasses('tower-floor', !stone && 'is-empty')}
            role="img"
            aria-label={floorName(index + 1)}
            data-testid={testId && `yol-tower-floor-${index + 1}`}
          >
            {stone}
          </div>
        ))
        .reverse()}
    </div>
  )
}
