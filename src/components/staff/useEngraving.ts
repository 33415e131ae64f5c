import { useEffect, useState } from 'react'

export type Engraving = typeof import('@tuvo/notation/engrave')

async function loadEngraving(): Promise<Engraving> {
  const engraving = await import('@tuvo/notation/engrave')
  await engraving.loadStaffFont()
  return engraving
}

/** The engraving code, once its font is there too. */
export function useEngraving(): { engraving: Engraving | null; hasFailed: boolean } {
  const [engraving, setEngraving] = useState<Engraving | null>(null)
  const [hasFailed, setHasFailed] = useState(false)
  useEffect(() => {
    let isShown = true
    loadEngraving().then(
      (loaded) => isShown && setEngraving(loaded),
      (error: unknown) => {
        console.warn('Dizek yüklenemedi:', error)
        if (isShown) setHasFailed(true)
      },
    )
    return () => {
      isShown = false
    }
  }, [])
  return { engraving, hasFailed }
}
