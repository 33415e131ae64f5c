import * as s from '@tuvo/lessons/schema'
import { defaultNamingFor, type Locale, type Region, regionForLanguage } from '@tuvo/theory'
import { create } from 'zustand'
import { getSetting, putSetting } from '../db'
import { changeLanguage, loadLanguage, uiLanguage } from '../i18n'
import { safeStorage } from '../platform'
import { TEMA_KEY, useThemeStore } from '../tema'

const SETTINGS_KEY = 'prefs'

const prefsSchema = s.object({
  language: s.nullable(s.enum(['tr', 'en'])).optional(),
  naming: s.nullable(s.enum(['solfege', 'letters', 'numbers'])).optional(),
  region: s.nullable(s.enum(['tr', 'intl'])).optional(),
  /** Older records kept the night here; it has moved to the theme store. */
  theme: s.enum(['light', 'dark']).optional(),
})

/** What the user chose; null follows the browser's language. */
export type Prefs = Required<s.infer<typeof prefsSchema>>
export type NoteNaming = NonNullable<Prefs['naming']>

/** The preferences in force. */
export interface EffectivePrefs {
  language: Locale
  naming: NoteNaming
  region: Region
  theme: Prefs['theme']
}

const defaults: Prefs = { language: null, naming: null, region: null, theme: 'light' }

export function parsePrefs(stored: unknown): Prefs {
  const result = prefsSchema.safeParse(stored)
  return result.success ? { ...defaults, ...result.data } : defaults
}

export function resolvePrefs(stored: Prefs, browserTag?: string): EffectivePrefs {
  const language = stored.language ?? uiLanguage(browserTag)
  return {
    language,
    naming: stored.naming ?? defaultNamingFor(language),
    region: stored.region ?? regionForLanguage(language),
    theme: stored.theme,
  }
}

function withEffective(stored: Prefs) {
  return { stored, effective: resolvePrefs(stored, globalThis.navigator?.language) }
}

interface PrefsState {
  stored: Prefs
  effective: EffectivePrefs
  setLanguage(language: Locale): Promise<void>
  setNaming(naming: NoteNaming): void
  setRegion(region: Region): void
}

export const usePrefs = create<PrefsState>()((set, get) => {
  const save = (change: Partial<Prefs>) => {
    const stored = { ...get().stored, ...change }
    set(withEffective(stored))
    void putSetting(SETTINGS_KEY, stored)
  }
  return {
    ...withEffective(defaults),
    async setLanguage(language) {
      if (!(await loadLanguage(language))) return
      save({ language })
      await changeLanguage(language)
    },
    setNaming: (naming) => save({ naming }),
    setRegion: (region) => save({ region }),
  }
})

function migrateDarkTheme({ theme }: Prefs): void {
  if (theme === 'dark' && safeStorage.read(TEMA_KEY) === null)
    useThemeStore.getState().setTercih('gece')
}

export async function loadPrefs(): Promise<EffectivePrefs> {
  const stored = parsePrefs(await getSetting(SETTINGS_KEY))
  usePrefs.setState(withEffective(stored))
  migrateDarkTheme(stored)
  return usePrefs.getState().effective
}
