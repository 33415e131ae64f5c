import { lazy, Suspense } from 'react'
import './embedded.css'

const DictationPage = lazy(() => import('../../../components/games/dictation/DictationPage'))

/** The dictation game inside a lesson step, on the ear ladder. */
export function EmbeddedDictation({ isDone }: { isDone: boolean }) {
  return (
    <Suspense>
      <DictationPage embedded isDone={isDone} />
    </Suspense>
  )
}
