/*
 * Puts the map together from the progress and reward stores and the week titles. The first open
 * week steers the scrolling, the landscape and the marked node, so these agree on where the child
 * stands. Each term stacks landscape, trail and week list in one board. The homework chip, the
 * teacher panel and the lesson page are fetched after the next picture, so that they don't hold up
 * the weeks.
 */
import { starsOfWeek, totalStars, WEEK_COUNT, weekState } from '@tuvo/lessons'
import { buttonClass } from '@tuvo/ui'
import { type RefObject, useEffect, useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { firstOpenWeek, startHashFor, weekFromHash, weekHash } from '../../address'
import { IkonKivilcim, IkonOynat } from '../../components/ikon'
import { PageNav } from '../../components/shell/PageNav'
import { useWeekTitles, type WeekTitles } from '../../components/shell/useWeekTitles'
import { useUiLanguage } from '../../i18n'
import {
  afterNextPicture,
  type LatePart,
  mediaMatches,
  REDUCED_MOTION,
  useLatePart,
} from '../../platform'
import { useYolProgress } from '../../store/yolProgress'
import { useYolRewards } from '../../store/yolRewards'
import { MAP_TERMS } from './geometry'
import { landscapes } from './landscapes'
import './map.css'
import { RewardBar } from './RewardBar'
import { TemaDugmesi } from './TemaDugmesi'
import { WeekNode } from './WeekNode'
import { YolTrail } from './YolTrail'

/** The first weeks are in sight when the map opens. */
const FIRST_WEEK_TO_SCROLL_TO = 3

// Loaded after the weeks: the chip has to ask the server first, and the panel lies below all weeks.
const homeworkChip: LatePart<object> = {
  // The import sits inside then, so fetching begins only after the picture.
  load: () => afterNextPicture().then(() => import('./HomeworkChip')),
}
/**
 * Both descriptions live outside the component, so each render hands useLatePart the same object.
 */
const teacherPanel: LatePart<object> = {
  load: () => afterNextPicture().then(() => import('./TeacherPanel')),
}

/**
 * Returns a lookup that works before the titles are there: a week without an entry, or without a
 * title in this language, is called by its number.
 */
function useTitleOf(titles: WeekTitles) {
  const { t } = useTranslation()
  const language = useUiLanguage()
  return (week: number) => titles.get(week)?.title[language] ?? t('yol.weekFallback', { n: week })
}

/** Brings the week where the child goes on into the middle of the map. */
function useScrollToWeek(week: number | undefined): RefObject<HTMLLIElement | null> {
  const ref = useRef<HTMLLIElement>(null)
  useEffect(() => {
    // Without an open week there is nothing to scroll to. Weeks 1 and 2 leave the map at its top;
    // week 3 is the first to move it.
    if (week === undefined || week < FIRST_WEEK_TO_SCROLL_TO) return
    const behavior = mediaMatches(REDUCED_MOTION) ? 'auto' : 'smooth'
    // React fills the ref before effects run, so the current week's element can be reached here.
    ref.current?.scrollIntoView({ block: 'center', behavior })
  }, [week])
  return ref
}

/** The one thing to touch first: it opens the lesson or the homework that comes next. */
function ContinueLink({ titleOf }: { titleOf: (week: number) => string }) {
  const { t } = useTranslation()
  // The address is worked out first and the week read back from it, so link and label can't
  // disagree: '#yol/hafta-03?odev=1' gives week 3 and leads to its homework.
  const start = startHashFor(useYolProgress((state) => state.progress))
  // When no week can be read from the address, the whole way is done and the link falls back to
  // the last week.
  const next = weekFromHash(start)
  return (
    <a
      className={buttonClass({ isPrimary: true }, 'map-go')}
      href={next ? start : weekHash(WEEK_COUNT)}
    >
      {next ? <IkonOynat /> : <IkonKivilcim />}
      <span>
        <b>{next ? t('yol.continue', { n: next }) : t('yol.allDone')}</b>
        <small>{titleOf(next ?? WEEK_COUNT)}</small>
      </span>
    </a>
  )
}

/** The sixteen weeks as a way through two landscapes. */
export default function YolMap() {
  const { t } = useTranslation()
  const progress = useYolProgress((state) => state.progress)
  const { rewards, seedFrom } = useYolRewards()
  const titles = useWeekTitles()
  const { Part: HomeworkChip } = useLatePart(homeworkChip)
  const { Part: TeacherPanel } = useLatePart(teacherPanel)
  const titleOf = useTitleOf(titles)
  const current = firstOpenWeek(progress)
  // There is one ref for all weeks; below, only the current week receives it.
  const currentRef = useScrollToWeek(current)

  // Hands the finished weeks to the reward store on opening and again whenever that list is
  // replaced.
  useEffect(() => seedFrom(progress.completed), [seedFrom, progress.completed])
  // A failed fetch is swallowed, because nothing on the map uses this module.
  useEffect(() => {
    // Loads the next week while the child looks at the map.
    afterNextPicture()
      .then(() => import('../YolPage'))
      .catch(() => {})
  }, [])

  return (
    <main className="rv-page-shell map">
      <PageNav title={t('yol.title')} sub={t('yol.sub')} right={<TemaDugmesi />} />
      <ContinueLink titleOf={titleOf} />
      <div className="map-scroll" data-scroll>
        {HomeworkChip && <HomeworkChip />}
        <RewardBar stars={totalStars(rewards)} days={rewards.days} />
        {MAP_TERMS.map((weeks, index) => {
          // Landscapes and terms are matched by position, so both lists must keep the same length
          // and order. The capital letter makes JSX take the variable for a component.
          const Landscape = landscapes[index]
          const n = index + 1
          return (
            <section key={n} className="term" aria-labelledby={`term-${n}`}>
              <h2 id={`term-${n}`}>{t('yol.term', { n })}</h2>
              <div className="term-board">
                <Landscape current={current} />
                <YolTrail weeks={weeks} progress={progress} />
                <ol aria-label={t('yol.listLabel')}>
                  {weeks.map((week) => (
                    <WeekNode
                      key={week}
                      ref={week === current ? currentRef : undefined}
                      n={week}
                      status={weekState(progress, week)}
                      isCurrent={week === current}
                      title={titleOf(week)}
                      stars={starsOfWeek(rewards, week)}
                      level={titles.get(week)?.level}
                    />
                  ))}
                </ol>
              </div>
            </section>
          )
        })}
        {TeacherPanel && <TeacherPanel />}
      </div>
    </main>
  )
}
