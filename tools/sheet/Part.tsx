import type { ReactNode } from 'react'

interface PartProps {
  title: string
  className?: string
  children: ReactNode
}

export function Part({ title, className = 'sheet-row', children }: PartProps) {
  return (
    <section>
      <h2>{title}</h2>
      <div className={className}>{children}</div>
    </section>
  )
}
