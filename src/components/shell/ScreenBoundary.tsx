import { Button, ButtonLink } from '@tuvo/ui'
import { Component, type ReactNode, useEffect, useState } from 'react'
import { useUiLanguage } from '../../i18n'
import { reloadIfServed, reopenIfReplaced, type ServedPage } from '../../offline'
import { currentHash, subscribeHash } from '../../platform'
import { useAskAgain } from './useAskAgain'
import { Zunu3D } from './Zunu3D'

// These texts are here because the tables with all others may have failed to load.
const texts = {
  tr: {
    same: 'Bu ekran açılamadı.',
    silent: 'Bağlantı yok. Bağlantı gelince bu ekran kendiliğinden açılır.',
    reload: 'Yeniden yükle',
    menu: 'Ana menü',
  },
  en: {
    same: 'This screen could not be opened.',
    silent: 'There is no connection. This screen opens by itself when it is back.',
    reload: 'Reload',
    menu: 'Main menu',
  },
}

export function ScreenFailure({ onLeave }: { onLeave: () => void }) {
  const { reload, menu, ...messages } = texts[useUiLanguage()]
  const [served, setServed] = useState<ServedPage>()
  useEffect(() => subscribeHash(onLeave), [onLeave])
  useEffect(() => {
    void reopenIfReplaced().then(setServed)
  }, [])
  useAskAgain(served === 'silent', reloadIfServed)
  if (!served || served === 'replaced') return null
  return (
    <main className="rv-page rv-failure">
      <Zunu3D size={170} mood="thinking" />
      <p role="alert">{messages[served]}</p>
      <Button isPrimary onClick={() => reloadIfServed().then(setServed)}>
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

  /** Called when the address changes: another week, for example, may well open. */
  tryAgain = () => this.setState({ hasFailed: false })

  override render() {
    return this.state.hasFailed ? <ScreenFailure onLeave={this.tryAgain} /> : this.props.children
  }
}
