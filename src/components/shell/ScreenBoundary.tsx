import { Button, ButtonLink } from '@tuvo/ui'
import { Component, type ReactNode, useEffect, useState } from 'react'
import { useUiLanguage } from '../../i18n'
import { reopenIfReplaced } from '../../offline'
import { currentHash, subscribeHash } from '../../platform'
import { Zunu3D } from './Zunu3D'

// Not in the tables: they may be what is missing.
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

const ASK_AGAIN_MS = 5000

/** Without an answer the browser would show a page of its own, from which nothing leads back. */
async function reloadIfServed(): Promise<'silent' | undefined> {
  const served = await reopenIfReplaced()
  if (served === 'silent') return served
  if (served === 'same') window.location.reload()
  return undefined
}

export function ScreenFailure({ onLeave }: { onLeave: () => void }) {
  const { reload, menu, ...messages } = texts[useUiLanguage()]
  const [reason, setReason] = useState<keyof typeof messages>()
  useEffect(() => subscribeHash(onLeave), [onLeave])
  useEffect(() => {
    void reopenIfReplaced().then((served) => served !== 'replaced' && setReason(served))
  }, [])
  useEffect(() => {
    if (reason !== 'silent') return
    const timer = setInterval(reloadIfServed, ASK_AGAIN_MS)
    window.addEventListener('online', reloadIfServed)
    return () => {
      clearInterval(timer)
      window.removeEventListener('online', reloadIfServed)
    }
  }, [reason])
  if (!reason) return null
  return (
    <main className="rv-page rv-failure">
      <Zunu3D size={170} mood="thinking" />
      <p role="alert">{messages[reason]}</p>
      <Button isPrimary onClick={() => reloadIfServed().then((now) => now && setReason(now))}>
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
