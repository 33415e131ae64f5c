import { foldUpperHome } from '@tuvo/lessons'
import { joinClasses } from '@tuvo/ui'
import { useTranslation } from 'react-i18next'
import { IkonGeriAl, IkonOnay } from '../../../components/ikon'
import { GameButton, GameStone, SlotPlace, ToyButton } from '../../kit'
import type { BridgeEnds } from './rules'

interface BridgeProps {
  /** From 1. */
  n: number
  ends: BridgeEnds
  stones: readonly number[]
  slots: number
  isActive: boolean
  /** It keeps the rule. */
  holds: boolean
  disabled: boolean
  onActivate: () => void
  onUndo: () => void
}

/** The last stone of a piece, the first of the next, and the places between them. */
export function Bridge(props: BridgeProps) {
  const { n, ends, stones, slots, isActive, holds, disabled, onActivate, onUndo } = props
  const { t } = useTranslation()
  const testId = `yol-medley-bridge-${n}`
  const labelOf = (degree: number) => t('e4f.translate.stone', { n: foldUpperHome(degree) })
  const places = Array.from({ length: slots }, (_, index) => stones[index] ?? 0)
  return (
    <div
      className={joinClasses('medley-bridge', isActive && 'is-active', holds && 'is-ok')}
      data-testid={testId}
      data-state={holds ? 'ok' : 'open'}
    >
      <ToyButton
        className="medley-name"
        aria-pressed={isActive}
        disabled={disabled}
        testId={`${testId}-name`}
        onPress={onActivate}
      >
        {t('e4f.medley.bridge', { n })}
        {holds && <IkonOnay />}
      </ToyButton>
      <div className="medley-span">
        <GameStone degree={ends.from} len={2} label={labelOf(ends.from)} />
        <div className="game-row g-rail">
          {places.map((degree, index) =>
            degree ? (
              <GameStone
                key={index}
                degree={degree}
                len={2}
                state={holds ? 'ok' : 'idle'}
                label={labelOf(degree)}
                testId={`${testId}-stone-${index}`}
              />
            ) : (
              <SlotPlace
                key={index}
                state={isActive && index === stones.length && !holds ? 'next' : 'idle'}
                label={t('ek.game.rest')}
                disabled={disabled}
                testId={`${testId}-stone-${index}`}
                onClick={onActivate}
              />
            ),
          )}
        </div>
        <GameStone degree={ends.to} len={2} label={labelOf(ends.to)} />
      </div>
      <GameButton
        again="more"
        icon={<IkonGeriAl />}
        disabled={disabled || stones.length === 0}
        testId={`${testId}-undo`}
        onClick={onUndo}
      >
        {t('e4f.medley.undo')}
      </GameButton>
    </div>
  )
}
