import { Boat } from '@tuvo/ui/drawing/toys'
import type { CSSProperties } from 'react'
import { useTranslation } from 'react-i18next'
import { GameStone, SlotPlace, ZunuMarker } from '../../kit'
import { type RiverProps, stoneStateIn } from './river'

/** The bridge, flat: pillars in the water, and places for the missing stones. */
export function FlatBridge(props: RiverProps) {
  const { t } = useTranslation()
  const { stops, laid, wrong, isChoosing, isHidden, isLocked, here, isCrossed, onGap } = props
  return (
    <div
      className="dn-flat bridge-river"
      role="group"
      aria-label={t('e4b.say.bridge')}
      style={{ '--count': stops.length } as CSSProperties}
    >
      <div className="bridge-water">
        <svg viewBox="0 0 400 30" preserveAspectRatio="none" aria-hidden="true">
          <path d={[8, 22].map((y) => `M0 ${y}${'q10 -7 20 0t20 0'.repeat(10)}`).join('')} />
        </svg>
        <svg className="bridge-boat" viewBox="-28 -50 56 60" aria-hidden="true">
          <Boat />
        </svg>
      </div>
      <div className="bridge-span" data-testid="yol-bridge-span">
        {stops.map((stop, index) => {
          const { gap, d } = stop
          const stone = gap === undefined ? d : laid[gap]
          const face = stone !== undefined && (
            <GameStone
              degree={stone}
              state={stoneStateIn(props, stop, stone)}
              isHidden={isHidden && gap !== undefined}
              testId={gap === undefined ? `yol-bridge-pillar-${d}` : `yol-bridge-tile-${gap}`}
            />
          )
          return (
            <div key={d} className={gap === undefined ? 'bridge-pillar' : 'bridge-gap'}>
              {gap === undefined ? (
                face
              ) : (
                <SlotPlace
                  len={1}
                  label={t('e4b.bridge.slot', { n: gap + 1 })}
                  state={gap === wrong ? 'retry' : isChoosing && !face ? 'next' : 'idle'}
                  disabled={isLocked}
                  testId={`yol-bridge-slot-${gap}`}
                  onClick={() => onGap(gap)}
                >
                  {face || undefined}
                </SlotPlace>
              )}
              {index === here && (
                <ZunuMarker wobble={wrong !== undefined} joy={isCrossed} testId="yol-bridge-zunu" />
              )}
            </div>
          )
        })}
      </div>
    </div>
  )
}
