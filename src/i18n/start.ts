import type { Locale } from '@tuvo/theory'
import i18next, { type InitOptions } from 'i18next'
import { initReactI18next } from 'react-i18next'
import { FALLBACK_LANGUAGE, uiLanguage } from './language'
import { loadTexts } from './texts'

const NAMESPACE = 'translation'

/** Dots part the names of a key, colons don't; React escapes what it shows. */
export const libraryOptions: InitOptions = {
  fallbackLng: FALLBACK_LANGUAGE,
  nsSeparator: false,
  interpolation: { escapeValue: false },
}

async function addTexts(language: Locale): Promise<void> {
  if (i18next.hasResourceBundle(language, NAMESPACE)) return
  try {
    i18next.addResourceBundle(language, NAMESPACE, await loadTexts(language))
  } catch (error) {
    console.warn('Metinler yüklenemedi:', error)
  }
}

/** Starts the translations; the first screen waits for this. */
export async function initI18n(language: Locale = uiLanguage(navigator.language)): Promise<void> {
  await i18next.use(initReactI18next).init({
    ...libraryOptions,
    lng: language,
    resources: { [FALLBACK_LANGUAGE]: { [NAMESPACE]: await loadTexts(FALLBACK_LANGUAGE) } },
    react: { useSuspense: false },
  })
  await addTexts(language)
  document.documentElement.lang = language
}

let wanted: Locale | undefined

/** Switches every shown text to another language. The last choice counts, however long one loads. */
export async function changeLanguage(language: Locale): Promise<void> {
  wanted = language
  await addTexts(language)
  if (wanted !== language) return
  await i18next.changeLanguage(language)
  document.documentElement.lang = language
}
