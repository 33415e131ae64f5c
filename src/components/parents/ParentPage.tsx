/*
 * Lets a signed-in parent link children by code and shows a card for each of them. ParentArea
 * first checks that the cloud is enabled, that its state is ready and that the session is a
 * parent's; Children is mounted only then, so nothing is loaded for anyone else. Children owns the
 * rows and the placements and joins them by student id while rendering. Linking and deleting both
 * end in the same `load`, so the list on screen comes from the cloud and isn't patched by hand.
 */
import { Button } from '@tuvo/ui'
import { type FormEvent, useCallback, useState } from 'react'
import { useTranslation } from 'react-i18next'
import {
  type ChildPlacement,
  type ChildRow,
  cloudClient,
  isCloudError,
  useAction,
  useCloudSync,
} from '../../cloud'
import { MessageLine } from '../shell/MessageLine'
import { PageNav } from '../shell/PageNav'
import { CodeField } from '../shell/TextField'
import { useFirstLoad } from '../shell/useFirstLoad'
import { useLatestAnswer } from '../shell/useLatestAnswer'
import { ChildCard } from './ChildCard'
import './parents.css'

/**
 * Placements are an extra. Without them the list is empty and the cards leave out their class
 * section, while any other error goes on to the caller.
 */
async function findPlacements(): Promise<ChildPlacement[]> {
  try {
    return await cloudClient.childPlacements()
  } catch (error) {
    // An older backend doesn't know where children learn.
    if (isCloudError(error, 'unavailable')) return []
    throw error
  }
}

function Children() {
  const { t } = useTranslation()
  const action = useAction()
  const { message, busy, run } = action
  // Each list has its own instance, because the placements are also loaded alone, after a card has
  // released its child.
  const latestChildren = useLatestAnswer()
  const latestPlacements = useLatestAnswer()
  const [children, setChildren] = useState<ChildRow[]>()
  const [placements, setPlacements] = useState<ChildPlacement[]>([])
  const [code, setCode] = useState('')

  const loadPlacements = useCallback(
    () => latestPlacements(findPlacements(), setPlacements),
    [latestPlacements],
  )
  // The children come first, so a card can appear for a moment without a placement. It then shows
  // no class section, rather than saying that there is no class.
  const load = useCallback(async () => {
    await latestChildren(cloudClient.listChildren(), setChildren)
    await loadPlacements()
  }, [latestChildren, loadPlacements])
  useFirstLoad(action, !children, load)

  function link(event: FormEvent) {
    // Without this the browser would submit the form itself and load the page anew.
    event.preventDefault()
    const linkAndLoad = async () => {
      // Parents may type small letters or stray spaces: " ab12 " is sent as "AB12".
      await cloudClient.linkChild(code.trim().toUpperCase())
      // Cleared only after linking worked, so a refused code stays in the field to be corrected.
      setCode('')
      await load()
    }
    void run(linkAndLoad, { key: 'parentArea.linked', kind: 'ok' })
  }

  return (
    <>
      <form className="g-form" onSubmit={link}>
        <h2>{t('parentArea.linkTitle')}</h2>
        <div className="field-and-button">
          <CodeField
            label={t('parentArea.linkCode')}
            maxLength={8}
            value={code}
            onChange={setCode}
          />
          <Button type="submit" isPrimary={children?.length === 0} disabled={busy}>
            {t('parentArea.linkButton')}
          </Button>
        </div>
      </form>
      <MessageLine message={message} />
      <h2>{t('parentArea.children')}</h2>
      {children?.length === 0 && <p>{t('parentArea.none')}</p>}
      {children?.map((child) => (
        <ChildCard
          key={child.id}
          child={child}
          placement={placements.find(({ studentId }) => studentId === child.id)}
          onPlacementChanged={loadPlacements}
          onDeleted={() => run(load, { key: 'parentArea.deleted', kind: 'ok' })}
        />
      ))}
    </>
  )
}

function ParentArea() {
  const { t } = useTranslation()
  const { ready, session } = useCloudSync()
  if (!cloudClient.enabled) return <p className="rv-notice">{t('parentArea.disabled')}</p>
  // Shows nothing until the session is known, or a signed-in parent would see the login notice
  // flash by.
  if (!ready) return null
  if (session?.role === 'parent') return <Children />
  return (
    <div className="rv-notice">
      <p>{t('parentArea.needLogin')}</p>
      <a href="#giris">{t('parentArea.toLogin')}</a>
    </div>
  )
}

/** What parents see of their children, decide for them, and take home. */
export default function ParentPage() {
  const { t } = useTranslation()
  return (
    <main className="rv-page parents" data-testid="parent-page">
      <PageNav title={t('parentArea.title')} sub={t('parentArea.sub')} />
      <ParentArea />
    </main>
  )
}
