import { expandLevels } from '@tuvo/lessons'
import { flows, type GameProps, Rounds } from '../../kit'
import { TwinPair } from './TwinPair'
import { TwinWhich } from './TwinWhich'
import './twin.css'

const SEED = 5
const LEVEL_SEED = 13

/** The same stone sounds low and high: the child brings the twins together. */
export default function TwinGame({ env, config }: GameProps<'twin'>) {
  const { seed = SEED } = config
  return (
    <Rounds env={env} flow={flows.meter} rounds={expandLevels(config)}>
      {(env, level, index) => {
        const round = { env, level, seed: seed + LEVEL_SEED * index }
        return level.task === 'which' ? <TwinWhich {...round} /> : <TwinPair {...round} />
      }}
    </Rounds>
  )
}
