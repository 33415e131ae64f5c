/*
 * Draws one week as a list item at its place along the trail. The status picks the wrapper: a
 * locked week becomes a button that explains itself, any other a link to the lesson or to the
 * waiting homework. Disc and text are built once and put into whichever wrapper is chosen.
 */
import { isConcertWeek, type WeekState } from '@tuvo/lessons/progress'
import type { LevelId } from '@tuvo/theory'
import { joinClasses, stoneClass } from '@tuvo/ui'
import { Stand } from '@tuvo/ui/drawing/zunu'
import { type CSSProperties, type ReactNode, type Ref, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { homeworkHash, weekHash } from '../../address'
import { IkonKilit, IkonMikrofon, IkonOdev, IkonYildiz } from '../../components/ikon'
import { Zunu3D } from '../../components/shell/Zunu3D'
import { levelName } from '../../i18n'
import { weekColorDegree, weekX } from './geometry'

/** The weeks that begin a new level. */
const LEVEL_WEEKS = [1, 5, 9]

interface WeekNodeProps {
  n: number
  status: WeekState
  /** The child goes on here. */
  isCurrent: boolean
  title: string
  stars: number
  level: LevelId | undefined
  ref?: Ref<HTMLLIElement>
}

/**
 * The order counts: a lock or waiting homework takes the place of a concert week's microphone, and
 * a plain number is left for the rest.
 */
function discFace(n: number, status: WeekState): ReactNode {
  if (status === 'locked') return <IkonKilit />
  if (status === 'homework') return <IkonOdev />
  return isConcertWeek(n) ? <IkonMikrofon /> : n
}

/**
 * Hidden from screen readers, since WeekText says the number and the status in words.
 */
function WeekDisc({ n, status }: Pick<WeekNodeProps, 'n' | 'status'>) {
  return (
    <span
      className={stoneClass(weekColorDegree(n), { plaka: false, ek: 'week-disc' })}
      aria-hidden="true"
    >
      {discFace(n, status)}
      {status === 'done' && (
        <span className="week-done">
          <IkonYildiz />
        </span>
      )}
    </span>
  )
}

/**
 * Screen readers get one image with the count in its label instead of a row of separate icons.
 */
function Stars({ count }: { count: number }) {
  const { t } = useTranslation()
  return (
    <span className="week-stars" role="img" aria-label={t('ek.reward.weekStars', { count })}>
      {Array.from({ length: count }, (_, index) => (
        <IkonYildiz key={index} />
      ))}
    </span>
  )
}

/**
 * Sighted children see the lock, so a locked week's status is kept for screen readers only. The
 * level badge needs both a known level and a week from LEVEL_WEEKS.
 */
function WeekText({ n, status, title, stars, level }: Omit<WeekNodeProps, 'isCurrent' | 'ref'>) {
  const { t } = useTranslation()
  return (
    <span className="week-text">
      <b>{t('yol.week', { n })}</b>
      <span>{title}</span>
      <span className="week-marks">
        <span className={status === 'locked' ? 'sr-only' : undefined}>
          {t(`yol.status.${status}`)}
        </span>
        {stars > 0 && <Stars count={stars} />}
        {level && LEVEL_WEEKS.includes(n) && (
          <span className="week-level">{levelName(level, t)}</span>
        )}
        {isConcertWeek(n) && <span>{t('yol.concert')}</span>}
      </span>
    </span>
  )
}

/** A locked week answers a tap too: it shakes and says what comes first. */
function LockedWeek({ n, children }: { n: number; children: ReactNode }) {
  const { t } = useTranslation()
  // A count serves two ends: above zero it shows the reason, and as a key it changes with each
  // tap, so React replaces the face and its animation starts over.
  const [taps, setTaps] = useState(0)
  const reasonId = `week-${n}-reason`
  // With aria-disabled instead of disabled the button keeps its focus and its clicks, without
  // which no tap could be answered. The reason for week 4 names week 3.
  return (
    <>
      <button
        type="button"
        className="week-node"
        aria-disabled="true"
        aria-describedby={reasonId}
        onClick={() => setTaps(taps + 1)}
      >
        {/* A new element shakes anew */}
        <span key={taps} className={joinClasses('week-face', taps > 0 && 'is-shaking')}>
          {children}
        </span>
      </button>
      <span id={reasonId} className={taps > 0 ? 'week-reason' : 'sr-only'}>
        {t('yol.lockedReason', { prev: n - 1 })}
      </span>
    </>
  )
}

/** One week on the map: the way into it, or what must be done before. */
export function WeekNode({ isCurrent, ref, ...week }: WeekNodeProps) {
  // What is left in week after isCurrent and ref are taken out is just what WeekText needs.
  const { n, status } = week
  const content = (
    <>
      <WeekDisc n={n} status={status} />
      <WeekText {...week} />
    </>
  )
  // Weeks right of the middle get is-left: week 2 at 61 does, week 1 at exactly 50 and week 6 at
  // 39 don't.
  return (
    <li
      ref={ref}
      className={joinClasses('week', `is-${status}`, weekX(n) > 50 && 'is-left')}
      style={{ '--x': `${weekX(n)}%` } as CSSProperties}
    >
      {status === 'locked' ? (
        <LockedWeek n={n}>{content}</LockedWeek>
      ) : (
        <a
          className="week-node week-face"
          href={status === 'homework' ? homeworkHash(n) : weekHash(n)}
          aria-current={isCurrent ? 'step' : undefined}
        >
          {content}
        </a>
      )}
      {isCurrent && (
        <Stand>
          <Zunu3D size={56} mood="happy" pose="waving" />
        </Stand>
      )}
    </li>
  )
}
