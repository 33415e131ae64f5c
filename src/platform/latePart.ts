import { type ComponentType, useEffect, useState } from 'react'

/** A part of a screen whose code is loaded when it is first shown. */
export interface LatePart<Props> {
  load: () => Promise<{ default: ComponentType<Props> }>
  loaded?: ComponentType<Props>
}

/**
 * Loads a part of a screen. If that fails, the rest of the screen stays, and it is tried again when
 * the part is shown next.
 */
export function useLatePart<Props>(part: LatePart<Props>) {
  const [status, setStatus] = useState<'loading' | 'ready' | 'failed'>('loading')
  useEffect(() => {
    if (part.loaded) return
    part.load().then(
      (module) => {
        part.loaded = module.default
        setStatus('ready')
      },
      (error: unknown) => {
        console.warn('Ekranın bir bölümü yüklenemedi:', error)
        setStatus('failed')
      },
    )
  }, [part])
  return { Part: part.loaded, hasFailed: status === 'failed' }
}
