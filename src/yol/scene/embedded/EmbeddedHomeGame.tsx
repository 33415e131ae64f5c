import { lazy, Suspense } from 'react'
import './embedded.css'

const HomeReturnPage = lazy(() => import('../../../components/games/home-return/HomeReturnPage'))

/** The home game inside a lesson step, with tunes of its own. */
export function EmbeddedHomeGame({ isDone }: { isDone: boolean }) {
  return (
    <Suspense>
      <HomeReturnPage embedded isDone={isDone} />
    </Suspense>
  )
}
