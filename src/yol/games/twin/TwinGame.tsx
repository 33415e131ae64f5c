import { expandLevels, type TwinLevel } from '@tuvo/lessons'
import {
  flows,
  type GameEnv,
  type GameProps,
  octaveSteps,
  Rounds,
  useGamePlayer,
  useSoundCheck,
} from '../../kit'
import { TwinPair } from './TwinPair'
import { TwinWhich } from './TwinWhich'
import './twin.css'

const SEED = 5
const LEVEL_SEED = 13
const CARD_SEC = 0.75

export interface TwinRoundProps {
  env: GameEnv
  level: TwinLevel
  seed: number
}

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

/** Sounds a card: a stone in the low or in the high octave. */
export function useTwinSound(env: GameEnv) {
  const player = useGamePlayer(env)
  const sound = useSoundCheck()
  const hear = (degree: number, isHigh: boolean, tag: string, onHeard?: () => void) =>
    sound.whenSounding(() => {
      const low = player.pitchOf(degree)
      if (low === undefined) return
      const p = isHigh ? low + octaveSteps(env.system) : low
      player.play([{ p, at: 0, dur: CARD_SEC, tag }])
      onHeard?.()
    })
  return { player, hear, isSilent: sound.isSilent }
}
