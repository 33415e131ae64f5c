import { joinClasses } from '@tuvo/ui'
import type { CSSProperties } from 'react'
import { useTranslation } from 'react-i18next'
import { ZunuMarker } from '../../kit'
import { type MazeProps, WayPad } from './ways'

/** The fork, flat: from Zunu a way to each pad, which lies above the buttons of its way. */
export function FlatMaze(maze: MazeProps) {
  const { forks, fork, sounding, bounced, opened, walked, isWon } = maze
  const { t } = useTranslation()
  const { ideas, correct } = forks[fork]!
  const isWalking = walked !== undefined
  const reached = maze.reached ?? (isWalking ? correct : undefined)
  const xOf = (way: number) => ((way + 0.5) / ideas.length) * 100
  const isTaken = (way: number) => way === correct && (way === opened || isWalking)
  return (
    <div className="dn-flat maze-flat" role="group" aria-label={t('e3b.maze.walked')}>
      <svg
        className="maze-paths"
        viewBox="0 0 100 100"
        preserveAspectRatio="none"
        aria-hidden="true"
      >
        {ideas.map((_, way) => (
          <path
            key={way}
            className={joinClasses(isTaken(way) && 'is-used')}
            d={`M50 42C50 62 ${xOf(way)} 54 ${xOf(way)} 82`}
          />
        ))}
      </svg>
      {ideas.map((_, way) => (
        <div key={way} className="maze-end" style={{ left: `${xOf(way)}%` }}>
          <WayPad
            way={way}
            isLit={way === sounding}
            isRight={isTaken(way)}
            isWrong={way === bounced}
          />
        </div>
      ))}
      <div
        key={fork}
        className={joinClasses('maze-walker', reached !== undefined && 'is-there')}
        style={{ '--at': `${reached === undefined ? 50 : xOf(reached)}%` } as CSSProperties}
      >
        <ZunuMarker
          wobble={bounced !== undefined && reached === bounced}
          joy={isWon}
          testId="yol-maze-zunu"
        />
      </div>
    </div>
  )
}
