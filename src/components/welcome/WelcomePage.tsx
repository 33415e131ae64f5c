import type { YolProgress } from '@tuvo/lessons/progress'
import { ButtonLink } from '@tuvo/ui'
import { RaveloWordmark } from '@tuvo/ui/drawing/wordmark'
import { useTranslation } from 'react-i18next'
import { startHashFor } from '../../address'
import { KNOWS_DOUBLE_TAPS } from '../../platform'
import { useYolProgress } from '../../store/yolProgress'
import { IkonOynat } from '../ikon'
import { AdultEntry } from './AdultEntry'
import { Shelf } from './Shelf'
import { useOpening } from './useOpening'
import './welcome.css'

const WORDMARK_WIDTH = 280

function hasStartedPath({ completed, homeworkPending }: YolProgress): boolean {
  return completed.length > 0 || homeworkPending.length > 0
}

/** The first thing a child sees: Zunu cheers, and there are three ways in. */
export default function WelcomePage() {
  const { t } = useTranslation()
  const progress = useYolProgress((state) => state.progress)
  const startHash = startHashFor(progress)
  const { mood, start } = useOpening(startHash)
  return (
    <main className="rv-page welcome" data-testid="welcome-page">
      <section className="welcome-brand" aria-label={t('welcome.brand')}>
        <Shelf mood={mood} />
        <h1>
          <RaveloWordmark width={WORDMARK_WIDTH} label={t('welcome.brand')} />
        </h1>
        <p>{t('welcome.tagline')}</p>
      </section>
      <div className="welcome-ways">
        <ButtonLink
          {...KNOWS_DOUBLE_TAPS}
          isPrimary
          size="large"
          href={startHash}
          data-testid="welcome-student"
          onClick={(event) => {
            event.preventDefault()
            start()
          }}
        >
          <IkonOynat />
          {t(hasStartedPath(progress) ? 'welcome.continue' : 'welcome.start')}
        </ButtonLink>
        <ButtonLink href="#giris?kod=1" data-testid="welcome-code">
          {t('welcome.haveCode')}
        </ButtonLink>
        <AdultEntry />
      </div>
    </main>
  )
}
