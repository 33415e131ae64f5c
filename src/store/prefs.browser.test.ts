import i18next from 'i18next'
import { beforeEach, describe, expect, it } from 'vitest'
import { getSetting, putSetting } from '../db'
import { initI18n } from '../i18n'
import { TEMA_KEY } from '../tema'
import { loadPrefs, parsePrefs, resolvePrefs, usePrefs } from './prefs'

describe('the preferences in force', () => {
  const nothing = parsePrefs(undefined)
  it.each([
    [nothing, 'en-US', { language: 'en', naming: 'letters', region: 'intl' }],
    [nothing, 'fr', { language: 'tr', naming: 'solfege', region: 'tr' }],
    [{ language: 'en', region: 'tr' }, 'tr', { language: 'en', naming: 'letters', region: 'tr' }],
    [
      { language: 'en', naming: 'makam' },
      'tr',
      { language: 'tr', naming: 'solfege', region: 'tr' },
    ],
  ])('%o with a browser in %s', (stored, tag, expected) => {
    expect(resolvePrefs(parsePrefs(stored), tag)).toMatchObject(expected)
  })
})

describe('the stored preferences', () => {
  beforeEach(async () => {
    localStorage.removeItem(TEMA_KEY)
    await putSetting('prefs', null)
  })

  it('outlive a restart and switch every text', async () => {
    await initI18n('tr')
    await loadPrefs()
    await usePrefs.getState().setLanguage('en')
    expect(i18next.t('settings.title')).toBe('Settings')
    expect(document.documentElement.lang).toBe('en')

    usePrefs.getState().setNaming('numbers')
    await expect
      .poll(() => getSetting('prefs'))
      .toMatchObject({ language: 'en', naming: 'numbers' })
    expect(await loadPrefs()).toMatchObject({ language: 'en', naming: 'numbers', region: 'intl' })
  })

  it('hand an old night setting to the theme, once', async () => {
    await putSetting('prefs', { theme: 'dark' })
    await loadPrefs()
    expect(localStorage.getItem(TEMA_KEY)).toBe('gece')

    localStorage.setItem(TEMA_KEY, 'gunduz')
    await loadPrefs()
    expect(localStorage.getItem(TEMA_KEY)).toBe('gunduz')
  })
})
