import type { TaughtClass } from '../../classroom/classes'
import { useDesk } from '../../classroom/desk'
import { SelectField } from './SelectField'

interface ClassSelectProps {
  label: string
  /** Stands for no class. */
  none: string
  classes: readonly TaughtClass[]
  nameOf?(taught: TaughtClass): string
  /** Instead of the one that is chosen on the desk. */
  value?: string
  disabled?: boolean
}

/** The class that the tabs of the desk share; null when it is not in the list. */
export function useSelectedClass(classes: readonly TaughtClass[]): TaughtClass | null {
  const id = useDesk((state) => state.selectedClassId)
  return classes.find((taught) => taught.id === id) ?? null
}

export function ClassSelect(props: ClassSelectProps) {
  const { label, none, classes, nameOf = ({ name }) => name, value, disabled } = props
  const selected = useSelectedClass(classes)
  const selectClass = useDesk((state) => state.selectClass)
  return (
    <SelectField
      label={label}
      value={value ?? selected?.id ?? ''}
      choices={[
        { value: '', label: none },
        ...classes.map((taught) => ({ value: taught.id, label: nameOf(taught) })),
      ]}
      onChoose={(id) => selectClass(id || null)}
      disabled={disabled}
    />
  )
}
