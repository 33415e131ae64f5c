export { FALLBACK_LANGUAGE, SUPPORTED_LANGUAGES, uiLanguage, useUiLanguage } from './language'
export { changeLanguage, initI18n } from './start'
