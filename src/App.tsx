/*
 * Turns the address fragment into the screen to show, below the notices.
 */
import { parseRoute } from './address'
import { CloudNotice } from './components/shell/CloudNotice'
import { ScreenBoundary } from './components/shell/ScreenBoundary'
import { UpdateNotice } from './components/shell/UpdateNotice'
import { useHash } from './platform'
import { RoutedPage, screenOf } from './routes'

export function App() {
  const hash = useHash()
  const { route, seed } = parseRoute(hash)
  // This is also the boundary's key: a new value makes React mount the boundary afresh, while an
  // equal one keeps its state.
  const screen = screenOf(hash)
  return (
    <>
      <UpdateNotice testId="header-update" variant="bar" />
      <CloudNotice isSaidBelow={route === 'giris' || route === 'ders'} />
      <ScreenBoundary key={screen}>
        <RoutedPage name={screen} seed={seed} hash={hash} />
      </ScreenBoundary>
    </>
  )
}
