import { MAX_ORDER_LENGTH, SECTION_LETTERS } from '@tuvo/kiremo'
import { Button, joinClasses } from '@tuvo/ui'
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { useTwoTap } from '../../../platform'
import { useEditorStore } from '../../../store/editor'
import { IkonKapat, IkonSil } from '../../ikon'
import { PlayButton } from './PlayButton'

/** The place in the play order that sounds, while the whole piece plays. */
function usePlayingIndex(): number | null {
  return useEditorStore(({ isPlaying, playMode, currentPlayOrderIndex }) =>
    isPlaying && playMode === 'sequence' ? currentPlayOrderIndex : null,
  )
}

function useLetters() {
  const sections = useEditorStore(({ piece }) => piece.sections)
  return SECTION_LETTERS.filter((letter) => sections[letter])
}

export function SectionTabs({ children }: { children?: ReactNode }) {
  const { t } = useTranslation()
  const letters = useLetters()
  const current = useEditorStore(({ piece }) => piece.current)
  const order = useEditorStore(({ piece }) => piece.order)
  const playing = usePlayingIndex()
  const { selectSection } = useEditorStore.getState()
  return (
    <div className="section-tabs">
      <span>{`${t('editor.sections.title')}:`}</span>
      {letters.map((letter) => (
        <Button
          key={letter}
          isIcon
          size="small"
          className={joinClasses(playing !== null && order[playing] === letter && 'is-playing')}
          aria-pressed={letter === current}
          onClick={() => selectSection(letter)}
        >
          {letter}
        </Button>
      ))}
      {children}
    </div>
  )
}

export function DeleteSection() {
  const { t } = useTranslation()
  const count = useLetters().length
  const current = useEditorStore(({ piece }) => piece.current)
  const { removeSection } = useEditorStore.getState()
  // The question belongs to one section: another one needs two taps of its own.
  const { armed, tap } = useTwoTap()
  const isArmed = armed === current
  const text = isArmed
    ? t('editor.sections.deleteConfirm')
    : t('editor.sections.delete', { name: current })
  if (count === 1) return null
  return (
    <Button
      size="small"
      className={joinClasses('section-delete', isArmed && 'is-armed')}
      aria-label={text}
      title={text}
      onClick={() => tap(current, true, () => removeSection(current))}
    >
      <IkonSil /> <span>{text}</span>
    </Button>
  )
}

/** Puts the sections in the order in which the piece plays. */
export function PlayOrder() {
  const { t } = useTranslation()
  const letters = useLetters()
  const order = useEditorStore(({ piece }) => piece.order)
  const playing = usePlayingIndex()
  const { removeFromOrder, appendToOrder } = useEditorStore.getState()
  const removeText = t('editor.sections.removeFromOrder')
  return (
    <div className="order">
      <span>{`${t('editor.sections.order')}:`}</span>
      {order.map((letter, index) => (
        <button
          key={index}
          type="button"
          className={joinClasses('order-chip', index === playing && 'is-playing')}
          aria-label={`${letter}: ${removeText}`}
          title={removeText}
          // The last one stays
          disabled={order.length === 1}
          onClick={() => removeFromOrder(index)}
        >
          {letter}
          {order.length > 1 && <IkonKapat />}
        </button>
      ))}
      {order.length < MAX_ORDER_LENGTH &&
        letters.map((letter) => (
          <button
            key={letter}
            type="button"
            className="order-chip order-add"
            onClick={() => appendToOrder(letter)}
          >
            {t('editor.sections.append', { name: letter })}
          </button>
        ))}
    </div>
  )
}

/**
 * Adds a section. On a phone it is a sign beside the letters, as a child who doesn't see it would
 * think that the song ends there.
 */
export function AddSection({ isSign = false }: { isSign?: boolean }) {
  const { t } = useTranslation()
  const text = t('editor.sections.add')
  if (useLetters().length === SECTION_LETTERS.length) return null
  return (
    <Button
      isIcon={isSign}
      isQuiet={!isSign}
      size="small"
      aria-label={text}
      onClick={useEditorStore.getState().addSection}
    >
      {isSign ? '+' : text}
    </Button>
  )
}

/** Plays the sections in their order, once. */
export function PlayPiece({ onToggle }: { onToggle: () => void }) {
  return (
    <PlayButton
      mode="sequence"
      play="editor.sections.playPiece"
      stop="editor.sections.stopPiece"
      className="section-play"
      onToggle={onToggle}
    />
  )
}

export function SectionBar({ onToggleSequencePlay }: { onToggleSequencePlay: () => void }) {
  const { t } = useTranslation()
  return (
    <section className="section-bar" aria-label={t('editor.sections.barLabel')}>
      <div className="section-row">
        <SectionTabs />
        <AddSection />
        <DeleteSection />
      </div>
      <div className="section-row">
        <PlayOrder />
        <PlayPiece onToggle={onToggleSequencePlay} />
      </div>
    </section>
  )
}
