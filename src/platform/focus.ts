const FOCUS_SCROLL_DELAY_MS = 300

const inputTypesWithoutText = new Set([
  'button',
  'checkbox',
  'color',
  'file',
  'hidden',
  'image',
  'radio',
  'range',
  'reset',
  'submit',
])

/** Whether an element opens the on-screen keyboard or a picker when it has the focus. */
export function isEditableField(element: Element | null): boolean {
  if (!element) return false
  if (element instanceof HTMLInputElement) return !inputTypesWithoutText.has(element.type)
  if (element instanceof HTMLTextAreaElement || element instanceof HTMLSelectElement) return true
  return element instanceof HTMLElement && element.isContentEditable
}

/** Scrolls the focused field into view once the keyboard has come to rest. */
export function keepFocusedFieldVisible(view: Window = window): () => void {
  const page = view.document
  let timer: number | undefined

  const scrollToField = () => {
    const field = page.activeElement
    if (isEditableField(field)) field?.scrollIntoView({ block: 'center', inline: 'nearest' })
  }
  const restart = () => {
    view.clearTimeout(timer)
    timer = view.setTimeout(scrollToField, FOCUS_SCROLL_DELAY_MS)
  }
  const onFocus = (event: FocusEvent) => {
    if (isEditableField(event.target as Element)) restart()
  }

  page.addEventListener('focusin', onFocus)
  view.addEventListener('resize', restart)
  view.visualViewport?.addEventListener('resize', restart)
  return () => {
    view.clearTimeout(timer)
    page.removeEventListener('focusin', onFocus)
    view.removeEventListener('resize', restart)
    view.visualViewport?.removeEventListener('resize', restart)
  }
}

/** Puts the focus on a new screen, so that keys scroll it, unless the screen has placed it itself. */
export function focusScreen(): void {
  const screen = document.querySelector<HTMLElement>('main')
  if (!screen || document.activeElement !== document.body) return
  screen.tabIndex = -1
  screen.focus({ preventScroll: true })
}
