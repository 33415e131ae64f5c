export { THEME_CHOICES, type ThemeChoice } from './rules'
export { TEMA_KEY, useThemeStore, watchTema } from './store'
