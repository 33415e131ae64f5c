/*
 * Turns the state of a device into short texts that can be read aloud. The labels are the source
 * of the field names: both types derive from them, so a new label doesn't compile until
 * `collectScreenInfo` fills it. Apart from the reduced-motion setting, all values come in through
 * ScreenInfoInputs, which lets a plain object stand in for the window.
 */
import { mediaMatches, REDUCED_MOTION } from '../../platform'
import type { WorldChoice, WorldPref } from '../../store/worldMode'

/** What support needs to know about a device; Turkish in every language. */
export const SCREEN_INFO_LABELS = {
  inner: 'Pencere (innerWidth × innerHeight)',
  visual: 'Görünür alan (visualViewport)',
  dpr: 'Piksel oranı (devicePixelRatio)',
  orientation: 'Yön',
  reducedMotion: 'Hareketi azalt (reduced-motion)',
  supports3d: '3B dönüşüm desteği (preserve-3d)',
  pref: '3B ayarı (pref)',
  strikes: 'Yavaş çıkma sayısı',
  mode: 'Şu anki kip (useWorldMode)',
  webview: 'WebView / Chrome sürümü',
  app: 'Uygulama sürümü',
}

export type ScreenInfoField = keyof typeof SCREEN_INFO_LABELS
export type ScreenInfo = Record<ScreenInfoField, string>

export interface ScreenInfoInputs {
  view: Pick<
    Window,
    'innerWidth' | 'innerHeight' | 'visualViewport' | 'devicePixelRatio' | 'screen'
  >
  userAgent: string
  supports3d: boolean
  pref: WorldPref
  strikes: number
  mode: WorldChoice
  version: string
}

function rounded(value: number): string {
  // Keeps at most one decimal: 2.625 becomes 26.25, then 26, then "2.6", while 390 stays "390".
  return String(Math.round(value * 10) / 10)
}

function size(width: number, height: number): string {
  return `${rounded(width)} × ${rounded(height)}`
}

function yesOrNo(isYes: boolean): string {
  return isYes ? 'evet' : 'hayır'
}

export function describeBrowser(userAgent: string): string {
  // Takes the full version, as in 120.0.6099.43. Browsers that don't name Chrome, such as Safari
  // on an iPad, end up as "?".
  const version = userAgent.match(/Chrome\/([\d.]+)/)?.[1]
  if (!version) return '?'
  // Either mark is enough: `; wv)`, or a `Version/` right before `Chrome/`, which Chrome itself
  // doesn't send.
  const isWebView = /;\s*wv\)|Version\/[\d.]+ Chrome/.test(userAgent)
  return `Chrome ${version}${isWebView ? ' (WebView)' : ''}`
}

export function collectScreenInfo(inputs: ScreenInfoInputs): ScreenInfo {
  const { view } = inputs
  const { innerWidth, innerHeight, visualViewport } = view
  // Not every browser has `screen.orientation`, and then the bracket is left out. The word before
  // it comes from the window's size, so a wide window on an upright screen reads "yatay
  // (portrait-primary)". A square window counts as "yatay" too.
  const orientation = view.screen.orientation?.type
  return {
    inner: size(innerWidth, innerHeight),
    visual: visualViewport ? size(visualViewport.width, visualViewport.height) : '?',
    dpr: rounded(view.devicePixelRatio),
    orientation:
      (innerHeight > innerWidth ? 'dikey' : 'yatay') + (orientation ? ` (${orientation})` : ''),
    reducedMotion: yesOrNo(mediaMatches(REDUCED_MOTION)),
    supports3d: yesOrNo(inputs.supports3d),
    pref: inputs.pref,
    strikes: String(inputs.strikes),
    mode: inputs.mode === 'world' ? '3B (world)' : 'düz (flat)',
    webview: describeBrowser(inputs.userAgent),
    app: inputs.version,
  }
}
