import { joinClasses } from '@tuvo/ui'
import { type ReactNode, useId } from 'react'

export interface IkonProps {
  /** The accessible name; without one the icon is decoration. */
  title?: string
  size?: number | string
  className?: string
}

/** The frame of every icon: a 24-unit grid, drawn in the colour of the text around it. */
export function Ikon({
  title,
  size = '1em',
  className,
  children,
}: IkonProps & { children: ReactNode }) {
  const titleId = useId()
  const meaning = title
    ? ({ role: 'img', 'aria-labelledby': titleId } as const)
    : ({ 'aria-hidden': true } as const)
  return (
    // biome-ignore lint/a11y/noSvgWithoutTitle: decoration has no title and is hidden
    <svg
      className={joinClasses('g-icon', className)}
      viewBox="0 0 24 24"
      width={size}
      height={size}
      fill="none"
      stroke="currentColor"
      strokeWidth={2}
      strokeLinecap="round"
      strokeLinejoin="round"
      focusable="false"
      {...meaning}
    >
      {title && <title id={titleId}>{title}</title>}
      {children}
    </svg>
  )
}

/** Makes an icon from its drawing. */
export function makeIkon(name: string, drawing: ReactNode, isFilled = false) {
  const content = isFilled ? <g fill="currentColor">{drawing}</g> : drawing
  // biome-ignore lint/correctness/noComponentHookFactories: called once an icon, when the module loads
  const Icon = (props: IkonProps) => <Ikon {...props}>{content}</Ikon>
  Icon.displayName = `Ikon${name}`
  return Icon
}
