import { resolveScale } from '@tuvo/theory'
import { Stone, soundStoneClass } from '@tuvo/ui'
import { useTranslation } from 'react-i18next'
import { useNoteNamer } from '../../../store/noteNamer'
import { IkonEv } from '../../ikon'
import type { HomeReturnGame } from './useHomeReturn'

const NOTES = [0, 1, 2, 3]
const LAST_NOTE = 3

/** The four notes of the tune: hidden until the child has answered. */
export function TuneSlots({ game }: { game: HomeReturnGame }) {
  const { t } = useTranslation()
  const nameOf = useNoteNamer()
  const { tune, answer, scaleId, soundingNote } = game
  const tonic = resolveScale(scaleId).defaultTonic

  return (
    <ol className="g-rail home-slots" aria-label={t('games.homeReturn.slotsLabel')}>
      {NOTES.map((index) => {
        const isSounding = index === soundingNote
        if (!tune || !answer)
          return (
            <li key={index}>
              <span
                className={soundStoneClass(isSounding ? 'is-lit' : undefined)}
                role="img"
                aria-label={t('games.homeReturn.slotHidden', { n: index + 1 })}
              >
                ?
              </span>
              <small className="home-note-name">{index === LAST_NOTE && <IkonEv />}</small>
            </li>
          )
        const name = nameOf(tune.pitches[index]!, scaleId, tonic)
        const isHomeComing = index === LAST_NOTE && tune.isHome
        return (
          <li key={index}>
            <Stone degree={tune.degrees[index]} plaka state={isSounding ? 'lit' : undefined}>
              {tune.degrees[index]}
            </Stone>
            <small className="home-note-name">
              {isHomeComing ? `${name} · ${t('games.homeReturn.homeTag')}` : name}
            </small>
          </li>
        )
      })}
    </ol>
  )
}
