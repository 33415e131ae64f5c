import { groupStarts } from '@tuvo/theory'
import { joinClasses } from '@tuvo/ui'
import type { CSSProperties } from 'react'
import { useTranslation } from 'react-i18next'
import { ToyButton } from '../../kit'

interface BeadStringProps {
  total: number
  /** The baskets in which the beads lie. Without them all lie in one. */
  baskets?: readonly number[]
  /** The groups whose first beads stand out. */
  accents?: readonly number[]
  isLit: (bead: number) => boolean
  /** The groups that the string should get. A string in two rows breaks between two of them. */
  goal?: readonly number[]
  /** Ends a group at the touched bead. With it, all beads but the last are buttons. */
  onBead?: (bead: number) => void
  disabled?: boolean
  testId?: string
}

/** One bar as beads on a string, in their baskets. */
export function BeadString(props: BeadStringProps) {
  const { total, baskets = [total], accents = [], goal = [] } = props
  const { isLit, onBead, disabled, testId = 'bead' } = props
  const { t } = useTranslation()
  const starts = groupStarts({ grouping: [...baskets] })
  const accented = groupStarts({ grouping: [...accents] })
  const fromMiddle = (bead: number) => Math.abs(bead - total / 2)
  const [secondRow = 0] = groupStarts({ grouping: [...goal] }).sort(
    (a, b) => fromMiddle(a) - fromMiddle(b),
  )
  return (
    <ol
      className={joinClasses('bead-string', onBead && 'is-touched')}
      style={
        {
          '--beads': total,
          '--half': Math.max(secondRow, total - secondRow),
          '--first-row': secondRow,
        } as CSSProperties
      }
      data-testid={testId}
    >
      {Array.from({ length: total }, (_, bead) => {
        const face = {
          className: joinClasses(
            'bead',
            accented.includes(bead) && 'is-accent',
            isLit(bead) && 'is-lit',
          ),
          'data-testid': `${testId}-${bead}`,
        }
        return (
          <li
            key={bead}
            className={joinClasses(
              starts.includes(bead) && 'is-first',
              bead + 1 === secondRow && 'is-row-end',
              bead === secondRow && 'is-next-row',
              (starts.includes(bead + 1) || bead === total - 1) && 'is-last',
            )}
          >
            {onBead && bead < total - 1 ? (
              <ToyButton
                {...face}
                aria-label={t('e4c.group.bead', { n: bead + 1 })}
                aria-pressed={starts.includes(bead + 1)}
                disabled={disabled}
                onPress={() => onBead(bead)}
              >
                {bead + 1}
              </ToyButton>
            ) : (
              <span {...face} aria-hidden="true">
                {bead + 1}
              </span>
            )}
          </li>
        )
      })}
    </ol>
  )
}
