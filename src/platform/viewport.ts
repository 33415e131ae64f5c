const ZOOM_SCALE_LIMIT = 1.01

export interface ViewportMetrics {
  visualHeight: number | undefined
  visualScale: number
  innerHeight: number
}

export function readViewportMetrics(view: Window): ViewportMetrics {
  return {
    visualHeight: view.visualViewport?.height,
    visualScale: view.visualViewport?.scale ?? 1,
    innerHeight: view.innerHeight,
  }
}

/** The height a screen can use, in whole pixels. Zoomed in, the visual height tells nothing. */
export function usableViewportHeight(metrics: ViewportMetrics): number | undefined {
  const isZoomed = metrics.visualScale > ZOOM_SCALE_LIMIT
  const heights = [isZoomed ? undefined : metrics.visualHeight, metrics.innerHeight].filter(
    (height): height is number => height !== undefined && Number.isFinite(height) && height > 0,
  )
  return heights.length > 0 ? Math.floor(Math.min(...heights)) : undefined
}

/** By how many whole pixels an edge passes a limit. */
export function overflowPx(edge: number, limit: number): number {
  return Math.max(0, Math.ceil(edge - limit))
}

/** Keeps the style variable "--app-h" at the usable height, also while a keyboard is open. */
export function trackViewportHeight(view: Window = window): () => void {
  const { style } = view.document.documentElement
  const update = () => {
    const height = usableViewportHeight(readViewportMetrics(view))
    if (height === undefined) style.removeProperty('--app-h')
    else style.setProperty('--app-h', `${height}px`)
  }
  update()
  view.addEventListener('resize', update)
  view.addEventListener('orientationchange', update)
  view.visualViewport?.addEventListener('resize', update)
  view.visualViewport?.addEventListener('scroll', update)
  return () => {
    view.removeEventListener('resize', update)
    view.removeEventListener('orientationchange', update)
    view.visualViewport?.removeEventListener('resize', update)
    view.visualViewport?.removeEventListener('scroll', update)
    style.removeProperty('--app-h')
  }
}
