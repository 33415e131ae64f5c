import { joinClasses } from '@tuvo/ui'
import { Zunu3D } from '../../components/shell/Zunu3D'
import './zunu-marker.css'

interface ZunuMarkerProps {
  /** He shakes: this was not the way. */
  wobble?: boolean
  joy?: boolean
  testId?: string
}

/** Zunu on a flat map, standing on the place he marks. */
export function ZunuMarker({ wobble, joy, testId = 'yol-zunu-marker' }: ZunuMarkerProps) {
  return (
    <span className={joinClasses('zunu-marker', wobble && 'is-wobble')} data-testid={testId}>
      <Zunu3D mood={joy ? 'happy' : 'idle'} />
    </span>
  )
}
