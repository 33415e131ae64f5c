/**
 * A ref that writes an element's size into its style, as --NAME-w and --NAME-h, before it is painted
 * and whenever it changes.
 */
export function keepSize(name: string) {
  return (element: HTMLElement | null) => {
    if (!element) return
    const write = () => {
      element.style.setProperty(`--${name}-w`, `${element.clientWidth}px`)
      element.style.setProperty(`--${name}-h`, `${element.clientHeight}px`)
    }
    write()
    const sizes = new ResizeObserver(write)
    sizes.observe(element)
    return () => sizes.disconnect()
  }
}
