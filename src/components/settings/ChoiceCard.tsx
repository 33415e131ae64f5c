import { ChoiceGroup } from '@tuvo/ui'
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { SettingsCard } from './SettingsCard'

interface ChoiceCardProps<Value extends string> {
  /** Names the card in text keys and test ids. */
  name: 'language' | 'naming' | 'region' | 'theme' | 'world3d'
  hint?: string
  values: readonly Value[]
  value: Value
  onChoose: (value: Value) => void
  labelOf: (value: Value) => ReactNode
  testIdOf?: (value: Value) => string
  layout?: 'row' | 'list'
  groupClassName?: string
  className?: string
  /** What stands below the buttons. */
  children?: ReactNode
}

/** A field of the settings sheet with a few blocks of which one is chosen. */
export function ChoiceCard<Value extends string>(props: ChoiceCardProps<Value>) {
  const { t } = useTranslation()
  const { name, hint, values, value, onChoose, labelOf, testIdOf = String, children } = props
  const headingId = `settings-${name}`
  return (
    <SettingsCard
      headingId={headingId}
      title={t(`settings.${name}.label`)}
      hint={hint}
      className={props.className}
    >
      <ChoiceGroup
        labelledBy={headingId}
        layout={props.layout}
        className={props.groupClassName}
        choices={values.map((choice) => ({
          value: choice,
          label: labelOf(choice),
          testId: `settings-${name}-${testIdOf(choice)}`,
        }))}
        value={value}
        onChoose={onChoose}
      />
      {children}
    </SettingsCard>
  )
}
