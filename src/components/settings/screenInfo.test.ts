/*
 * Checks how a user agent becomes a browser name and how the measures of a window become texts.
 * The inputs are made up, so no real phone or tablet is needed.
 */
import { expect, it } from 'vitest'
import { collectScreenInfo, describeBrowser } from './screenInfo'

/**
 * The bracket is left open, so that each case can close it with or without the `wv` mark.
 */
const android = 'Mozilla/5.0 (Linux; Android 11; SM-T220'

it.each([
  [`${android}; wv) Version/4.0 Chrome/120.0.6099.43 Safari`, 'Chrome 120.0.6099.43 (WebView)'],
  [`${android}) Version/4.0 Chrome/90.0.4430.210 Safari`, 'Chrome 90.0.4430.210 (WebView)'],
  [`${android}) Chrome/90.0.4430.210 Safari`, 'Chrome 90.0.4430.210'],
  ['Mozilla/5.0 (iPad) Version/14.0 Safari', '?'],
])('reads the browser from %s', (userAgent, expected) => {
  expect(describeBrowser(userAgent)).toBe(expected)
})

it('describes an upright phone in plain words', () => {
  const view = {
    innerWidth: 390,
    innerHeight: 844.56,
    devicePixelRatio: 2.625,
    visualViewport: null,
    screen: { orientation: { type: 'portrait-primary' } } as Screen,
  }
  const rest = { userAgent: '', supports3d: true, pref: 'auto', strikes: 2, version: '1' } as const
  // `toMatchObject` lets fields be left out, such as `reducedMotion`, which doesn't come from
  // these inputs.
  expect(collectScreenInfo({ view, mode: 'flat', ...rest })).toMatchObject({
    inner: '390 × 844.6',
    visual: '?',
    dpr: '2.6',
    orientation: 'dikey (portrait-primary)',
    supports3d: 'evet',
    strikes: '2',
    mode: 'düz (flat)',
  })
})
