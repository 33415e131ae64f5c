import { isConcertWeek, type LessonPack, stepsWithoutHomework } from '@tuvo/lessons'
import { Button, ButtonLink, stoneClass } from '@tuvo/ui'
import {
  Boat,
  Bush,
  Fir,
  Land,
  Stream,
  Terrace,
  ToyPiece,
  Tree,
  weekToys,
} from '@tuvo/ui/drawing/toys'
import { Stand } from '@tuvo/ui/drawing/zunu'
import { useTranslation } from 'react-i18next'
import { IkonOynat, IkonSayac, ikonlar } from '../../components/ikon'
import { Zunu3D } from '../../components/shell/Zunu3D'
import { levelName, useUiLanguage } from '../../i18n'
import { stepKindOf } from '../kit/steps'
import { weekColorDegree } from '../map/geometry'
import { atLeastOneMinute, estimateStepMinutes, groupStepMoves, weekMinutes } from './minutes'
import './week.css'

/** The week's own piece of the map: its toy, and Zunu rolling its disc. */
function WeekScene({ week }: { week: number }) {
  return (
    <div className="week-scene" aria-hidden="true">
      <Land height={100}>
        <Stream d="M-4 62Q22 50 44 57T104 46V62Q72 74 46 69T-4 78Z" />
        <Terrace d="M-4 -8H60Q52 22 30 26T-4 46Z" />
        <Terrace d="M104 8Q72 14 74 32T104 50Z" />
      </Land>
      <ToyPiece toy={Fir} x="12%" y="26%" size={1.2} />
      <ToyPiece toy={Tree} x="24%" y="22%" />
      <ToyPiece toy={weekToys[week - 1]} x="80%" y="36%" size={1.2} />
      <ToyPiece toy={Boat} x="12%" y="66%" size={0.9} />
      <ToyPiece toy={Fir} x="92%" y="92%" size={1.1} />
      <ToyPiece toy={Bush} x="9%" y="95%" size={0.9} />
      <span className={stoneClass(weekColorDegree(week), { plaka: false, ek: 'week-disc' })}>
        {week}
      </span>
      <Stand hasPodium={false}>
        <Zunu3D size={150} mood="happy" pose="walking" />
      </Stand>
    </div>
  )
}

const lamps = {
  tanis: ikonlar.goz,
  duy: ikonlar.duy,
  cal: ikonlar.nota,
  yaz: ikonlar.yaz,
  goster: ikonlar.yildiz,
}

/** What the lesson is made of, and how long it takes. */
function LessonMoves({ pack }: { pack: LessonPack }) {
  const { t } = useTranslation()
  const steps = stepsWithoutHomework(pack).map((step) => ({
    kind: stepKindOf(step),
    minutes: estimateStepMinutes(step),
  }))
  const minutes = weekMinutes(pack)
  return (
    <>
      <ol className="moves" aria-label={t('yol.movesLabel')}>
        {groupStepMoves(steps).map((move, index) => {
          const Lamp = lamps[move.id]
          return (
            <li key={move.id} aria-current={index === 0 ? 'step' : undefined}>
              <span className="move-lamp">
                <Lamp />
              </span>
              <b>{t(`yol.move.${move.id}`)}</b>
              <small>{t('yol.minShort', { n: atLeastOneMinute(move.minutes) })}</small>
            </li>
          )
        })}
      </ol>
      {minutes > 0 && (
        <p className="g-chip cover-time">
          <IkonSayac />
          {t('yol.minutes', { n: minutes })}
        </p>
      )}
    </>
  )
}

interface WeekCoverProps {
  pack: LessonPack
  isHomework: boolean
  onStart(): void
}

/** What the week is about, and the button that begins it. */
export function WeekCover({ pack, isHomework, onStart }: WeekCoverProps) {
  const { t } = useTranslation()
  const language = useUiLanguage()
  const { week, level, title, goal } = pack
  const name = isHomework ? t('yol.homework.title') : t('yol.week', { n: week })
  return (
    <main className="rv-page-shell cover" data-testid="yol-cover">
      <WeekScene week={week} />
      <div className="cover-text">
        <p className="cover-line">
          {name} · {levelName(level, t)}
        </p>
        <h1>{title[language]}</h1>
        {!isHomework && goal && <p className="cover-goal">{goal[language]}</p>}
        {!isHomework && <LessonMoves pack={pack} />}
        {isConcertWeek(week) && <p className="cover-line">{t('yol.concert')}</p>}
        <div className="cover-go">
          <Button isPrimary size="large" data-testid="yol-start" onClick={onStart}>
            <IkonOynat />
            {t('yol.start')}
          </Button>
          <ButtonLink isQuiet href="#yol">
            {t('yol.toPath')}
          </ButtonLink>
        </div>
      </div>
    </main>
  )
}
