/*
 * Shows whether the app is ready for use without a network, and what can be done to install it.
 * Both parts read `useInstallStore`: InstallSection takes the offline state, while InstallOffer
 * passes the install event and the just-installed flag to `installViewFor` and draws the view it
 * names.
 */
import { Button, joinClasses } from '@tuvo/ui'
import { useTranslation } from 'react-i18next'
import { installViewFor, useInstallStore } from '../../offline'
import { IkonOnay } from '../ikon'
import { UpdateNotice } from '../shell/UpdateNotice'
import { SettingsCard } from './SettingsCard'

function InstallOffer() {
  const { t } = useTranslation()
  const { installEvent, justInstalled, promptInstall } = useInstallStore()
  // There is no default case, so a new view name needs its own case here or nothing is drawn for
  // it.
  switch (installViewFor(installEvent, justInstalled)) {
    case 'prompt':
      return (
        <>
          <p className="g-hint">{t('settings.install.hint')}</p>
          <Button data-testid="settings-install-button" onClick={promptInstall}>
            {t('settings.install.button')}
          </Button>
        </>
      )
    case 'installed':
      return (
        <p className="g-hint" data-testid="settings-install-done">
          {t('settings.install.installed')}
        </p>
      )
    case 'ios-manual':
      // iOS gives web pages no install prompt to open, so instructions take the place of the
      // button.
      return (
        <>
          <p className="g-hint" data-testid="settings-install-ios">
            {t('settings.install.ios')}
          </p>
          <p className="g-hint">{t('settings.install.iosWhy')}</p>
        </>
      )
    case 'none':
      return (
        <p className="g-hint" data-testid="settings-install-none">
          {t('settings.install.none')}
        </p>
      )
  }
}

export function InstallSection() {
  const { t } = useTranslation()
  const offline = useInstallStore((state) => state.offline)
  // Each state, ready or not, is also part of a text key, so a new one needs its text under
  // `settings.install.offline`.
  const isReady = offline === 'ready'
  return (
    <SettingsCard title={t('settings.install.title')} testId="settings-install">
      <p
        className={joinClasses('settings-offline', isReady && 'is-ready')}
        data-testid="settings-offline-status"
        data-state={offline}
      >
        {isReady && <IkonOnay />}
        {t(`settings.install.offline.${offline}`)}
      </p>
      <p className="g-hint">{t('settings.install.offline.serverNote')}</p>
      <UpdateNotice testId="settings-update" variant="card" />
      <InstallOffer />
    </SettingsCard>
  )
}
