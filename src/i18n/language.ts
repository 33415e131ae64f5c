import type { Locale } from '@tuvo/theory'
import { useTranslation } from 'react-i18next'

export const SUPPORTED_LANGUAGES: readonly Locale[] = ['tr', 'en']
export const FALLBACK_LANGUAGE: Locale = 'tr'

/** The interface language for a language tag such as "en-GB"; Turkish for every other language. */
export function uiLanguage(tag?: string): Locale {
  const code = tag?.slice(0, 2).toLowerCase()
  return SUPPORTED_LANGUAGES.find((language) => language === code) ?? FALLBACK_LANGUAGE
}

/** The language in force; the component follows a change. */
export function useUiLanguage(): Locale {
  return uiLanguage(useTranslation().i18n.language)
}
