/** What the user chose. */
export type ThemeChoice = 'sistem' | 'gunduz' | 'gece'
/** How the screen looks. */
export type Theme = 'gunduz' | 'gece'
export type RouteKind = 'cocuk' | 'yetiskin'

export const THEME_CHOICES: readonly ThemeChoice[] = ['sistem', 'gunduz', 'gece']

/** The colour of the browser's own bars; also the background of the palettes. */
export const TEMA_COLORS: Record<Theme, string> = { gece: '#0c1030', gunduz: '#f3f2fa' }

const adultRoutes = ['giris', 'veli', 'ogretmen']

export function parseChoice(stored: string | null): ThemeChoice {
  return THEME_CHOICES.find((choice) => choice === stored) ?? 'sistem'
}

export function resolveTema(choice: ThemeChoice, isSystemDark: boolean): Theme {
  if (choice !== 'sistem') return choice
  return isSystemDark ? 'gece' : 'gunduz'
}

export function routeKindOf(hash: string): RouteKind {
  const route = hash.replace(/^#/, '').replace(/\?.*$/s, '')
  return adultRoutes.includes(route) ? 'yetiskin' : 'cocuk'
}
