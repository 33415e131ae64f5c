import { type RouteKind, TEMA_COLORS, type Theme } from './rules'

/** Marks the page with a look. The file tema-boot does the same before the first paint. */
export function applyTema(tema: Theme, kind: RouteKind): void {
  const root = document.documentElement
  const others = [...root.classList].filter((name) => name !== 'tema' && !name.startsWith('tema-'))
  const marks = ['tema', `tema-${tema}`, ...(kind === 'yetiskin' ? ['tema--yetiskin'] : [])]
  root.className = [...others, ...marks].join(' ')
  root.dataset.theme = tema === 'gece' ? 'dark' : 'light'
  const bars = document.querySelector<HTMLMetaElement>('meta[name="theme-color"]')
  if (bars) bars.content = TEMA_COLORS[tema]
}
