import { Button, joinClasses } from '@tuvo/ui'
import { useTranslation } from 'react-i18next'
import { QUICKLY_REPEATED } from '../../../platform'
import { useEditorStore } from '../../../store/editor'
import { IkonGeriAl, IkonIleri, IkonKapat, IkonOnay, IkonOynat, IkonTekrarDinle } from '../../ikon'
import type { Dictation } from './useDictation'
import type { Move } from './useNextMove'

interface DictationToolbarProps {
  dictation: Dictation
  /** Its button is the honey one. */
  move: Move | null
}

function StartButton({ dictation, move }: DictationToolbarProps) {
  const { t } = useTranslation()
  const isNext = move === 'start'
  const { open, progress, isAuthoring } = dictation
  return (
    <Button
      className={joinClasses(
        'dictation-start',
        !open && !isAuthoring && 'is-first',
        open && progress && 'leaves-set',
      )}
      size={isNext ? 'large' : undefined}
      isPrimary={isNext}
      disabled={!dictation.isReady}
      data-testid="dictation-start"
      onClick={dictation.startRandom}
    >
      <IkonOynat /> {t('games.dictation.start')}
    </Button>
  )
}

function AnswerButtons({ dictation, move }: DictationToolbarProps) {
  const { t } = useTranslation()
  const { open, listen, check } = dictation
  return (
    <>
      <Button
        size="large"
        isPrimary={move === 'listen' || move === 'write'}
        disabled={!open}
        data-testid="dictation-listen"
        onClick={listen}
      >
        <IkonTekrarDinle /> {t('games.dictation.listen')}
      </Button>
      <Button
        size="large"
        isPrimary={move === 'check'}
        disabled={!open || open.score !== undefined}
        data-testid="dictation-check"
        onClick={check}
      >
        <IkonOnay /> {t('games.dictation.check')}
      </Button>
      {/* The learning path reads the percent from here */}
      {open?.score && (
        <strong className="dictation-percent" role="status" data-testid="dictation-percent">
          {`%${open.score.percent}`}
        </strong>
      )}
    </>
  )
}

function NextButton({ dictation, move }: DictationToolbarProps) {
  const { t } = useTranslation()
  const { open, progress, next } = dictation
  if (!open || !progress) return null
  const isNext = move === 'next'
  const isLast = open.index === progress.items.length - 1
  return (
    <Button
      size={isNext ? 'large' : undefined}
      isPrimary={isNext}
      data-testid="dictation-next"
      onClick={next}
    >
      {t(isLast ? 'games.dictation.showResults' : 'games.dictation.next')} <IkonIleri />
    </Button>
  )
}

function UndoButton({ isEditable }: { isEditable: boolean }) {
  const { t } = useTranslation()
  const canUndo = useEditorStore((state) => state.canUndo)
  return (
    <Button
      className={joinClasses('dictation-undo', isEditable && 'is-needed')}
      {...QUICKLY_REPEATED}
      aria-label={t('editor.controls.undo')}
      disabled={!isEditable || !canUndo}
      data-testid="dictation-undo"
      onClick={() => useEditorStore.getState().undo()}
    >
      <IkonGeriAl /> <span>{t('editor.controls.undo')}</span>
    </Button>
  )
}

/** What a question needs: the large buttons are those of the moment. */
export function DictationToolbar({ dictation, move }: DictationToolbarProps) {
  const { t } = useTranslation()
  const { open, isAuthoring, finish } = dictation
  return (
    <div className="dictation-tools" role="toolbar" aria-label={t('games.dictation.title')}>
      {!isAuthoring && <AnswerButtons dictation={dictation} move={move} />}
      <NextButton dictation={dictation} move={move} />
      <StartButton dictation={dictation} move={move} />
      {!isAuthoring && <span className="dictation-break" />}
      <UndoButton isEditable={isAuthoring || (open !== null && !open.score)} />
      {!isAuthoring && (
        <Button
          aria-label={t('games.dictation.finish')}
          disabled={!open}
          data-testid="dictation-finish"
          onClick={finish}
        >
          <IkonKapat /> <span>{t('games.dictation.finish')}</span>
        </Button>
      )}
    </div>
  )
}
