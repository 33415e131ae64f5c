import {
  activityItemCount,
  buildResultsGrid,
  resultsGridCsv,
  type TrackedActivity,
} from '@tuvo/lessons'
import { Button } from '@tuvo/ui'
import { useMemo, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { IkonOnay } from '../../ikon'

interface ResultTableProps {
  tracked: TrackedActivity
  /** The name of the activity. */
  name: string
  /** The codes of the class. */
  roster: readonly string[]
  /** Only the newest table begins opened. */
  isNewest: boolean
}

const cellText = (percent: number | null) => (percent === null ? '—' : `%${percent}`)

export function ResultTable({ tracked, name, roster, isNewest }: ResultTableProps) {
  const { t } = useTranslation()
  const [isCopied, setIsCopied] = useState(false)
  const { activity, results } = tracked
  const grid = useMemo(
    () => buildResultsGrid(roster, results, activityItemCount(activity)),
    [roster, results, activity],
  )
  if (grid.columns === 0) return null
  /** Copies the table. Where the browser has no clipboard, nothing happens. */
  const copy = () => {
    setIsCopied(false)
    navigator.clipboard?.writeText(resultsGridCsv(grid)).then(
      () => setIsCopied(true),
      () => {},
    )
  }
  return (
    <details className="results" open={isNewest}>
      <summary>
        {t('teacher.live.submittedCount', {
          done: grid.submittedCount,
          total: grid.rows.length,
        })}
      </summary>
      <div className="results-copy">
        <Button isQuiet size="small" onClick={copy}>
          {t('teacher.live.copyCsv')}
        </Button>
        <span role="status">
          {isCopied && (
            <>
              <IkonOnay /> {t('teacher.live.copied')}
            </>
          )}
        </span>
      </div>
      <section
        className="results-scroll"
        aria-label={name}
        // biome-ignore lint/a11y/noNoninteractiveTabindex: what scrolls must be reached by keys
        tabIndex={0}
      >
        <table>
          <thead>
            <tr>
              <th scope="col">{t('teacher.live.colStudent')}</th>
              {Array.from({ length: grid.columns }, (_, column) => (
                <th key={column} scope="col">{`S${column + 1}`}</th>
              ))}
              <th scope="col">{t('teacher.live.colAverage')}</th>
            </tr>
          </thead>
          <tbody>
            {grid.rows.map(({ studentCode, cells, average, submitted }) => (
              <tr key={studentCode} data-submitted={submitted}>
                <th scope="row">{studentCode}</th>
                {cells.map((percent, column) => (
                  <td key={column} data-right={percent === null ? undefined : percent >= 50}>
                    {cellText(percent)}
                  </td>
                ))}
                <td>{cellText(average)}</td>
              </tr>
            ))}
          </tbody>
        </table>
      </section>
    </details>
  )
}
