import { joinClasses, soundStoneClass } from '@tuvo/ui'
import { IkonOnay, IkonSesAcik, IkonTekrar } from '../../../components/ikon'
import type { Fork } from './rules'

/** What the maze shows of the walk, as a world and flat. */
export interface MazeProps {
  forks: readonly Fork[]
  /** The fork before which Zunu stands. */
  fork: number
  /**
   * Ways of this fork: the one that sounds, the wrong one that was tried, and the right one once it
   * is found.
   */
  sounding?: number
  bounced?: number
  opened?: number
  /** The one on whose pad Zunu stands. */
  reached?: number
  /** How far the last walk has come; -1 at its start. */
  walked?: number
  isWon: boolean
  shakes: number
}

interface WayPadProps {
  way: number
  isLit?: boolean
  isRight?: boolean
  isWrong?: boolean
}

/** A pad tells that its way sounds, but not what. */
export function WayPad({ way, isLit, isRight, isWrong }: WayPadProps) {
  return (
    <span
      className={joinClasses(
        soundStoneClass('maze-pad'),
        isLit && 'is-lit',
        isRight && 'is-correct',
        isWrong && 'is-retry',
      )}
    >
      <IkonSesAcik />
      {way + 1}
      {(isRight || isWrong) && (
        <span className="g-stone__mark">{isRight ? <IkonOnay /> : <IkonTekrar />}</span>
      )}
    </span>
  )
}
