import { sanitizeAuthorCode } from '@tuvo/kiremo'
import { Button, buttonClass, joinClasses } from '@tuvo/ui'
import { useId, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { MAX_TITLE_LENGTH, type SaveOutcome, saveCurrentPiece, useIsUnsaved } from '../../library'
import { useEditorStore } from '../../store/editor'
import { IkonKaydet } from '../ikon'
import { ExportMenu } from './ExportMenu'
import { PassingMessage } from './PassingMessage'
import './piece-bar.css'

const MAX_CODE_LENGTH = 30

export function TitleField() {
  const { t } = useTranslation()
  const title = useEditorStore(({ piece }) => piece.title)
  return (
    <label className="g-field piece-title">
      <span className="sr-only">{`${t('library.bar.title')}:`}</span>
      <input
        value={title}
        maxLength={MAX_TITLE_LENGTH}
        placeholder={t('library.bar.titlePlaceholder')}
        onChange={(event) => useEditorStore.getState().setTitle(event.target.value)}
      />
    </label>
  )
}

export function CodeField() {
  const { t } = useTranslation()
  const hintId = useId()
  const code = useEditorStore(({ piece }) => piece.authorCode)
  const [wasStripped, setWasStripped] = useState(false)
  const change = (typed: string) => {
    const allowed = sanitizeAuthorCode(typed)
    setWasStripped(allowed !== typed)
    useEditorStore.getState().setAuthorCode(allowed || null)
  }
  return (
    <div className="piece-code">
      <label className="g-field">
        <span className="sr-only">{`${t('library.bar.code')}:`}</span>
        <input
          value={code ?? ''}
          maxLength={MAX_CODE_LENGTH}
          autoComplete="off"
          placeholder={t('library.bar.codePlaceholder')}
          aria-describedby={hintId}
          onChange={(event) => change(event.target.value)}
        />
      </label>
      <p id={hintId} className="piece-hint">
        {t(wasStripped ? 'library.bar.codeStripped' : 'library.bar.codeHint')}
      </p>
    </div>
  )
}

/** Saves the open piece, and says whether that is needed and how it went. */
export function SaveButton() {
  const { t } = useTranslation()
  const isUnsaved = useIsUnsaved()
  const [last, setLast] = useState<SaveOutcome & { at: number }>()
  const save = async () => {
    const outcome = await saveCurrentPiece(t('library.defaultTitle'))
    setLast({ ...outcome, at: Date.now() })
  }
  return (
    <div className="piece-save">
      <Button size="small" aria-label={t('library.bar.save')} onClick={save}>
        <IkonKaydet /> <span>{t('library.bar.save')}</span>
      </Button>
      <span className={joinClasses('piece-unsaved', isUnsaved && 'is-on')}>
        {t('library.bar.unsaved')}
      </span>
      <PassingMessage
        message={last && { ...last, text: t(`library.save.${last.status}`, { title: last.title }) }}
      />
    </div>
  )
}

export function PieceLinks() {
  const { t } = useTranslation()
  return (
    <>
      <a className={buttonClass({ isQuiet: true, size: 'small' })} href="#parcalar">
        {t('library.nav')}
      </a>
      <ExportMenu getPiece={() => useEditorStore.getState().piece} idPrefix="current" />
    </>
  )
}

/** The open piece: its name, whose it is, and its ways out of the editor. */
export function PieceBar() {
  const { t } = useTranslation()
  return (
    <section className="piece-bar" aria-label={t('library.bar.label')}>
      <TitleField />
      <CodeField />
      <SaveButton />
      <PieceLinks />
    </section>
  )
}
