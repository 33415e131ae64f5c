import { joinClasses, stoneClass } from '@tuvo/ui'
import { Rod } from '@tuvo/ui/drawing/games'
import { type CSSProperties, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { IkonOynat } from '../../../components/ikon'
import {
  Controls,
  DegreeNumber,
  evenNotes,
  GameArea,
  GameButton,
  type GameProps,
  notesToEvents,
  Prompt,
  pickPlayableTunes,
  type TrailPoint,
  TuneCard,
  type TunePoolItem,
  useGamePlayer,
  usePointerTrail,
  useTunePool,
} from '../../kit'
import {
  beatsCrossed,
  beginTake,
  type ConductTake,
  conductOn,
  judgeConducting,
  velocityOf,
} from './rules'
import './conduct.css'

const LISTEN_SEC = 0.5
const NOTE_SEC = 0.45
const SHORTEST = 5
const LONGEST = 8
const CHOICES = 3
/** With fewer beats than this it was a slip of the finger, and Zunu says nothing. */
const SPOKEN_BEATS = 2
const KEY_ROWS = 8

/** The child conducts a tune: speed sets its tempo, the size of the movement its loudness. */
export default function ConductGame({ env, week, config }: GameProps<'conduct'>) {
  const { t } = useTranslation()
  const { task, own: isOwn = false, fromLesson = false } = config
  const pool = useTunePool({ week, fromLesson, order: 'saved', rows: env.rows })
  /**
   * The tune itself, not its place in the list: that changes when the child's own pieces arrive.
   */
  const [chosen, setChosen] = useState<TunePoolItem>()
  const [hits, setHits] = useState(0)
  const [baton, setBaton] = useState<TrailPoint>()
  const take = useRef<ConductTake>(undefined)
  const player = useGamePlayer(env)
  const isLocked = player.isPlaying || env.isDone

  const offered = isOwn
    ? pickPlayableTunes(pool, {
        minNotes: SHORTEST,
        maxNotes: LONGEST,
        want: CHOICES,
        playable: (degree) => player.pitchOf(degree) !== undefined,
      }).slice(0, CHOICES)
    : []
  const item = chosen ?? offered[0]
  const tune = item?.notes ?? config.degrees

  const drop = () => {
    take.current = undefined
    setHits(0)
    setBaton(undefined)
  }
  const judge = ({ beats }: ConductTake) => {
    drop()
    const problem = judgeConducting(beats, task)
    if (problem) env.onNo(t(`e3a.conduct.no.${problem}`))
    else env.onOk()
  }
  const follow = (before: ConductTake, point: TrailPoint) => {
    const now = conductOn(before, point, tune.length)
    now.beats.slice(before.beats.length).forEach(({ swing }, index) => {
      const beat = before.beats.length + index
      player.touch(tune[beat], { dur: NOTE_SEC, vel: velocityOf(beat, swing) })
    })
    take.current = now
    setBaton(point)
    setHits(now.beats.length)
    if (now.beats.length === tune.length) judge(now)
  }
  const trail = usePointerTrail<HTMLDivElement>(
    isLocked,
    {
      down(point) {
        if (beatsCrossed(0, point.x, tune.length) > 1) return env.onNo(t('e3a.conduct.no.start'))
        setChosen(item)
        follow(beginTake(point), point)
      },
      move(point) {
        if (take.current) follow(take.current, point)
      },
      up() {
        const given = take.current?.beats.length ?? 0
        drop()
        if (given >= SPOKEN_BEATS) env.onNo(t('e3a.conduct.no.incomplete'))
      },
      cancel: drop,
    },
    { columns: tune.length, rows: KEY_ROWS },
  )
  const listen = () => {
    drop()
    setChosen(item)
    player.play(notesToEvents(evenNotes(tune), LISTEN_SEC, { share: NOTE_SEC / LISTEN_SEC }))
  }
  const phase = env.isDone ? 'done' : player.isPlaying ? 'play' : baton ? 'conduct' : 'idle'
  return (
    <GameArea kind="conduct" facts={{ task, own: isOwn, tune: tune.join(), beats: hits, phase }}>
      <Prompt testId="yol-conduct-prompt">
        {t(`e3a.conduct.prompt.${task}`)} {t('e3a.conduct.go')}
      </Prompt>
      {offered.length > 1 && (
        <div
          className="tune-cards conduct-tunes"
          role="group"
          aria-label={t('e3a.conduct.ownPick')}
          style={{ '--columns': offered.length } as CSSProperties}
        >
          {offered.map((each, index) => (
            <TuneCard
              key={each.id}
              item={each}
              isChosen={each.id === item?.id}
              disabled={isLocked}
              testId={`yol-conduct-tune-${index}`}
              onPick={() => {
                drop()
                setChosen(each)
              }}
            />
          ))}
        </div>
      )}
      <div className="g-frame conduct-frame" style={{ '--count': tune.length } as CSSProperties}>
        <div
          role="application"
          aria-label={t('e3a.conduct.areaAria')}
          // biome-ignore lint/a11y/noNoninteractiveTabindex: keys conduct here too
          tabIndex={0}
          className="conduct-area"
          data-testid="yol-conduct-area"
          {...trail}
        >
          <svg
            className="conduct-way"
            viewBox="0 0 100 100"
            preserveAspectRatio="none"
            aria-hidden="true"
          >
            <path d={wayOver(tune.length)} />
          </svg>
          {tune.map((degree, beat) => (
            <i
              key={beat}
              className={joinClasses(
                stoneClass(degree),
                'conduct-beat',
                (beat < hits || env.isDone) && 'is-hit is-correct',
                player.isLit(beat) && 'is-lit',
              )}
              style={{ left: `${((beat + 0.5) / tune.length) * 100}%` }}
              data-testid={`yol-conduct-beat-${beat}`}
            >
              <DegreeNumber degree={degree} />
            </i>
          ))}
          {baton && (
            <svg
              className="conduct-baton"
              viewBox="-10 -90 100 100"
              style={{ left: `${baton.x * 100}%`, top: `${baton.y * 100}%` }}
              aria-hidden="true"
            >
              <Rod d="M0 0L76 -76" width={6} color="var(--g-wall)" />
              <Rod d="M0 0L16 -16" width={16} color="var(--g-leaf)" />
            </svg>
          )}
          <span className="conduct-how">{t('e3a.conduct.how')}</span>
        </div>
      </div>
      <Controls>
        <GameButton
          icon={<IkonOynat />}
          isPrimary
          glows={env.help >= 1 && hits === 0}
          disabled={isLocked}
          testId="yol-conduct-listen"
          onClick={listen}
        >
          {t('e3a.conduct.listenTune')}
        </GameButton>
      </Controls>
    </GameArea>
  )
}

/** The hand falls onto each dot and swings up again, in a box of 100 × 100. */
function wayOver(count: number): string {
  const beats = Array.from({ length: count }, (_, beat) => {
    const x = ((beat + 0.5) / count) * 100
    const half = 50 / count
    return `Q${x - half * 0.4} 22 ${x} 62Q${x + half * 0.4} 22 ${x + half} 22`
  })
  return `M0 22${beats.join('')}`
}
