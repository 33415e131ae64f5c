import { joinClasses } from '@tuvo/ui'
import { type PointerEvent, useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { IkonYukari } from '../../../components/ikon'
import { ACTS_ON_PRESS, capturePointer, isOfPointer, usePointerDown } from '../../../platform'
import { isUnmeant } from '../../kit'
import { isLoudAfterPress } from './rules'

interface PedalProps {
  isLoud: boolean
  onChange: (isLoud: boolean) => void
  disabled: boolean
}

/**
 * A pedal for playing loud: hold it down, or switch it on and off with a short tap. Another finger
 * plays meanwhile.
 */
export function Pedal({ isLoud, onChange, disabled }: PedalProps) {
  const { t } = useTranslation()
  const press = useRef<{ pointerId: number; at: number; wasLoud: boolean }>(undefined)
  const release = (event: PointerEvent, isLoudNow: (held: number, wasLoud: boolean) => boolean) => {
    const held = press.current
    if (held?.pointerId !== event.pointerId) return
    press.current = undefined
    onChange(isLoudNow(event.timeStamp - held.at, held.wasLoud))
  }
  const down = usePointerDown((event, pointerId) => {
    event.preventDefault()
    if (disabled || press.current || event.button !== 0 || isUnmeant(event)) return
    press.current = { pointerId, at: event.timeStamp, wasLoud: isLoud }
    capturePointer({ currentTarget: event.currentTarget, pointerId })
    onChange(true)
  })
  return (
    <button
      type="button"
      className={joinClasses('rv-btn game-btn applause-pedal', isLoud && 'is-down')}
      aria-pressed={isLoud}
      aria-disabled={disabled}
      aria-label={`${t('e4f.applause.pedal')}. ${t('e4f.applause.pedalHint')}`}
      data-testid="yol-applause-pedal"
      {...{ [ACTS_ON_PRESS]: '' }}
      onContextMenu={(event) => event.preventDefault()}
      {...down}
      onPointerUp={(event) =>
        release(event, (heldMs, wasLoud) => isLoudAfterPress(wasLoud, heldMs))
      }
      onPointerCancel={(event) => release(event, () => false)}
      onClick={({ nativeEvent }) => {
        if (!disabled && !isOfPointer(nativeEvent)) onChange(!isLoud)
      }}
    >
      <IkonYukari />
      <span>{t('e4f.applause.pedal')}</span>
    </button>
  )
}
