import { canEnrich } from '@tuvo/kiremo'
import { cycleById } from '@tuvo/theory'
import { Button } from '@tuvo/ui'
import { useTranslation } from 'react-i18next'
import { usePrefs } from '../../../store/prefs'
import { cycleChoices } from '../../editor'
import { IkonKilit } from '../../ikon'
import { LevelScalePicker } from '../LevelScalePicker'
import type { Dictation } from './useDictation'

function Locks() {
  const { t } = useTranslation()
  return (
    <p className="dictation-locks g-hint">
      <span>
        <IkonKilit /> {t('games.dictation.locks.level')}
      </span>
      <span>
        <IkonKilit /> {t('games.dictation.locks.section')}
      </span>
      <span>{t('games.dictation.locks.hint')}</span>
    </p>
  )
}

/** How hard the questions are; the child's results move it. */
function Ladder({ rung, resetLadder }: Pick<Dictation, 'rung' | 'resetLadder'>) {
  const { t } = useTranslation()
  return (
    <div className="dictation-ladder">
      <span className="g-chip" title={t('games.dictation.ladderHint')}>
        {t('games.dictation.ladder', { rung })}
      </span>
      <Button isQuiet size="small" data-testid="dictation-ladder-reset" onClick={resetLadder}>
        {t('games.dictation.ladderReset')}
      </Button>
    </div>
  )
}

/** What the next question is like; an open one can't be changed. */
export function DictationConfigBar({ dictation }: { dictation: Dictation }) {
  const { t } = useTranslation()
  const region = usePrefs((state) => state.effective.region)
  const { config, open, isAuthoring, updateConfig } = dictation
  const isLocked = open !== null
  return (
    <section className="dictation-config" aria-label={t('games.level')}>
      <LevelScalePicker
        level={config.level}
        scaleId={config.scaleId}
        onLevel={(level) => updateConfig({ level })}
        onScale={(scaleId) => updateConfig({ scaleId })}
        disabled={isLocked}
        testPrefix="dictation"
      />
      <label className="g-field">
        {`${t('games.cycle')}:`}
        <select
          value={config.cycleId}
          disabled={isLocked}
          data-testid="dictation-cycle"
          onChange={(event) => updateConfig({ cycleId: event.target.value })}
        >
          {cycleChoices(config.level, region, cycleById(config.cycleId).id).map((id) => (
            <option key={id} value={id}>
              {t(`games.cycles.${id}`)}
            </option>
          ))}
        </select>
      </label>
      {canEnrich(config.level) && (
        <label className="g-switch">
          <input
            type="checkbox"
            checked={config.enrich}
            disabled={isLocked}
            onChange={(event) => updateConfig({ enrich: event.target.checked })}
          />
          {t('games.dictation.enrich')}
        </label>
      )}
      {!isAuthoring && <Ladder rung={dictation.rung} resetLadder={dictation.resetLadder} />}
      {isLocked && <Locks />}
    </section>
  )
}
