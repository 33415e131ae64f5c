import { joinClasses } from '@tuvo/ui'
import { Audience } from '@tuvo/ui/drawing/games'
import type { CSSProperties } from 'react'
import { GameStone, ZunuMarker } from '../../kit'
import type { ConcertProps } from './concert'

const LISTENERS = 6

/** The stage, flat: two curtains before it, and listeners who clap at the end. */
export function FlatStage({ label, isOpen, isPlaying, isOver, notes, isLit }: ConcertProps) {
  return (
    <div
      className={joinClasses(
        'dn-flat stage-flat',
        isOpen && 'is-open',
        isPlaying && 'is-playing',
        isOver && 'is-over',
      )}
      role="group"
      aria-label={label}
      style={{ '--count': Math.max(4, notes.length) } as CSSProperties}
    >
      <div className="stage-boards" />
      <i className="stage-beam" />
      <i className="stage-beam is-right" />
      <div className="stage-row">
        {notes.map((degree, index) => (
          <GameStone key={index} degree={degree} state={isLit(index) ? 'lit' : 'idle'} />
        ))}
      </div>
      <div className="stage-cloth" />
      <div className="stage-cloth is-right" />
      <div className="stage-star">
        <ZunuMarker joy={isPlaying || isOver} testId="yol-stage-zunu" />
      </div>
      <div className="stage-valance" />
      <div className="stage-seats">
        <Audience total={LISTENERS} lit={isOver ? LISTENERS : 0} />
      </div>
    </div>
  )
}
