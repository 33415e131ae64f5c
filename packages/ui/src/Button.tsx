import type { ComponentPropsWithRef } from 'react'
import { joinClasses } from './joinClasses'

interface ButtonLook {
  /** The one honey button of a screen: what to touch first. */
  isPrimary?: boolean
  /** Only words, for a less important button. */
  isQuiet?: boolean
  /** A square for one icon; give the button a label. */
  isIcon?: boolean
  size?: 'small' | 'large'
}

/** The classes of a button, also for links and labels that look like one. */
export function buttonClass(
  { isPrimary, isQuiet, isIcon, size }: ButtonLook = {},
  ...more: Parameters<typeof joinClasses>
): string {
  return joinClasses(
    'rv-btn',
    isPrimary && 'pri',
    isQuiet && 'rv-btn--quiet',
    isIcon && 'rv-btn--icon',
    size && `rv-btn--${size}`,
    ...more,
  )
}

function withClasses<Props extends ButtonLook & { className?: string }>(props: Props) {
  const { isPrimary, isQuiet, isIcon, size, className, ...rest } = props
  return { className: buttonClass({ isPrimary, isQuiet, isIcon, size }, className), ...rest }
}

interface ButtonProps extends ButtonLook, ComponentPropsWithRef<'button'> {
  /** What stands on it at other times, after its icon: it keeps its size. */
  otherWords?: string
}

export function Button({ otherWords, className, children, ...props }: ButtonProps) {
  const look = joinClasses(otherWords && 'rv-btn--steady', className)
  return (
    <button type="button" {...withClasses({ ...props, className: look })}>
      {children}
      {otherWords && <i className="rv-btn-other" aria-hidden="true" data-words={otherWords} />}
    </button>
  )
}

/** A link that looks like a button. */
export function ButtonLink(props: ButtonLook & ComponentPropsWithRef<'a'>) {
  return <a {...withClasses(props)} />
}
