import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { TEMA_KEY, useThemeStore, watchTema } from './store'

interface Case {
  stored: string | null
  isSystemDark: boolean
  hash: string
  marks: string
  bars: string
}

const day = '#f3f2fa'
const night = '#0c1030'
const cases: Case[] = [
  { stored: null, isSystemDark: true, hash: '#yol', marks: 'tema tema-gece dark', bars: night },
  { stored: null, isSystemDark: false, hash: '', marks: 'tema tema-gunduz light', bars: day },
  { stored: '', isSystemDark: true, hash: '#menu', marks: 'tema tema-gece dark', bars: night },
  { stored: 'sistem', isSystemDark: true, hash: '', marks: 'tema tema-gece dark', bars: night },
  { stored: 'gece', isSystemDark: false, hash: '#x', marks: 'tema tema-gece dark', bars: night },
  {
    stored: 'gunduz',
    isSystemDark: true,
    hash: '#giris?kod=1',
    marks: 'tema tema-gunduz tema--yetiskin light',
    bars: day,
  },
  {
    stored: 'gece',
    isSystemDark: true,
    hash: '#ogretmen',
    marks: 'tema tema-gece tema--yetiskin dark',
    bars: night,
  },
  {
    stored: 'gece',
    isSystemDark: true,
    hash: '#veliler',
    marks: 'tema tema-gece dark',
    bars: night,
  },
]

const root = document.documentElement
const bars = document.createElement('meta')
bars.name = 'theme-color'
let stopWatching = () => {}

function arrange({ stored, isSystemDark, hash }: Omit<Case, 'marks' | 'bars'>) {
  const listeners = new Set<() => void>()
  const system = {
    matches: isSystemDark,
    addEventListener: (_: string, listener: () => void) => listeners.add(listener),
    removeEventListener: (_: string, listener: () => void) => listeners.delete(listener),
  }
  vi.spyOn(window, 'matchMedia').mockReturnValue(system as unknown as MediaQueryList)
  if (stored === null) localStorage.removeItem(TEMA_KEY)
  else localStorage.setItem(TEMA_KEY, stored)
  window.history.replaceState(null, '', `${location.pathname}${location.search}${hash}`)
  return (isDark: boolean) => {
    system.matches = isDark
    for (const listener of listeners) listener()
  }
}

function shown() {
  return { marks: `${root.className} ${root.dataset.theme}`, bars: bars.content }
}

function runBootFile(): Promise<void> {
  return new Promise((resolve) => {
    const script = document.createElement('script')
    script.src = '/tema-boot.js'
    script.onload = () => resolve()
    document.head.append(script)
  })
}

beforeEach(() => {
  root.className = 'own tema tema-eski tema--yetiskin'
  document.head.append(bars)
})

afterEach(() => {
  stopWatching()
  vi.restoreAllMocks()
  localStorage.removeItem(TEMA_KEY)
})

describe('the look of the page', () => {
  it.each(cases)('is the same from the boot file and the store: %o', async (row) => {
    const expected = { marks: `own ${row.marks}`, bars: row.bars }
    arrange(row)
    await runBootFile()
    expect(shown()).toEqual(expected)

    root.className = 'own tema tema-eski tema--yetiskin'
    stopWatching = watchTema()
    expect(shown()).toEqual(expected)
  })

  it('follows the system, the route, other windows and the choice', async () => {
    const setSystemDark = arrange({ stored: null, isSystemDark: false, hash: '#menu' })
    stopWatching = watchTema()
    setSystemDark(true)
    expect(root.classList).toContain('tema-gece')

    location.hash = '#ogretmen'
    await expect.poll(() => root.classList).toContain('tema--yetiskin')
    location.hash = '#menu'
    await expect.poll(() => root.classList).not.toContain('tema--yetiskin')

    useThemeStore.getState().degistir()
    expect(localStorage.getItem(TEMA_KEY)).toBe('gunduz')
    expect(root.classList).toContain('tema-gunduz')

    localStorage.setItem(TEMA_KEY, 'gece')
    window.dispatchEvent(new StorageEvent('storage', { key: TEMA_KEY }))
    expect(useThemeStore.getState()).toMatchObject({ tercih: 'gece', tema: 'gece' })
  })
})
