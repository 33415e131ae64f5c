import { mirrorTune } from '@tuvo/lessons'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { IkonOynat } from '../../../components/ikon'
import {
  Controls,
  evenNotes,
  GameArea,
  GameButton,
  type GameProps,
  notesToEvents,
  Prompt,
  useGamePlayer,
  useOneShot,
  usePointerTrail,
} from '../../kit'
import { MirrorLane } from './MirrorLane'
import { type MirrorAnswer, mirrorVerdict } from './rules'
import './mirror.css'

const NOTE_SEC = 0.5
const SHARE = 0.9
const BETWEEN_SEC = 0.45
const TOUCH_SEC = 0.3
const JUDGE_MS = 1000

/** Zunu's tune alone, the child's alone, or both at once. */
type Segment = 'zunu' | 'you' | 'both'

const within = (share: number, count: number) =>
  Math.min(count - 1, Math.max(0, Math.floor(share * count)))

/** The child builds the mirror image of a tune: what goes up goes down. */
export default function MirrorGame({ env, config }: GameProps<'mirror'>) {
  const { t } = useTranslation()
  const { tune, axis } = config
  const stones = [...config.degrees].sort((a, b) => a - b)
  const target = mirrorTune(config) ?? []
  const [answer, setAnswer] = useState<MirrorAnswer>(() => tune.map(() => undefined))
  /** Counts the lifted fingers while the last one waits for its judgement. */
  const [waiting, setWaiting] = useState<number>()
  const [segment, setSegment] = useState<Segment>()
  const [isRight, setIsRight] = useState(false)
  const player = useGamePlayer(env)
  const isEmpty = answer.every((degree) => degree === undefined)
  const isFull = !answer.includes(undefined)
  const isLocked = segment !== undefined || isRight || env.isDone

  const soundsOf = (lane: 'top' | 'own', notes: MirrorAnswer) =>
    notesToEvents(evenNotes(notes.map((degree) => degree ?? 0)), NOTE_SEC, {
      share: SHARE,
      tag: (column) => `${lane}${column}`,
    })
  const playSegments = ([first, ...later]: Segment[], onEnd?: () => void) => {
    setSegment(first)
    if (!first) return onEnd?.()
    const sounds = [
      ...(first === 'you' ? [] : soundsOf('top', tune)),
      ...(first === 'zunu' ? [] : soundsOf('own', answer)),
    ]
    player.play(sounds, {
      lengthSec: tune.length * NOTE_SEC + (later.length > 0 ? BETWEEN_SEC : 0),
      onEnd: () => playSegments(later, onEnd),
    })
  }
  const judge = () => {
    setWaiting(undefined)
    const verdict = mirrorVerdict(answer, target, tune)
    if (verdict === 'incomplete') return
    if (verdict) return env.onNo(t(`e3a.mirror.no.${verdict}`))
    setIsRight(true)
    playSegments(['zunu', 'you', 'both'], env.onOk)
  }
  useOneShot(waiting === undefined ? undefined : JUDGE_MS, judge, waiting)

  const place = ({ x, y }: { x: number; y: number }) => {
    const column = within(x, tune.length)
    const degree = stones[within(1 - y, stones.length)]
    if (answer[column] === degree) return
    player.touch(degree, { dur: TOUCH_SEC })
    setAnswer((before) => before.map((lying, at) => (at === column ? degree : lying)))
  }
  const lift = () => setWaiting((waiting ?? 0) + 1)
  const trail = usePointerTrail<HTMLDivElement>(
    isLocked,
    {
      down(point) {
        setWaiting(undefined)
        place(point)
      },
      move: place,
      up: lift,
      cancel: lift,
    },
    { columns: tune.length, rows: stones.length },
  )
  const clear = () => {
    setWaiting(undefined)
    setAnswer(tune.map(() => undefined))
  }
  const isDone = isRight || env.isDone
  return (
    <GameArea
      kind="mirror"
      facts={{
        cols: tune.length,
        tune: tune.join(),
        answer: answer.join(),
        phase: segment ? 'play' : isDone ? 'done' : 'idle',
        segment: segment ?? '',
      }}
    >
      <Prompt testId="yol-mirror-prompt">
        {t('e3a.mirror.prompt', { axis: axis === 8 ? 1 : axis })}
      </Prompt>
      <div className="mirror-lanes">
        <MirrorLane
          name={t('e3a.mirror.zunu')}
          stones={stones}
          axis={axis}
          values={tune}
          stateOf={(column) => (player.isLit(`top${column}`) ? 'lit' : 'idle')}
          dotTestId="yol-mirror-top-stone"
          role="img"
          tabIndex={undefined}
          label={t('e3a.mirror.zunu')}
          testId="yol-mirror-top"
        />
        <MirrorLane
          name={t('e3a.mirror.you')}
          stones={stones}
          axis={axis}
          values={answer}
          stateOf={(column) => {
            if (player.isLit(`own${column}`)) return 'lit'
            return isDone ? 'ok' : 'idle'
          }}
          dotTestId="yol-mirror-stone"
          glows={env.help >= 1 && isEmpty && !isLocked}
          label={t('e3a.mirror.areaAria')}
          testId="yol-mirror-bottom"
          {...trail}
        />
      </div>
      <Controls isOneLine>
        <GameButton
          icon={<IkonOynat />}
          isPrimary={!isFull}
          disabled={isLocked}
          testId="yol-mirror-listen"
          onClick={() => playSegments(['zunu'])}
        >
          {t('e3a.mirror.listenZunu')}
        </GameButton>
        <GameButton
          icon={<IkonOynat />}
          isPrimary={isFull}
          disabled={isLocked || !isFull}
          testId="yol-mirror-mine"
          onClick={() => playSegments(['you'])}
        >
          {t('e3a.mirror.playMine')}
        </GameButton>
        <GameButton disabled={isLocked || isEmpty} testId="yol-mirror-clear" onClick={clear}>
          {t('e3a.common.clear')}
        </GameButton>
      </Controls>
    </GameArea>
  )
}
