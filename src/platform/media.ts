import screenSizes from '@tuvo/ui/screens.css?raw'
import { useEffect, useState } from 'react'

function queryList(query: string): MediaQueryList | undefined {
  return typeof matchMedia === 'function' ? matchMedia(query) : undefined
}

/** Whether a media query holds now; false where there are no media queries. */
export function mediaMatches(query: string): boolean {
  return queryList(query)?.matches ?? false
}

export function subscribeMedia(query: string, listener: () => void): () => void {
  const list = queryList(query)
  list?.addEventListener('change', listener)
  return () => list?.removeEventListener('change', listener)
}

/** Follows a media query. A page that is being printed stays as it is on the screen. */
export function useMediaQuery(query: string): boolean {
  const [matches, setMatches] = useState(() => mediaMatches(query))
  useEffect(() => {
    const follow = () => {
      if (!mediaMatches('print')) setMatches(mediaMatches(query))
    }
    follow()
    return subscribeMedia(query, follow)
  }, [query])
  return matches
}

type ScreenSize = 'phone' | 'beside' | 'spread' | 'roomy' | 'low'

/** Whether the screen has a size that the stylesheets know by this name. */
export function useScreenSize(size: ScreenSize): boolean {
  const [, condition = 'not all'] = screenSizes.match(`--${size} ([^;]+);`) ?? []
  return useMediaQuery(condition)
}

export const REDUCED_MOTION = '(prefers-reduced-motion: reduce)'
