import { buttonClass, ChoiceGroup, Stone } from '@tuvo/ui'
import { useTranslation } from 'react-i18next'
import { SUPPORTED_LANGUAGES, useUiLanguage } from '../../i18n'
import { useEditorStore } from '../../store/editor'
import { usePrefs } from '../../store/prefs'
import { IkonEv } from '../ikon'
import { Zunu3D } from '../shell/Zunu3D'

/** Zunu plays along. */
export function EditorMascot() {
  const { t } = useTranslation()
  const isPlaying = useEditorStore((state) => state.isPlaying)
  return <Zunu3D size={48} mood={isPlaying ? 'playing' : 'idle'} title={t('mascot.label')} />
}

export function MenuLink() {
  const { t } = useTranslation()
  return (
    <a
      className={buttonClass({ size: 'small' }, 'editor-menu')}
      href="#menu"
      aria-label={t('nav.menu')}
    >
      <IkonEv /> <span>{t('nav.menu')}</span>
    </a>
  )
}

export function EditorOptions() {
  const { t } = useTranslation()
  const language = useUiLanguage()
  return (
    <>
      <a className={buttonClass({ isQuiet: true, size: 'small' })} href="#ayarlar">
        {t('nav.settings')}
      </a>
      <ChoiceGroup
        label={t('language.label')}
        size="small"
        layout="close"
        choices={SUPPORTED_LANGUAGES.map((value) => ({ value, label: t(`language.${value}`) }))}
        value={language}
        onChoose={usePrefs.getState().setLanguage}
      />
    </>
  )
}

export function EditorHeader() {
  const { t } = useTranslation()
  return (
    <header className="editor-head">
      <EditorMascot />
      <div>
        <h1>{t('app.title')}</h1>
        <p>{t('app.tagline')}</p>
      </div>
      <span className="g-chip home-badge">
        <Stone degree={1} className="g-stone--xs g-stone--plain" /> {t('editor.homeBadge')}
      </span>
      <MenuLink />
      <EditorOptions />
    </header>
  )
}
