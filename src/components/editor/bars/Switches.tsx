import { useTranslation } from 'react-i18next'
import type { TextKey } from '../../../i18n'
import { useEditorStore } from '../../../store/editor'

interface SwitchProps {
  label: TextKey
  isOn: boolean
  isFixed?: boolean
  onSwitch: (isOn: boolean) => void
}

function Switch({ label, isOn, isFixed, onSwitch }: SwitchProps) {
  const { t } = useTranslation()
  return (
    <label className="g-switch">
      <input
        type="checkbox"
        checked={isOn}
        disabled={isFixed}
        onChange={(event) => onSwitch(event.target.checked)}
      />
      {t(label)}
    </label>
  )
}

/** What the stones show, and how the child plays along. */
export function Switches() {
  const showNumbers = useEditorStore((state) => state.showNumbers)
  const showPatterns = useEditorStore((state) => state.showPatterns)
  const clickEnabled = useEditorStore((state) => state.clickEnabled)
  const recordMode = useEditorStore((state) => state.recordMode)
  const coverNotes = useEditorStore((state) => state.coverNotes)
  const actions = useEditorStore.getState()
  return (
    <div className="control-switches">
      <Switch
        label="editor.controls.numbers"
        isOn={showNumbers}
        isFixed={showNumbers && !showPatterns}
        onSwitch={actions.setShowNumbers}
      />
      <Switch
        label="editor.controls.patterns"
        isOn={showPatterns}
        isFixed={showPatterns && !showNumbers}
        onSwitch={actions.setShowPatterns}
      />
      <Switch
        label="editor.controls.click"
        isOn={clickEnabled}
        onSwitch={actions.setClickEnabled}
      />
      <Switch label="editor.controls.record" isOn={recordMode} onSwitch={actions.setRecordMode} />
      <Switch label="editor.controls.cover" isOn={coverNotes} onSwitch={actions.setCoverNotes} />
    </div>
  )
}
