import type { GameProps } from '../../kit'
import { DesignPattern } from './DesignPattern'
import { FillPattern } from './FillPattern'
import './pattern.css'

/** A few stones, woven over and over: mended, or designed. */
export default function PatternGame(props: GameProps<'pattern'>) {
  return props.config.task === 'fill' ? <FillPattern {...props} /> : <DesignPattern {...props} />
}
