/*
 * The page shown when a lesson or its homework has been finished. Two questions shape it: which of
 * the two was done, and whether the week has homework at all. After a lesson with homework the
 * card offers that homework and the next week isn't offered yet; otherwise the way leads on. For
 * its first second the page carries a class of its own, tied to the pause for stray taps.
 */
import {
  homeworkStep,
  isConcertWeek,
  type LessonPack,
  type RewardResult,
  WEEK_COUNT,
} from '@tuvo/lessons'
import { ButtonLink, joinClasses, stoneClass } from '@tuvo/ui'
import { Cut, starPath } from '@tuvo/ui/drawing/cut'
import { Stand } from '@tuvo/ui/drawing/zunu'
import { type CSSProperties, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { homeworkHash, weekHash } from '../../address'
import { IkonIleri, IkonOdev } from '../../components/ikon'
import { Zunu3D } from '../../components/shell/Zunu3D'
import { useUiLanguage } from '../../i18n'
import { useOneShot } from '../kit/useOneShot'
import { RewardPanel } from './RewardPanel'
import './week.css'

/** The second tap of a double one, meant for the last step, must not open the homework. */
const NO_TOUCH_MS = 1000

/**
 * Each number is a stone's colour degree, its key and the --n by which the styles can tell the
 * stones apart.
 */
const confetti = [1, 2, 3, 4, 5, 6, 7]

/** The week's star comes down on a cord over Zunu, and the seven stones fall around him. */
function Party() {
  // Decoration only, so the whole stage is hidden from screen readers; the heading and the reward
  // panel carry the news in words.
  return (
    <div className="party-stage" aria-hidden="true">
      <svg className="party-star" viewBox="-60 -90 120 110" aria-hidden="true">
        <path d="M-1.5 -1400H1.5V-80H-1.5Z" fill="var(--g-cord)" />
        <Cut d={starPath(50)} paint="var(--g-honey)" height={8} rim={5} />
      </svg>
      <Stand>
        <Zunu3D size={120} mood="cheer" />
      </Stand>
      <div className="confetti">
        {confetti.map((degree) => (
          <i
            key={degree}
            className={stoneClass(degree, { plaka: false, ek: 'g-stone--xs g-stone--plain' })}
            style={{ '--n': degree } as CSSProperties}
          />
        ))}
      </div>
    </div>
  )
}

interface HomeworkCardProps {
  pack: LessonPack
  /**
   * Undefined where following the link is enough.
   */
  onStart: (() => void) | undefined
}

function HomeworkCard({ pack, onStart }: HomeworkCardProps) {
  const { t } = useTranslation()
  const language = useUiLanguage()
  const step = homeworkStep(pack)
  // A pack may have no homework, and only a task is shown here by its text; in either other case
  // the card stays away.
  if (step?.kind !== 'task') return null
  // The hint about doing it later is dropped in the last week. A click both follows the link and
  // calls onStart, which matters when the address is the same and following it changes nothing.
  return (
    <article className="g-card homework">
      <IkonOdev />
      <div>
        <h2>{t('yol.homework.title')}</h2>
        <p>{step.text[language]}</p>
        {pack.week < WEEK_COUNT && <p className="g-hint">{t('yol.homework.later')}</p>}
      </div>
      <ButtonLink isPrimary href={homeworkHash(pack.week)} onClick={onStart}>
        {t('yol.homework.now')}
      </ButtonLink>
    </article>
  )
}

interface CelebrationProps {
  pack: LessonPack
  /** Whether the homework was finished, not the lesson. */
  isHomework: boolean
  reward: RewardResult
  /** Begins the homework where its address alone would not, since it is open already. */
  onHomework: (() => void) | undefined
}

export function Celebration({ pack, isHomework, reward, onHomework }: CelebrationProps) {
  const { t } = useTranslation()
  const language = useUiLanguage()
  const { week, learned } = pack
  // A lesson completes its week only if the pack has no homework; finished homework always does.
  const isWeekDone = isHomework || !homeworkStep(pack)
  const isLastWeek = week >= WEEK_COUNT
  // True from the first render, so there is no moment in which a second tap could slip through
  // before the class is set.
  const [isNew, setIsNew] = useState(true)
  // Takes the class away once, after 1000 ms; the later render changes nothing else on the page.
  useOneShot(NO_TOUCH_MS, () => setIsNew(false))
  // The main button depends on the week: after a completed week 5 it leads to week 6 and the way
  // back to the map is secondary. After week 16 there is no next week, so the link to the map
  // becomes the main one.
  return (
    <main
      className={joinClasses('rv-page-shell party', isNew && 'is-new')}
      data-testid="yol-celebration"
    >
      <Party />
      <div className="party-text">
        <h1>{t(isHomework ? 'yol.homework.done' : 'yol.weekDone', { n: week })}</h1>
        {!isHomework && isConcertWeek(week) && (
          <p className="party-badge">{t('yol.concertBadge')}</p>
        )}
        {!isHomework && learned && (
          <p className="cover-goal">{t('ek.learned', { text: learned[language] })}</p>
        )}
        <RewardPanel reward={reward} homework={isHomework} />
        {!isHomework && <HomeworkCard pack={pack} onStart={onHomework} />}
        <div className="cover-go">
          {isWeekDone && !isLastWeek && (
            <ButtonLink isPrimary size="large" href={weekHash(week + 1)}>
              {t('yol.nextWeek')}
              <IkonIleri />
            </ButtonLink>
          )}
          <ButtonLink isPrimary={isWeekDone && isLastWeek} href="#yol">
            {t('yol.toPath')}
          </ButtonLink>
        </div>
      </div>
    </main>
  )
}
