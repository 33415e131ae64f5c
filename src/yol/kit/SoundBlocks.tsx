import { joinClasses } from '@tuvo/ui'
import type { CSSProperties, ReactNode, Ref } from 'react'
import { IkonOnay, IkonTekrar } from '../../components/ikon'
import './sound-blocks.css'

interface BlockRailProps {
  children: ReactNode
  /** What screen readers call a row that they read block by block. */
  name?: string
  /** Over a row in time runs a line; the game moves it by writing "--at" (0 to 1) here. */
  ref?: Ref<HTMLDivElement>
  isRunning?: boolean
  testId?: string
}

/** A rhythm as blocks side by side, each as wide as it lasts. */
export function BlockRail({ children, name, ref, isRunning, testId }: BlockRailProps) {
  return (
    <div
      ref={ref}
      className={joinClasses('g-rail block-rail', isRunning && 'is-running')}
      {...(name && { role: 'group', 'aria-label': name })}
      data-testid={testId}
    >
      {children}
      <i className="block-line" />
    </div>
  )
}

interface SoundBlockProps {
  len: number
  isRest?: boolean
  isLit?: boolean
  look?: 'hit' | 'miss'
  name?: string
  facts?: Record<`data-${string}`, string | number | undefined>
  testId?: string
}

export function SoundBlock(props: SoundBlockProps) {
  const { len, isRest = false, isLit, look, name, facts, testId } = props
  return (
    <i
      className={joinClasses(
        'sound-block',
        isRest && 'is-rest',
        len >= 2 && 'is-long',
        isLit && 'is-lit',
        look && `is-${look}`,
      )}
      style={{ '--len': len } as CSSProperties}
      {...(name && { role: 'img', 'aria-label': name })}
      data-len={len}
      data-rest={isRest}
      data-testid={testId}
      {...facts}
    >
      {look === 'hit' && <IkonOnay />}
      {look === 'miss' && <IkonTekrar />}
    </i>
  )
}
