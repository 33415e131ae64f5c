import { useEffect, useState } from 'react'
import { draftReady } from '../../draft'
import { afterNextPicture } from '../../platform'

type LessonScreens = typeof import('./lessonScreens')

let loaded: LessonScreens | undefined

/** Loads what a lesson shows after its cover, with the pieces that it shows. */
export async function loadLessonScreens(): Promise<LessonScreens> {
  const [screens] = await Promise.all([import('./lessonScreens'), draftReady()])
  loaded = screens
  return screens
}

/** The screens of a lesson, once they are there. They come behind its cover, where it has one. */
export function useLessonScreens(hasCover = false): LessonScreens | undefined {
  const [screens, setScreens] = useState(loaded)
  const [failure, setFailure] = useState<unknown>()
  useEffect(() => {
    if (screens) return
    const ready = hasCover ? afterNextPicture() : Promise.resolve()
    ready.then(loadLessonScreens).then(setScreens, setFailure)
  }, [screens, hasCover])
  if (failure) throw failure
  return screens
}
