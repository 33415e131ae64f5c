import { Button } from '@tuvo/ui'
import { useRef } from 'react'
import { useTranslation } from 'react-i18next'
import type { StudentCard } from '../../cloud'
import { usePrintPath } from '../shell/usePrintPath'

/**
 * The codes with which students sign in. They can't be shown again later. Only they are printed.
 */
export function IssuedCards({ cards, onHide }: { cards: StudentCard[]; onHide(): void }) {
  const { t } = useTranslation()
  const card = useRef<HTMLElement>(null)
  usePrintPath(card)
  return (
    <section ref={card} className="rv-notice rv-print-card" aria-labelledby="cards-title">
      <h4 id="cards-title">{t('cloud.teacher.cardsTitle')}</h4>
      <p>{t('cloud.teacher.cardsOnce')}</p>
      <table>
        <thead>
          <tr>
            <th>{t('cloud.teacher.colClass')}</th>
            <th>{t('cloud.teacher.colStudent')}</th>
            <th>{t('cloud.teacher.colCard')}</th>
          </tr>
        </thead>
        <tbody>
          {cards.map(({ studentId, joinCode, studentCode, card }) => (
            <tr key={studentId}>
              {[joinCode, studentCode, card].map((code, column) => (
                <td key={column}>
                  <code>{code}</code>
                </td>
              ))}
            </tr>
          ))}
        </tbody>
      </table>
      <div className="g-form-actions">
        <Button onClick={() => window.print()}>{t('cloud.teacher.print')}</Button>
        <Button isQuiet onClick={onHide}>
          {t('cloud.teacher.cardsDismiss')}
        </Button>
      </div>
    </section>
  )
}
