import { chunkCards } from '@tuvo/lessons'
import { Button, joinClasses } from '@tuvo/ui'
import { useEffect, useRef } from 'react'
import { useTranslation } from 'react-i18next'
import type { JoinCard } from '../../../classroom/classes'
import { Mascot } from '../../mascot/Mascot'
import { usePrintPath } from '../../shell/usePrintPath'
import './cards-sheet.css'

const CARDS_PER_PAGE = 8
/** So many characters of a code have room in large print. */
const LARGE_CODE_LENGTH = 7

function StudentCard({ studentCode, joinCode, card }: JoinCard) {
  const { t } = useTranslation()
  const values = [
    { name: t('teacher.cards.classCode'), code: joinCode },
    { name: t('teacher.cards.studentCode'), code: studentCode },
    ...(card ? [{ name: t('teacher.cards.cardCode'), code: card }] : []),
  ]
  return (
    <li className="join-card">
      <Mascot size={36} mood="happy" decorative />
      <dl>
        {values.map(({ name, code }) => (
          <div key={name}>
            <dt>{name}</dt>
            <dd className={joinClasses(code.length > LARGE_CODE_LENGTH && 'is-long')}>{code}</dd>
          </div>
        ))}
      </dl>
      <p>{t('teacher.cards.how')}</p>
    </li>
  )
}

interface CardsSheetProps {
  cards: readonly JoinCard[]
  onDismiss(): void
}

/** One card for each student, to print and to cut out. */
export function CardsSheet({ cards, onDismiss }: CardsSheetProps) {
  const { t } = useTranslation()
  const sheet = useRef<HTMLElement>(null)
  usePrintPath(sheet)
  useEffect(() => {
    if (cards.length > 0) sheet.current?.scrollIntoView({ block: 'start' })
  }, [cards])
  return (
    <section ref={sheet} className="cards-sheet">
      <div className="cards-actions">
        <strong>{t('teacher.cards.title', { count: cards.length })}</strong>
        <Button isPrimary onClick={() => window.print()}>
          {t('teacher.cards.print')}
        </Button>
        <Button isQuiet onClick={onDismiss}>
          {t('teacher.cards.dismiss')}
        </Button>
      </div>
      {cards.some(({ card }) => card) && <p className="rv-notice">{t('teacher.cards.once')}</p>}
      {chunkCards(cards, CARDS_PER_PAGE).map((page, index) => (
        <ul key={index} className="cards-page">
          {page.map((card) => (
            <StudentCard key={card.studentCode} {...card} />
          ))}
        </ul>
      ))}
    </section>
  )
}
