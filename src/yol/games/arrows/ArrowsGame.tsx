import { flows, type GameProps, Rounds } from '../../kit'
import { ArrowsBuild } from './ArrowsBuild'
import { ArrowsPick } from './ArrowsPick'
import { ArrowsRead } from './ArrowsRead'
import './arrows.css'

/** Arrows tell where a tune goes: a step, a jump, or nowhere. */
export default function ArrowsGame({ env, config }: GameProps<'arrows'>) {
  return (
    <Rounds env={env} flow={flows.puzzle} rounds={config.levels}>
      {(env, level) => {
        if (level.mode === 'build') return <ArrowsBuild env={env} level={level} />
        if (level.mode === 'read') return <ArrowsRead env={env} level={level} />
        return <ArrowsPick env={env} level={level} />
      }}
    </Rounds>
  )
}
