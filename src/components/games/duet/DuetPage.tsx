import { ButtonLink, ChoiceGroup, joinClasses } from '@tuvo/ui'
import { Stand } from '@tuvo/ui/drawing/zunu'
import { useTranslation } from 'react-i18next'
import { IkonYaz } from '../../ikon'
import { EmptyShelf } from '../../library/EmptyShelf'
import { PiecePicture } from '../../library/PiecePicture'
import { PageNav } from '../../shell/PageNav'
import { Zunu3D } from '../../shell/Zunu3D'
import { DuetAnswer } from './DuetAnswer'
import { type Duet, useDuet } from './useDuet'
import './duet.css'

function Library({ duet }: { duet: Duet }) {
  const { t } = useTranslation()
  const { pieces, piece } = duet
  if (!pieces) return <p role="status">{t('games.duet.loading')}</p>
  if (pieces.length === 0)
    return (
      <EmptyShelf>
        <p>{t('games.duet.empty')}</p>
        <ButtonLink isPrimary href="#editor" data-testid="duet-editor">
          <IkonYaz /> {t('games.duet.goEditor')}
        </ButtonLink>
      </EmptyShelf>
    )
  return (
    <ChoiceGroup
      label={t('library.title')}
      className="g-tray duet-pieces"
      value={piece?.id ?? ''}
      onChoose={duet.pick}
      choices={pieces.map((summary) => ({
        value: summary.id,
        label: (
          <>
            <PiecePicture summary={summary} />
            {summary.title.trim() ? summary.title : t('library.untitled')}
          </>
        ),
        testId: 'duet-piece',
      }))}
    />
  )
}

/** The child chooses a phrase, Zunu answers it, and both become one piece. */
export default function DuetPage() {
  const { t } = useTranslation()
  const duet = useDuet()
  const isEmpty = duet.pieces?.length === 0
  return (
    <main className="rv-page duet" data-testid="duet-page">
      <PageNav title={t('games.duet.title')} />
      {/* Only the pieces tell where Zunu stands */}
      {duet.pieces && (
        <div className={joinClasses('duet-hello', duet.phrases?.isPlayable && 'duet-left')}>
          {/* Zunu leaves his stage to sit on his answer, or on the shelf that has no piece yet */}
          {!isEmpty && (
            <Stand>
              <Zunu3D pose="pointing" />
            </Stand>
          )}
          <p className="g-bubble">{t('games.duet.lead')}</p>
        </div>
      )}
      <Library duet={duet} />
      {duet.piece && <DuetAnswer key={duet.piece.id} duet={duet} piece={duet.piece} />}
    </main>
  )
}
