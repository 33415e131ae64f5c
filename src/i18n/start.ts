import type { Locale } from '@tuvo/theory'
import i18next, { type InitOptions } from 'i18next'
import { initReactI18next } from 'react-i18next'
import { FALLBACK_LANGUAGE, SUPPORTED_LANGUAGES, uiLanguage } from './language'
import { loadTexts, type TextPart } from './texts'

const NAMESPACE = 'translation'

/** A colon in a key is a part of its name. Values needn't be escaped, as React does that. */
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

/** Begins to load texts. A failure is reported only when they are needed. */
export function preloadTexts(language: Locale, part: TextPart = 'base'): void {
  loadTexts(language, part).catch(() => {})
}

/** Loads the texts of every language, so that each can still be chosen without a network. */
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

/**
 * Starts the translations. The first screens need only the base texts, all others the bundles too.
 */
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
  // Also the base: where it didn't load, the first screen has opened in Turkish.
  await addAllTexts(uiLanguage(i18next.language))
}

let wanted: Locale | undefined

/**
 * Loads all texts of a language that was chosen, and answers whether it can be shown now. Of several
 * choices the last one counts, even where an earlier one loads longer.
 */
export async function loadLanguage(language: Locale): Promise<boolean> {
  wanted = language
  try {
    await addAllTexts(language)
  } catch (error) {
    console.warn('Metinler yüklenemedi:', error)
    return false
  }
  return wanted === language
}

/** Switches every shown text to a language whose texts are there. */
export async function changeLanguage(language: Locale): Promise<void> {
  await i18next.changeLanguage(language)
  document.documentElement.lang = language
}
