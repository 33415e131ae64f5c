import { Button, ButtonLink } from '@tuvo/ui'
import { Component, type ReactNode, useEffect, useState } from 'react'
import { useUiLanguage } from '../../i18n'
import { reopenIfReplaced } from '../../offline'
import { currentHash, subscribeHash } from '../../platform'
import { Zunu3D } from './Zunu3D'

// Not in the tables: they may be what is missing.
const texts = {
  tr: { message: 'Bu ekran açılamadı.', reload: 'Yeniden yükle', menu: 'Ana menü' },
  en: { message: 'This screen could not be opened.', reload: 'Reload', menu: 'Main menu' },
}

export function ScreenFailure({ onLeave }: { onLeave: () => void }) {
  const { message, reload, menu } = texts[useUiLanguage()]
  const [isFinal, setIsFinal] = useState(false)
  useEffect(() => subscribeHash(onLeave), [onLeave])
  useEffect(() => {
    void reopenIfReplaced().then((isReopened) => setIsFinal(!isReopened))
  }, [])
  if (!isFinal) return null
  return (
    <main className="rv-page rv-failure">
      <Zunu3D size={170} mood="thinking" />
      <p role="alert">{message}</p>
      <Button isPrimary onClick={() => window.location.reload()}>
        {reload}
      </Button>
      <ButtonLink isQuiet href="#menu" onClick={() => currentHash() === '#menu' && onLeave()}>
        {menu}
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

  /** Another address of the same screen, such as another week, may well open. */
  tryAgain = () => this.setState({ hasFailed: false })

  override render() {
    return this.state.hasFailed ? <ScreenFailure onLeave={this.tryAgain} /> : this.props.children
  }
}
