/*
 * Picks the page for a route name; known screens without their own page share SoonPage, and an
 * unknown name renders nothing.
 */
import { lazy } from 'react'
import SoonPage from './components/shell/SoonPage'
import type { Route } from './parseRoute'

/**
 * Created once at module level, as a new lazy type on each render would remount the page.
 */
const AudioTestPage = lazy(() => import('./components/audio-test/AudioTestPage'))

interface RoutedPageProps extends Route {
  hash: string
}

export function RoutedPage({ route }: RoutedPageProps) {
  switch (route) {
    case 'ses-test':
      return <AudioTestPage />
    case 'ayarlar':
    case 'lisanslar':
    case 'menu':
    case 'oyun':
    case 'dikte':
    case 'duet':
    case 'defter':
    case 'giris':
    case 'veli':
    case 'ogretmen':
    case 'ders':
    case 'hos':
    case 'yol':
    case 'odevlerim':
    case 'parcalar':
    case 'editor':
      return <SoonPage />
    default:
      return null
  }
}
