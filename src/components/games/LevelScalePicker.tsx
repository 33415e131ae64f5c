import { degreeRows } from '@tuvo/kiremo'
import { type LevelId, MAIN_LEVELS, type MainLevel, type ScaleId } from '@tuvo/theory'
import { ChoiceGroup, degreeColorClass } from '@tuvo/ui'
import { useTranslation } from 'react-i18next'
import './games.css'

const SCALES = ['major', 'minor'] as const satisfies ScaleId[]

interface LevelScalePickerProps {
  level: LevelId
  scaleId: string
  onLevel: (level: LevelId) => void
  onScale: (scaleId: string) => void
  disabled?: boolean
  /** Names the controls: two pickers on one page need two of them. */
  testPrefix: string
}

/** A level with the colours of its stones, for children who don't read yet. */
function LevelLabel({ level }: { level: MainLevel }) {
  const { t } = useTranslation()
  return (
    <span className="level-choice">
      <small>{t(`editor.levels.${level}.kademe`)}</small>
      {t(`editor.levels.${level}.name`)}
      <span aria-hidden="true">
        {degreeRows(level, 'major').map(({ degree }) => (
          <i key={degree} className={degreeColorClass(degree)} />
        ))}
      </span>
    </span>
  )
}

/** The level and the scale in which an ear game asks. */
export function LevelScalePicker(props: LevelScalePickerProps) {
  const { level, scaleId, onLevel, onScale, disabled, testPrefix } = props
  const { t } = useTranslation()
  const scaleField = `${testPrefix}-scale`
  return (
    <>
      <ChoiceGroup
        label={t('games.level')}
        value={level}
        onChoose={onLevel}
        disabled={disabled}
        choices={MAIN_LEVELS.map((id) => ({
          value: id,
          label: <LevelLabel level={id} />,
          testId: `${testPrefix}-level-${id}`,
        }))}
      />
      <div className="g-field">
        <label htmlFor={scaleField}>{`${t('games.scale')}:`}</label>
        <select
          id={scaleField}
          value={scaleId}
          disabled={disabled}
          onChange={(event) => onScale(event.target.value)}
        >
          {SCALES.map((id) => (
            <option key={id} value={id}>
              {t(`games.scales.${id}`)}
            </option>
          ))}
        </select>
      </div>
    </>
  )
}
