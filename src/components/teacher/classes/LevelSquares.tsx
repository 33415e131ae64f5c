import { levelRows, MAIN_LEVELS } from '@tuvo/theory'
import { degreeColorClass } from '@tuvo/ui'
import { useTranslation } from 'react-i18next'
import { levelName } from '../../../i18n'

/** A level as the colours of its stones, with its name. */
export function LevelSquares({ level: id }: { level: string }) {
  const { t } = useTranslation()
  const level = MAIN_LEVELS.find((known) => known === id)
  if (!level) return <span className="level-squares">{id}</span>
  const degrees = new Set(levelRows(level, 'major').flatMap(({ degree }) => degree ?? []))
  return (
    <span className="level-squares">
      {[...degrees].map((degree) => (
        <i key={degree} className={degreeColorClass(degree)} />
      ))}
      {levelName(level, t)}
    </span>
  )
}
