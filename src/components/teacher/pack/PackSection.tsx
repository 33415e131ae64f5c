import { COURSE_WEEKS, lessonPackActivity } from '@tuvo/lessons'
import { Button } from '@tuvo/ui'
import { useTranslation } from 'react-i18next'
import type { ClassSource, TaughtClass } from '../../../classroom/classes'
import { useIsLive } from '../../../classroom/liveTeacher'
import { levelName, useUiLanguage } from '../../../i18n'
import { useSelectedClass } from '../ClassSelect'
import { LessonFailure, LessonSwitch } from '../live/LessonSwitch'
import { useSendToClass } from '../live/useSendToClass'
import { SelectField } from '../SelectField'
import { PackStepBody } from './PackStepBody'
import { StepNav } from './StepNav'
import { useDeskPack } from './useDeskPack'
import './pack.css'

interface PackSectionProps {
  source: ClassSource
  classes: readonly TaughtClass[]
}

/** The steps of one week, each of which can be sent to the class. */
export function PackSection({ source, classes }: PackSectionProps) {
  const { t } = useTranslation()
  const language = useUiLanguage()
  const { week, pack, packStatus, stepIndex, chooseWeek } = useDeskPack()
  const isLive = useIsLive()
  const { send, outcome, forget } = useSendToClass()
  const taught = useSelectedClass(classes)
  const step = pack?.steps[stepIndex]

  const sendStep = () => {
    const activity = pack && lessonPackActivity(pack, stepIndex)
    if (activity) void send(activity)
  }

  return (
    <section className="desk-section pack-desk" aria-label={t('teacher.tabs.pack')}>
      <SelectField
        label={t('teacher.pack.week')}
        choices={COURSE_WEEKS.map((n) => ({
          value: String(n),
          label: t('teacher.pack.weekOption', { n }),
        }))}
        value={String(week)}
        onChoose={(chosen) => {
          forget()
          void chooseWeek(Number(chosen))
        }}
      />
      {(packStatus === 'idle' || packStatus === 'loading') && (
        <p role="status">{t('teacher.pack.loading')}</p>
      )}
      {(packStatus === 'network' || packStatus === 'invalid' || packStatus === 'mismatch') && (
        <p className="rv-notice" role="alert">
          {t(`teacher.pack.error.${packStatus}`)}
        </p>
      )}
      {pack && step && (
        <>
          <header>
            <h2>{pack.title[language]}</h2>
            <p className="g-hint">
              {t('teacher.pack.meta', { level: levelName(pack.level, t), tempo: pack.tempo })}
            </p>
          </header>
          <article className="g-card pack-step">
            <h3>
              {t('teacher.pack.stepNo', { n: stepIndex + 1, total: pack.steps.length })}
              {' · '}
              {t(`teacher.pack.kind.${step.kind}`)}
            </h3>
            <PackStepBody key={`${week} ${stepIndex}`} step={step} language={language} />
          </article>
          <div className="desk-bar pack-buttons">
            <StepNav onMove={forget} />
            <Button
              isPrimary={isLive}
              disabled={!isLive}
              title={isLive ? undefined : t('teacher.pack.needLive')}
              onClick={sendStep}
            >
              {t('teacher.pack.send')}
            </Button>
            {!isLive && taught && (
              <span className="pack-start">
                <b>{taught.name}</b>
                <LessonSwitch source={source} taught={taught} />
              </span>
            )}
          </div>
          <p className="g-hint" role="status">
            {outcome && t(`teacher.pack.sent.${outcome}`)}
            {!isLive && !taught && t('teacher.pack.needLive')}
          </p>
          <LessonFailure />
        </>
      )}
    </section>
  )
}
