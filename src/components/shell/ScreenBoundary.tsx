import { Button, ButtonLink } from '@tuvo/ui'
import { Component, type ReactNode, useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { useUiLanguage } from '../../i18n'
import { subscribeHash } from '../../platform'

const texts = {
  tr: { message: 'Bu ekran açılamadı.', reload: 'Yeniden yükle' },
  en: { message: 'This screen could not be opened.', reload: 'Reload' },
}

function ScreenFailure({ onLeave }: { onLeave: () => void }) {
  const { t } = useTranslation()
  const { message, reload } = texts[useUiLanguage()]
  useEffect(() => subscribeHash(onLeave), [onLeave])
  return (
    <main className="rv-page rv-failure">
      <img src={`${import.meta.env.BASE_URL}zunu3d/thinking.svg`} width={170} height={180} alt="" />
      <p role="alert">{message}</p>
      <Button isPrimary onClick={() => window.location.reload()}>
        {reload}
      </Button>
      <ButtonLink isQuiet href="#menu">
        {t('nav.menu')}
      </ButtonLink>
    </main>
  )
}

/** Shows a way out when a screen fails, or when its module cannot be loaded. */
export class ScreenBoundary extends Component<{ children: ReactNode }, { hasFailed: boolean }> {
  override state = { hasFailed: false }

  static getDerivedStateFromError() {
    return { hasFailed: true }
  }

  /** Another address of the same screen, such as the map behind a week, may well open. */
  tryAgain = () => this.setState({ hasFailed: false })

  override render() {
    return this.state.hasFailed ? <ScreenFailure onLeave={this.tryAgain} /> : this.props.children
  }
}
