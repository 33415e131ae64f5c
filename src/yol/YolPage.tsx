import { YolMap } from './map/YolMap'

export default function YolPage() {
  return <YolMap />
}
