/*
 * Draws a fold-out list of facts about the window, the browser and the 3D mode. `readScreen`
 * gathers the current values, and `collectScreenInfo` turns them into one text per label. Opening
 * the list starts an effect that refreshes the texts and follows size changes; closing it removes
 * the listeners again.
 */
import { useEffect, useState } from 'react'
import { APP_VERSION } from '../../platform'
import {
  readSlowStrikes,
  supports3d,
  useWorldMode,
  type WorldChoice,
  type WorldPref,
} from '../../store/worldMode'
import { collectScreenInfo, SCREEN_INFO_LABELS, type ScreenInfoField } from './screenInfo'

function readScreen(pref: WorldPref, mode: WorldChoice) {
  return collectScreenInfo({
    view: window,
    userAgent: navigator.userAgent,
    supports3d: supports3d(),
    pref,
    strikes: readSlowStrikes(),
    mode,
    version: APP_VERSION,
  })
}

/**
 * The order of the labels is the order on screen. The cast is needed because `Object.keys` is
 * typed as plain strings.
 */
const fields = Object.keys(SCREEN_INFO_LABELS) as ScreenInfoField[]

/** What a family reads out when it reports a problem. Nothing is watched while it is closed. */
export function ScreenInfoSection() {
  const { pref, liveMode } = useWorldMode()
  const [isOpen, setIsOpen] = useState(false)
  // Given as a function, so the screen is read once at mount and not on every render.
  const [info, setInfo] = useState(() => readScreen(pref, liveMode))

  useEffect(() => {
    if (!isOpen) return
    const update = () => setInfo(readScreen(pref, liveMode))
    // The texts may date from mounting, so they are read afresh before the first resize.
    update()
    window.addEventListener('resize', update)
    // Zooming with two fingers can change the visible area without a resize of the window.
    // Browsers without `visualViewport` skip this.
    window.visualViewport?.addEventListener('resize', update)
    return () => {
      window.removeEventListener('resize', update)
      window.visualViewport?.removeEventListener('resize', update)
    }
  }, [isOpen, pref, liveMode])

  return (
    <details
      className="settings-card settings-screen-info"
      lang="tr"
      data-testid="settings-screen-info"
      onToggle={(event) => setIsOpen(event.currentTarget.open)}
    >
      <summary>
        <h2>Ekran bilgisi</h2>
      </summary>
      <p className="g-hint">Sorun bildirirken bu satırları bize okuyun.</p>
      <dl>
        {fields.map((field) => (
          <div key={field}>
            <dt>{SCREEN_INFO_LABELS[field]}:</dt>
            <dd data-testid={`settings-screen-info-${field}`}>{info[field]}</dd>
          </div>
        ))}
      </dl>
    </details>
  )
}
