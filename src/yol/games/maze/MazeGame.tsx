import { type DegreeNote, totalLength } from '@tuvo/lessons'
import { joinClasses } from '@tuvo/ui'
import { type CSSProperties, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { IkonSesAcik } from '../../../components/ikon'
import { REDUCED_MOTION, useMediaQuery } from '../../../platform'
import { WorldOrFlat } from '../../dunya'
import {
  type CardState,
  ChoiceCard,
  Controls,
  GameArea,
  GameButton,
  GamePicture,
  type GameProps,
  GameStone,
  ListenButton,
  Prompt,
  useGamePlayer,
  useMark,
  useModel,
  useOneShot,
  useStable,
} from '../../kit'
import { FlatMaze } from './FlatMaze'
import { MazeWorld } from './MazeWorld'
import {
  describeMazeMiss,
  hopDelays,
  ideaSounds,
  shuffleFork,
  TUNE_AFTER_MS,
  targetOf,
  wayTune,
} from './rules'
import './maze.css'

const BOUNCE_MS = 700
/** So long Zunu stands on a wrong pad. */
const STRAY_MS = 340
const REVEAL_MS = 1100
const NEXT_FORK_MS = 600

/** Zunu sings, and at each fork the child takes the way that sounds the same. */
export default function MazeGame({ env, config }: GameProps<'maze'>) {
  const { t } = useTranslation()
  const [forks] = useState(() => config.forks.map((fork) => shuffleFork(fork)))
  const [fork, setFork] = useState(env.isDone ? forks.length - 1 : 0)
  /** The way that sounds; nothing while Zunu sings. */
  const [branch, setBranch] = useState<number>()
  const [bounced, setBounced] = useMark<number>(BOUNCE_MS)
  const [strayed, setStrayed] = useMark<number>(STRAY_MS)
  const [opened, setOpened] = useState<number>()
  const targets = forks.map(targetOf)
  const hops = hopDelays(targets)
  const [walked, setWalked] = useState(env.isDone ? hops.length - 1 : undefined)
  const [isWon, setIsWon] = useState(env.isDone)
  const [shakes, setShakes] = useState(0)
  const isStill = useMediaQuery(REDUCED_MOTION)
  const player = useGamePlayer(env)
  const { ideas, correct } = forks[fork]!
  const isWalking = walked !== undefined
  const isFinding = opened === undefined && !isWalking && !env.isDone
  const isLocked = !isFinding || bounced !== undefined
  const model = useModel(env, player, () => ideaSounds(targets[fork]!), {
    onStart: () => setBranch(undefined),
    playsAsHelp: isFinding,
    cutsIn: true,
  })
  const sing = useStable(model.play)

  const sounding = player.isPlaying ? branch : undefined
  const isSinging = player.isPlaying && branch === undefined
  const hop = isWalking ? hops[walked + 1] : undefined
  useOneShot(hop, () => setWalked((at = -1) => at + 1), walked)

  const listen = (way: number) => {
    setBranch(way)
    player.play(ideaSounds(ideas[way]!))
  }
  const walkBack = (way: number) => {
    setBounced(way)
    setStrayed(way)
    setShakes(shakes + 1)
    env.onNo(t(`e3b.maze.no.${describeMazeMiss(targets[fork]!, ideas[way]!)}`))
    model.again()
  }
  const arrive = () => {
    setIsWon(true)
    env.onOk()
  }
  const walkOn = () => {
    setOpened(undefined)
    if (fork + 1 < forks.length) {
      setFork(fork + 1)
      return player.soon(sing, NEXT_FORK_MS)
    }
    setBranch(undefined)
    setWalked(-1)
    player.soon(() => player.play(wayTune(targets), arrive), TUNE_AFTER_MS)
  }
  const walk = (way: number) => {
    if (way !== correct) return walkBack(way)
    setOpened(way)
    player.soon(walkOn, REVEAL_MS)
  }
  const phase = () => {
    if (isWon) return 'done'
    if (isWalking) return 'path'
    if (opened !== undefined) return 'reveal'
    if (bounced !== undefined) return 'bounce'
    if (isSinging) return 'hear'
    return model.isHeard ? 'choose' : 'idle'
  }
  const stateOf = (way: number): CardState => {
    if (way === bounced) return 'retry'
    if (way === opened || (isWalking && way === correct)) return 'correct'
    return way === sounding ? 'lit' : 'idle'
  }
  const reached = strayed ?? opened
  const maze = { forks, fork, sounding, bounced, opened, reached, walked, isWon, shakes }
  return (
    <GameArea
      isTall
      kind="maze"
      facts={{ phase: phase(), fork, forks: forks.length, correct, moving: !isStill }}
    >
      <Prompt testId="yol-maze-prompt">{t('e3b.maze.prompt')}</Prompt>
      <GamePicture>
        <div className="maze-scene">
          <WorldOrFlat
            fits={({ w, h }) => w >= 300 && h >= 200}
            world={(box) => <MazeWorld {...maze} box={box} />}
            flat={<FlatMaze {...maze} />}
          />
          <Trail targets={targets} passed={isWalking ? forks.length : fork} isLit={player.isLit} />
        </div>
      </GamePicture>
      <div className="maze-ways" style={{ '--ways': ideas.length } as CSSProperties}>
        {ideas.map((idea, way) => (
          <div key={way} className="maze-way" data-testid={`yol-maze-branch-${way}`}>
            <ChoiceCard
              state={stateOf(way)}
              label={t('e3b.maze.branchPlay', { n: way + 1 })}
              disabled={isLocked}
              testId={`yol-maze-play-${way}`}
              onClick={() => listen(way)}
            >
              {stateOf(way) === 'correct' ? (
                <Stones idea={idea} />
              ) : (
                <>
                  <IkonSesAcik />
                  {way + 1}
                </>
              )}
            </ChoiceCard>
            <GameButton disabled={isLocked} testId={`yol-maze-go-${way}`} onClick={() => walk(way)}>
              {t('e3b.maze.go', { n: way + 1 })}
            </GameButton>
          </div>
        ))}
      </div>
      <Controls>
        <ListenButton model={model} disabled={isLocked} testId="yol-maze-hear">
          {t('e3b.maze.hear')}
        </ListenButton>
      </Controls>
    </GameArea>
  )
}

interface StonesProps {
  idea: DegreeNote[]
  isLit?: (note: number) => boolean
}

function Stones({ idea, isLit }: StonesProps) {
  return (
    <span className="maze-stones" style={{ '--length': totalLength(idea) } as CSSProperties}>
      {idea.map(({ d, len }, index) => (
        <GameStone key={index} degree={d} len={len} state={isLit?.(index) ? 'lit' : 'idle'} />
      ))}
    </span>
  )
}

interface TrailProps {
  targets: DegreeNote[][]
  /** How many forks lie behind Zunu. */
  passed: number
  isLit: (tag: string) => boolean
}

/** The way so far: the sounds that were found, and the forks still to come. */
function Trail({ targets, passed, isLit }: TrailProps) {
  const { t } = useTranslation()
  const total = targets.length
  return (
    <ol className="maze-trail" aria-label={t('e3b.maze.walked')} data-testid="yol-maze-trail">
      {targets.map((idea, fork) => (
        <li
          key={fork}
          className={joinClasses(fork < passed && 'is-done', fork === passed && 'is-here')}
          aria-label={t('e3b.maze.fork', { n: fork + 1, total })}
        >
          {fork < passed ? (
            <Stones idea={idea} isLit={(note) => passed === total && isLit(`${fork} ${note}`)} />
          ) : (
            fork + 1
          )}
        </li>
      ))}
    </ol>
  )
}
