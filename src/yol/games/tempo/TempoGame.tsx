import type { GameProps } from '../../kit'
import { TempoLever } from './TempoLever'
import { TempoWhich } from './TempoWhich'
import './tempo.css'

/** Games about speed: two tunes to compare, or a train to drive. */
export default function TempoGame({ env, config }: GameProps<'tempo'>) {
  const Task = config.task === 'which' ? TempoWhich : TempoLever
  return <Task env={env} config={config} />
}
