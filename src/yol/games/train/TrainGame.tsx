import {
  type TrainLevel,
  trainLength,
  trainSolution,
  trainStatus,
  WAGON_KINDS,
  WAGON_LENGTHS,
  type WagonKind,
  wagonsLeft,
} from '@tuvo/lessons'
import { joinClasses } from '@tuvo/ui'
import { type CSSProperties, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { IkonOynat } from '../../../components/ikon'
import { WorldOrFlat } from '../../dunya'
import {
  Controls,
  flows,
  GameArea,
  GameButton,
  type GameEnv,
  GamePicture,
  type GameProps,
  Prompt,
  Rounds,
  ToyButton,
  useGamePlayer,
} from '../../kit'
import { FlatTrain } from './FlatTrain'
import {
  rollMsOf,
  trainDegree,
  trainStepSec,
  trainWorldFits,
  wagonEvents,
  wagonRefusal,
} from './rules'
import { TrainWorld } from './TrainWorld'
import { WagonPicture } from './WagonPicture'
import './train.css'

/** A track to fill with wagons: long and short notes, and empty wagons for the rests. */
export default function TrainGame({ env, config: { levels } }: GameProps<'train'>) {
  const tracks = levels.map(({ track }) => track)
  return (
    <Rounds env={env} flow={flows.puzzle} rounds={levels}>
      {(env, level) => <TrainRound env={env} level={level} tracks={tracks} />}
    </Rounds>
  )
}

interface TrainRoundProps {
  env: GameEnv
  level: TrainLevel
  /** The tracks of all levels, which are drawn in one size. */
  tracks: readonly number[]
}

function TrainRound({ env, level, tracks }: TrainRoundProps) {
  const { t } = useTranslation()
  const { track, match, first } = level
  const [wagons, setWagons] = useState<WagonKind[]>(
    () => (env.isDone && trainSolution(level)) || [],
  )
  const [shakes, setShakes] = useState(0)
  const [isHeard, setIsHeard] = useState(false)
  const [rollMs, setRollMs] = useState(0)
  const player = useGamePlayer(env)
  const degree = trainDegree(level)
  const stepSec = trainStepSec(env.stepSec)
  const isRight = trainStatus(level, wagons).status === 'ok'
  const isLocked = player.isPlaying || isRight || env.isDone
  const nameOf = (kind: WagonKind) => t(`e4a.train.kind.${kind}`)

  /** Plays a train. The wagons light up, except for Zunu's rhythm, which must be found by ear. */
  const drive = (train: WagonKind[], { lights = true, onEnd = () => {} } = {}) => {
    const lengthSec = trainLength(train) * stepSec
    const sounds = wagonEvents(train, degree, stepSec)
    setRollMs(rollMsOf(lengthSec))
    player.play(lights ? sounds : sounds.map((sound) => ({ ...sound, tag: undefined })), {
      lengthSec,
      onEnd,
    })
  }
  const refuse = (text: string) => {
    setShakes(shakes + 1)
    env.onNo(text)
  }
  const add = (kind: WagonKind) => {
    const refusal = wagonRefusal(level, wagons, kind)
    if (refusal) return refuse(t(refusal === 'room' ? 'e4a.train.noRoom' : 'e4a.train.noStock'))
    const train = [...wagons, kind]
    const verdict = trainStatus(level, train)
    setWagons(train)
    if (verdict.status === 'ok') return drive(train, { onEnd: env.onOk })
    if (verdict.status === 'open' || verdict.why === 'over') return
    refuse(
      verdict.why === 'first'
        ? t(`e4a.train.no.first.${first ?? 'long'}`)
        : t(`e4a.train.no.${verdict.why}`),
    )
  }
  const takeOff = (index: number) => {
    if (!isLocked) setWagons(wagons.filter((_, at) => at !== index))
  }
  const goals = [
    t('e4a.train.goalFill'),
    first && t(`e4a.train.goalFirst.${first}`),
    level.rest && t('e4a.train.goalRest'),
    match && t('e4a.train.goalMatch'),
  ]
  const train = {
    track,
    wagons,
    degree,
    isDriving: player.isPlaying,
    rollMs,
    isLocked,
    shakes,
    isLit: player.isLit,
    labelOf: (wagon: number) => t('e4a.train.wagonOn', { kind: nameOf(wagons[wagon]) }),
    onTakeOff: takeOff,
  }
  return (
    <GameArea
      kind="train"
      facts={{
        phase: player.isPlaying ? 'drive' : isRight || env.isDone ? 'done' : 'build',
        wagons: wagons.join(),
        track,
        heard: isHeard,
      }}
    >
      <Prompt
        task={goals.filter(Boolean).join(' ')}
        said={match && t('e4a.train.saidMatch')}
        testId="yol-train-goal"
      />
      <GamePicture>
        <div
          className="train-track"
          data-testid="yol-train-track"
          data-free={track - trainLength([...wagons])}
        >
          <WorldOrFlat
            fits={(box) => trainWorldFits(tracks, box)}
            world={(box) => <TrainWorld {...train} box={box} />}
            flat={<FlatTrain {...train} />}
          />
        </div>
      </GamePicture>
      <div className="game-row g-tray train-yard" role="group" aria-label={t('e4a.train.yard')}>
        {WAGON_KINDS.map((kind) => (
          <ToyButton
            key={kind}
            again="more"
            className={joinClasses('train-wagon', wagonRefusal(level, wagons, kind) && 'is-dim')}
            style={{ '--steps': WAGON_LENGTHS[kind] } as CSSProperties}
            aria-label={t('e4a.train.add', { kind: nameOf(kind) })}
            disabled={isLocked}
            testId={`yol-train-yard-${kind}`}
            onPress={() => add(kind)}
          >
            <WagonPicture kind={kind} degree={degree} />
            {level.supply?.[kind] !== undefined && (
              <span className="train-count">{wagonsLeft(level, wagons, kind)}</span>
            )}
          </ToyButton>
        ))}
      </div>
      <Controls>
        {match && (
          <GameButton
            icon={<IkonOynat />}
            isPrimary
            glows={env.help >= 1 && !isHeard}
            disabled={isLocked}
            testId="yol-train-hear"
            onClick={() => {
              setIsHeard(true)
              drive(match, { lights: false })
            }}
          >
            {t('e4a.train.hear')}
          </GameButton>
        )}
        <GameButton
          icon={<IkonOynat />}
          disabled={isLocked || wagons.length === 0}
          testId="yol-train-play"
          onClick={() => drive(wagons)}
        >
          {t('e4a.train.playMine')}
        </GameButton>
        <GameButton
          disabled={isLocked || wagons.length === 0}
          testId="yol-train-again"
          onClick={() => setWagons([])}
        >
          {t('e4a.again')}
        </GameButton>
      </Controls>
    </GameArea>
  )
}
