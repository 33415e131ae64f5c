/*
 * Turns the finger's place on a row of stones into a list of played degrees and judges that list
 * once the finger has stayed away long enough. Pointer events lead to touch and lift; touch sounds
 * and records each newly reached stone, while lift starts the wait that ends in judge. Several
 * touches can therefore make up one attempt. A right answer locks the row.
 */
import { glideRoute } from '@tuvo/lessons'
import { joinClasses, stoneClass } from '@tuvo/ui'
import { type CSSProperties, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import {
  DegreeNumber,
  GameArea,
  type GameProps,
  Prompt,
  useGamePlayer,
  useMark,
  useOneShot,
  usePointerTrail,
} from '../../kit'
import { bandsBetween, glideBand, judgeGlide } from './rules'
import './glide.css'

const SOUND_SEC = 0.35
/** The time between the stones that sound after one quick move. */
const APART_SEC = 0.07
const LIT_MS = 320
/** After a finger has lifted for this long, the attempt is judged. */
const JUDGE_MS = 1400

/**
 * Degree 8 is the octave of 1, so the prompt names it 1; the route and the judgement still use 8.
 */
const shownDegree = (degree: number) => (degree === 8 ? 1 : degree)

/** A finger slides over sounding bars, along a way that is marked. */
export default function GlideGame({ env, config }: GameProps<'glide'>) {
  const { t } = useTranslation()
  const { task } = config
  // The copy matters because sort works in place and would reorder the degrees in config.
  const stones = [...config.degrees].sort((a, b) => a - b)
  const route = glideRoute(config) ?? stones
  const isRoundTrip = task === 'upDown' || task === 'downUp'
  // A round trip turns at the middle of its route: [1, 2, 3, 2, 1] has length 5, so index 2 gives
  // 3.
  const turn = route[Math.floor(route.length / 2)]
  const end = route[route.length - 1]
  const [played, setPlayed] = useState<readonly number[]>([])
  /** How often the finger was lifted. Each time the wait for the judgement starts anew. */
  const [lifted, setLifted] = useState(0)
  const [isWaiting, setIsWaiting] = useState(false)
  const [isRight, setIsRight] = useState(false)
  const [lit, setLit] = useMark<number>(LIT_MS)
  // A ref, not state, so that several moves before the next render each start from the latest
  // stone.
  const band = useRef<number>(undefined)
  const player = useGamePlayer(env)
  const isLocked = isRight || env.isDone

  // With five stones, going from band 0 to x 0.5 gives band 2, so degrees 2 and 3 sound, the
  // second 0.07 seconds later. Staying on the same stone yields an empty list and plays nothing.
  const touch = (x: number) => {
    const under = glideBand(band.current, x, stones.length)
    const passed = bandsBetween(band.current, under).map((index) => stones[index])
    band.current = under
    if (passed.length === 0) return
    passed.forEach((degree, index) => {
      player.touch(degree, { dur: SOUND_SEC, delaySec: index * APART_SEC })
    })
    setPlayed((before) => [...before, ...passed])
    setLit(stones[under])
  }
  // Forgetting the band makes the next touch a fresh start: it sounds only the stone it lands on,
  // not those in between, which is what skipping needs.
  const lift = () => {
    band.current = undefined
    setLifted(lifted + 1)
    setIsWaiting(true)
  }
  // The list is emptied for the next attempt, but `played` still holds this render's notes, so
  // judging after setPlayed is sound.
  const judge = () => {
    setIsWaiting(false)
    setPlayed([])
    const problem = judgeGlide(played, route, stones, task)
    if (problem) return env.onNo(t(`e3a.glide.no.${problem}`))
    setIsRight(true)
    env.onOk()
  }
  // Without a delay nothing is pending. The lift count changes with each lift, so a second short
  // touch gets the full wait again.
  useOneShot(isWaiting ? JUDGE_MS : undefined, judge, lifted)

  const trail = usePointerTrail<HTMLDivElement>(
    isLocked,
    {
      // Touching again during the wait calls off the judgement, and the new stones join the same
      // attempt.
      down({ x }) {
        setIsWaiting(false)
        touch(x)
      },
      move: ({ x }) => touch(x),
      up: lift,
      cancel: lift,
    },
    { columns: stones.length },
  )
  // The start is tested first, so a round trip that ends where it began shows only its start and
  // its turn.
  const markOf = (degree: number) => {
    if (degree === route[0]) return 'start'
    if (degree === (isRoundTrip ? turn : end)) return isRoundTrip ? 'turn' : 'end'
    return undefined
  }
  return (
    <GameArea
      kind="glide"
      facts={{
        task,
        target: route.join(),
        played: played.join(),
        phase: isLocked ? 'done' : played.length > 0 ? 'play' : 'idle',
      }}
    >
      <Prompt testId="yol-glide-prompt">
        {t(`e3a.glide.prompt.${task}`, {
          from: shownDegree(route[0]),
          to: shownDegree(isRoundTrip ? turn : end),
        })}
      </Prompt>
      <div className="g-tray glide-frame">
        <div
          className="glide-row"
          role="application"
          aria-label={t('e3a.glide.areaAria')}
          // biome-ignore lint/a11y/noNoninteractiveTabindex: keys slide here too
          tabIndex={0}
          style={{ '--count': stones.length } as CSSProperties}
          data-testid="yol-glide-row"
          {...trail}
        >
          {stones.map((degree, index) => {
            const mark = markOf(degree)
            return (
              <span key={degree} className="glide-cell" style={{ '--at': index } as CSSProperties}>
                <i
                  className={joinClasses(
                    stoneClass(degree),
                    'glide-bar',
                    lit === degree && 'is-lit',
                    mark && `is-${mark}`,
                  )}
                  data-degree={degree}
                  data-testid={`yol-glide-stone-${degree}`}
                >
                  <DegreeNumber degree={degree} />
                </i>
                {mark && <b className="glide-mark">{t(`e3a.glide.mark.${mark}`)}</b>}
              </span>
            )
          })}
        </div>
      </div>
    </GameArea>
  )
}
