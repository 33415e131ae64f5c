export { dayText } from './dayText'
export type { TextKey, TextMessage, TextName, TextValues, Translate } from './keys'
export { SUPPORTED_LANGUAGES, uiLanguage, useUiLanguage } from './language'
export { levelName } from './levelName'
export {
  changeLanguage,
  initI18n,
  loadBundles,
  loadLanguage,
  preloadLanguages,
  preloadTexts,
} from './start'
