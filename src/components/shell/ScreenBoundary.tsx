import { Button } from '@tuvo/ui'
import { Component, type ReactNode } from 'react'
import { useUiLanguage } from '../../i18n'

const texts = {
  tr: { message: 'Bu ekran açılamadı.', reload: 'Yeniden yükle' },
  en: { message: 'This screen could not be opened.', reload: 'Reload' },
}

function ScreenFailure() {
  const { message, reload } = texts[useUiLanguage()]
  return (
    <main className="rv-page rv-failure" role="alert">
      <img src={`${import.meta.env.BASE_URL}zunu3d/thinking.svg`} width={170} height={180} alt="" />
      <p>{message}</p>
      <Button isPrimary onClick={() => window.location.reload()}>
        {reload}
      </Button>
    </main>
  )
}

/** Shows a way out when a screen fails, or when its module cannot be loaded. */
export class ScreenBoundary extends Component<{ children: ReactNode }, { hasFailed: boolean }> {
  override state = { hasFailed: false }

  static getDerivedStateFromError() {
    return { hasFailed: true }
  }

  override render() {
    return this.state.hasFailed ? <ScreenFailure /> : this.props.children
  }
}
