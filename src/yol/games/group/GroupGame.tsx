import { expandLevels } from '@tuvo/lessons'
import { flows, type GameProps, Rounds } from '../../kit'
import { GroupCount } from './GroupCount'
import { GroupFind } from './GroupFind'
import { GroupMake } from './GroupMake'
import './group.css'

const SEED = 11
const LEVEL_SEED = 7
const TARGET = [2, 2, 2, 3]

/** A bar is a string of beads, and its groups are baskets: the first bead of each is the strong one. */
export default function GroupGame({ env, config }: GameProps<'group'>) {
  const { seed = SEED } = config
  return (
    <Rounds env={env} flow={flows.meter} rounds={expandLevels(config)}>
      {(env, level, index) => {
        const { task, target = TARGET } = level
        const round = { env, level, target, seed: seed + LEVEL_SEED * index }
        if (task === 'find') return <GroupFind {...round} />
        if (task === 'count') return <GroupCount {...round} />
        return <GroupMake {...round} />
      }}
    </Rounds>
  )
}
