import { localizedName } from '@tuvo/theory'
import { useTranslation } from 'react-i18next'
import { useUiLanguage } from '../../../i18n'
import { useEditorStore } from '../../../store/editor'
import { usePrefs } from '../../../store/prefs'
import { cycleChoices, cycleOfSteps, scaleChoices } from './offers'

export function ScaleField() {
  const { t } = useTranslation()
  const language = useUiLanguage()
  const region = usePrefs((state) => state.effective.region)
  const level = useEditorStore(({ piece }) => piece.level)
  const scaleId = useEditorStore(({ piece }) => piece.scaleId)
  return (
    <label className="g-field">
      {`${t('editor.controls.scale')}:`}
      <select
        value={scaleId}
        onChange={(event) => useEditorStore.getState().setScale(event.target.value)}
      >
        {scaleChoices(level, region, scaleId).map((scale) => (
          <option key={scale.id} value={scale.id}>
            {localizedName(scale, language)}
          </option>
        ))}
      </select>
    </label>
  )
}

export function CycleField() {
  const { t } = useTranslation()
  const region = usePrefs((state) => state.effective.region)
  const level = useEditorStore(({ piece }) => piece.level)
  const cycle = useEditorStore(({ piece }) => cycleOfSteps(piece.time.cycleSteps))
  return (
    <label className="g-field">
      {`${t('editor.controls.cycle')}:`}
      <select
        value={cycle}
        onChange={(event) => useEditorStore.getState().setCycle(event.target.value)}
      >
        {cycleChoices(level, region, cycle).map((id) => (
          <option key={id} value={id}>
            {t(`games.cycles.${id}`)}
          </option>
        ))}
      </select>
    </label>
  )
}

export function TempoField() {
  const { t } = useTranslation()
  const { bpm, per } = useEditorStore(({ piece }) => piece.time.tempo)
  return (
    <label className="g-field">
      {`${t('editor.controls.tempo')}: ${bpm}`}
      <input
        className="g-range"
        type="range"
        min={50}
        max={per === '1/8' ? 320 : 180}
        value={bpm}
        onChange={(event) => useEditorStore.getState().setTempoBpm(event.target.valueAsNumber)}
      />
    </label>
  )
}

export function VolumeField() {
  const { t } = useTranslation()
  const volume = useEditorStore((state) => state.volume)
  return (
    <label className="g-field">
      {`${t('editor.controls.volume')}: ${Math.round(volume * 100)}%`}
      <input
        className="g-range"
        type="range"
        min={0}
        max={1}
        step={0.05}
        value={volume}
        onChange={(event) => useEditorStore.getState().setVolume(event.target.valueAsNumber)}
      />
    </label>
  )
}
