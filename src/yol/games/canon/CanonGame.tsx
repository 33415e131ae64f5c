import type { GameProps } from '../../kit'
import { FitEcho } from './FitEcho'
import { HearEcho } from './HearEcho'
import { MakeEcho } from './MakeEcho'
import './canon.css'

const tasks = { hear: HearEcho, fit: FitEcho, make: MakeEcho }

/** A tune and its echo: heard, tried at several places, or written. */
export default function CanonGame(props: GameProps<'canon'>) {
  const Task = tasks[props.config.task]
  return <Task {...props} />
}
