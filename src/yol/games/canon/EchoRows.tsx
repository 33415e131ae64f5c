import type { DegreeNote } from '@tuvo/lessons'
import { joinClasses } from '@tuvo/ui'
import type { CSSProperties, ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { type GamePlayer, GameStone } from '../../kit'
import type { Register } from './rules'

interface EchoRowsProps {
  notes: readonly DegreeNote[]
  follower: Register
  player: GamePlayer
  /** How many squares later the second voice begins; nothing: it isn't shown. */
  shift?: number
  /** The second voice has not been heard yet. */
  isWaiting?: boolean
  /** Draws a stone of the first voice, where it can be touched. */
  stoneOf?: (index: number, isLit: boolean) => ReactNode
}

/** The tune on its rail, and its echo on another one, as much later as it is heard. */
export function EchoRows(props: EchoRowsProps) {
  const { notes, follower, player, shift, isWaiting = false, stoneOf } = props
  const { t } = useTranslation()
  const isAlone = shift === undefined
  const rows = (['high', 'low'] as const).filter((row) => !isAlone || row !== follower)
  return (
    <div className="canon-rows">
      {rows.map((row) => {
        const voice = row === follower ? 1 : 0
        const isLit = (index: number) =>
          player.isLit(`${voice}:${index}`) || (isAlone && player.isLit(`1:${index}`))
        return (
          <div
            key={row}
            className={joinClasses(
              'canon-row',
              voice === 1 && 'is-follower',
              voice === 1 && isWaiting && 'is-waiting',
            )}
            role="group"
            aria-label={t(`e3c.canon.${row}`)}
            data-testid={`yol-canon-row-${row}`}
          >
            <b aria-hidden="true">{t(`e3c.canon.${row}`)}</b>
            <div className="g-rail">
              <span
                className="canon-stones"
                style={{ '--late': voice === 1 ? shift : 0 } as CSSProperties}
              >
                {notes.map(({ d, len }, index) =>
                  voice === 0 && stoneOf ? (
                    stoneOf(index, isLit(index))
                  ) : (
                    <GameStone
                      key={index}
                      degree={d}
                      len={len}
                      state={isLit(index) ? 'lit' : 'idle'}
                    />
                  ),
                )}
              </span>
            </div>
          </div>
        )
      })}
    </div>
  )
}
