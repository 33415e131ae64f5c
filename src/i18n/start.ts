import type { Locale } from '@tuvo/theory'
import i18next, { type InitOptions } from 'i18next'
import { initReactI18next } from 'react-i18next'
import { FALLBACK_LANGUAGE, SUPPORTED_LANGUAGES, uiLanguage } from './language'
import { loadTexts, type TextPart } from './texts'

const NAMESPACE = 'translation'

/** Dots part the names of a key, colons don't; React escapes what it shows. */
export const libraryOptions: InitOptions = {
  fallbackLng: FALLBACK_LANGUAGE,
  nsSeparator: false,
  interpolation: { escapeValue: false },
}

const added = new Set<string>()

async function addTexts(language: Locale, part: TextPart): Promise<void> {
  const name = `${language} ${part}`
  if (added.has(name)) return
  const texts = await loadTexts(language, part)
  i18next.addResourceBundle(language, NAMESPACE, texts, true, true)
  added.add(name)
}

async function addAllTexts(language: Locale): Promise<void> {
  await Promise.all([addTexts(language, 'base'), addTexts(language, 'bundles')])
}

/** Begins to load texts; whether they come shows when they are needed. */
export function preloadTexts(language: Locale, part: TextPart = 'base'): void {
  loadTexts(language, part).catch(() => {})
}

/** Lets every language be chosen, also when the network has gone since. */
export function preloadLanguages(): void {
  for (const language of SUPPORTED_LANGUAGES) {
    preloadTexts(language, 'base')
    preloadTexts(language, 'bundles')
  }
}

let tellStarted = () => {}
const started = new Promise<void>((resolve) => {
  tellStarted = resolve
})

/** Starts the translations. The first screen waits for the base alone, the others for the rest. */
export async function initI18n(
  language: Locale = uiLanguage(navigator.language),
  parts: 'base' | 'all' = 'all',
): Promise<void> {
  const options = { ...libraryOptions, lng: language, resources: {}, react: { useSuspense: false } }
  await i18next.use(initReactI18next).init(options)
  await addTexts(language, 'base').catch((error) => {
    if (language === FALLBACK_LANGUAGE) throw error
    console.warn('Metinler yüklenemedi:', error)
    return addTexts(FALLBACK_LANGUAGE, 'base')
  })
  document.documentElement.lang = language
  tellStarted()
  if (parts === 'all') await addTexts(language, 'bundles')
}

/** Adds the texts of the later screens, in the language in force. */
export async function loadBundles(): Promise<void> {
  preloadTexts(uiLanguage(navigator.language), 'bundles')
  await started
  // The base, too: the first screen may have opened in Turkish for want of it.
  await addAllTexts(uiLanguage(i18next.language))
}

let wanted: Locale | undefined

/**
 * Switches every shown text to a language as soon as all of it is there, and answers whether it did. The
 * last choice counts, however long one loads.
 */
export async function changeLanguage(language: Locale): Promise<boolean> {
  wanted = language
  try {
    await addAllTexts(language)
  } catch (error) {
    console.warn('Metinler yüklenemedi:', error)
    return false
  }
  if (wanted !== language) return false
  await i18next.changeLanguage(language)
  document.documentElement.lang = language
  return true
}
