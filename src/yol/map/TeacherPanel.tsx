/*
 * Gives adults a switch that opens all weeks and a list of the time spent on each week. The switch
 * reads and writes the progress store, while the times are read once when the panel mounts.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useYolProgress } from '../../store/yolProgress'
import { minutesOf, readStepTimes, weekTimes } from '../player/stepTimes'

function LessonTimes() {
  const { t } = useTranslation()
  // The function form runs on the first render only, so ticking the switch doesn't read the times
  // again; new times appear when the panel is mounted afresh.
  const [times] = useState(() => weekTimes(readStepTimes()))
  return (
    <section aria-labelledby="map-times">
      <h3 id="map-times">{t('yol.timeTitle')}</h3>
      {times.length === 0 ? (
        <p>{t('yol.timeNone')}</p>
      ) : (
        <ul>
          {times.map(({ week, seconds }) => (
            <li key={week}>{t('yol.timeWeek', { n: week, min: minutesOf(seconds) })}</li>
          ))}
        </ul>
      )}
    </section>
  )
}

/** What only a teacher or a parent needs, folded away at the foot of the map. */
export default function TeacherPanel() {
  const { t } = useTranslation()
  const { progress, setUnlockAll } = useYolProgress()
  return (
    <details className="map-adult">
      <summary>{t('yol.teacherPanel')}</summary>
      <label className="g-switch">
        <input
          type="checkbox"
          checked={progress.unlockAll}
          onChange={(event) => setUnlockAll(event.target.checked)}
        />
        {t('yol.unlockAll')}
      </label>
      <LessonTimes />
    </details>
  )
}
