import type { ReactNode } from 'react'
import type { HelpLevel } from '../../kit/types'

/** Holds what a child who hesitates should touch: it glows. */
export function HelpZone({ help, children }: { help: HelpLevel; children: ReactNode }) {
  return (
    <div className="help-zone" data-help={help || undefined}>
      {children}
    </div>
  )
}
