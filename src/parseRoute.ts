export interface Route {
  route: string
  /** The questions of a game, when the address names them: "#oyun/123". */
  seed: number | undefined
}

const seededRoutes = ['oyun', 'dikte']

/** Splits a fragment. An empty one, reached by going back, means the path. */
export function parseRoute(hash: string): Route {
  const [, route = '', rest = ''] = hash.match(/^#?([^/?]*)(?:\/([^?]*))?/) ?? []
  const hasSeed = seededRoutes.includes(route) && /^\d{1,15}$/.test(rest)
  return { route: route || 'yol', seed: hasSeed ? Number(rest) : undefined }
}
