import { duetFrame, type Piece } from '@tuvo/kiremo'
import { Button, joinClasses } from '@tuvo/ui'
import { useEffect, useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { useIsUnsaved } from '../../../library'
import { mediaMatches, REDUCED_MOTION, useTwoTap } from '../../../platform'
import { IkonKaydet, IkonOynat, IkonTekrar, IkonYaz } from '../../ikon'
import { StonePicture } from '../../library/StonePicture'
import { TwoTapButton } from '../../shell/TwoTapButton'
import { Zunu3D } from '../../shell/Zunu3D'
import type { Duet, DuetPart } from './useDuet'

interface DuetAnswerProps {
  duet: Duet
  piece: Piece
}

function Phrase({ duet, piece, part }: DuetAnswerProps & { part: DuetPart }) {
  const { t } = useTranslation()
  const isSounding = duet.sounding === part
  return (
    <button
      type="button"
      className={joinClasses('duet-phrase', isSounding && 'is-sounding')}
      data-testid={`duet-play-${part}`}
      onClick={() => duet.play(part)}
    >
      {part === 'B' && (
        <Zunu3D mood={isSounding ? 'playing' : 'idle'} pose={isSounding ? undefined : 'sitting'} />
      )}
      <StonePicture
        piece={piece}
        notes={duet.phrases?.[part] ?? []}
        steps={piece.time.cycleSteps}
        // Both phrases share their rows, so that the eye can compare them.
        rows={duetFrame(piece)?.rows}
      />
      <strong>
        <IkonOynat /> {t(`games.duet.play${part}`)}
      </strong>
    </button>
  )
}

function Toolbar({ duet, piece }: DuetAnswerProps) {
  const { t } = useTranslation()
  const isUnsaved = useIsUnsaved()
  const twoTap = useTwoTap()
  return (
    <div className="duet-tools" role="toolbar" aria-label={t('games.duet.listenBar')}>
      <Phrase duet={duet} piece={piece} part="A" />
      <Phrase duet={duet} piece={piece} part="B" />
      <Button data-testid="duet-retry" onClick={duet.askAgain}>
        <IkonTekrar /> {t('games.duet.retry')}
      </Button>
      <Button isPrimary data-testid="duet-merge" onClick={duet.merge}>
        <IkonKaydet /> {t('games.duet.merge')}
      </Button>
      {duet.mergedId && (
        <TwoTapButton
          twoTap={twoTap}
          tapId="open"
          isRisky={isUnsaved}
          question={t('library.confirmUnsaved')}
          data-testid="duet-open"
          onConfirm={duet.openMerged}
        >
          <IkonYaz /> {t('games.duet.openEditor')}
        </TwoTapButton>
      )}
      <p role="status">{duet.message}</p>
    </div>
  )
}

/** The child's phrase and Zunu's answer to it. */
export function DuetAnswer({ duet, piece }: DuetAnswerProps) {
  const { t } = useTranslation()
  const section = useRef<HTMLElement>(null)
  // On a small screen the answer appears below the visible part, and so does each new message.
  // biome-ignore lint/correctness/useExhaustiveDependencies: a joined piece brings a new button
  useEffect(() => {
    const behavior = mediaMatches(REDUCED_MOTION) ? 'auto' : 'smooth'
    section.current?.scrollIntoView({ block: 'nearest', behavior })
  }, [duet.message])
  return (
    <section className="duet-answer" aria-label={t('games.duet.answer')} ref={section}>
      <h2>{t('games.duet.answerTitle', { title: piece.title })}</h2>
      {duet.phrases?.isPlayable ? (
        <Toolbar duet={duet} piece={piece} />
      ) : (
        <p className="rv-notice">{t('games.duet.unplayable')}</p>
      )}
    </section>
  )
}
