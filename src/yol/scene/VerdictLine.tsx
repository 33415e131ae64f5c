import { joinClasses } from '@tuvo/ui'
import { useTranslation } from 'react-i18next'
import { IkonOnay, IkonTekrar } from '../../components/ikon'
import type { Verdict } from './useVerdict'

/** Right, or once more. Zunu says the rest. The line keeps its place while it is empty. */
export function VerdictLine({ verdict }: { verdict: Verdict | undefined }) {
  const { t } = useTranslation()
  const isOk = verdict?.kind === 'ok'
  return (
    <div className="verdict-line" data-testid="yol-verdict">
      {verdict && (
        <span key={verdict.n} className={joinClasses('verdict', `is-${verdict.kind}`)}>
          {isOk ? <IkonOnay /> : <IkonTekrar />}
          {t(isOk ? 'ek.verdict.ok' : 'ek.verdict.notYet')}
        </span>
      )}
    </div>
  )
}
