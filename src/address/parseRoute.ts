/** The names of the screens, as they stand in addresses. */
export type RouteName =
  | 'editor'
  | 'ses-test'
  | 'menu'
  | 'hos'
  | 'ayarlar'
  | 'lisanslar'
  | 'oyun'
  | 'dikte'
  | 'duet'
  | 'defter'
  | 'giris'
  | 'veli'
  | 'ogretmen'
  | 'ders'
  | 'yol'
  | 'odevlerim'
  | 'parcalar'

export interface Route {
  /** A `RouteName`, unless the address is wrong. */
  route: string
  /** The seed that a game draws its questions from, as in "#oyun/123". */
  seed: number | undefined
}

const seededRoutes: string[] = ['oyun', 'dikte'] satisfies RouteName[]

/**
 * Splits a fragment. An empty one, reached by going back, means the path. A sign-in link from an
 * e-mail brings its tokens as a fragment, such as "access_token=…": alone, or behind the first one.
 */
export function parseRoute(hash: string): Route {
  const [, route = '', rest = ''] = hash.match(/^#?([^/?#]*)(?:\/([^?]*))?/) ?? []
  const hasSeed = seededRoutes.includes(route) && /^\d{1,15}$/.test(rest)
  if (route.includes('=')) return { route: 'giris', seed: undefined }
  return { route: route || 'yol', seed: hasSeed ? Number(rest) : undefined }
}
