/** The second half of a double tap comes this soon. */
export const DOUBLE_TAP_MS = 500
/** And this near. */
export const DOUBLE_TAP_PX = 24

/** Marks a control that is meant to be tapped quickly: only the second tap of a run is none. */
export const QUICKLY_REPEATED = { 'data-quickly-repeated': '' }

/** Marks what judges double taps on it by itself. */
export const KNOWS_DOUBLE_TAPS = { 'data-knows-double-taps': '' }

const knowing = '[data-knows-double-taps]'
const controlAt = (target: Element) =>
  target.closest(knowing) ?? target.closest('a, button, label, summary')

let countedClicks: number | undefined

/**
 * How many clicks in a row the system has counted, as its owner has set it, with the mouse that was
 * pressed last; nothing after a finger or a key.
 */
export const mouseClicks = () => countedClicks

/**
 * Whether a touch so long after the first on the same place is the second half of a double tap. A
 * mouse's second click is what the system counts; one that clicks on is judged as a finger is.
 */
export const isDoubleTap = (sinceMs: number, clicks: number | undefined) =>
  clicks === 2 || (clicks !== 1 && sinceMs >= 0 && sinceMs < DOUBLE_TAP_MS)

/**
 * The taps that have just followed each other on one place: the latest touch, what had the focus at it,
 * and what the first hit.
 */
const noRun = {
  x: 0,
  y: 0,
  ms: Number.NEGATIVE_INFINITY,
  touched: null as Element | null,
  focused: null as Element | null,
  taps: 0,
  control: null as Element | null,
}

function swallow(event: Event): void {
  event.stopPropagation()
  event.preventDefault()
}

/**
 * Lets every control of the page act once on a double tap. Small children tap everything twice: the
 * second tap would undo what the first has done, do it again, or hit what has come in its place.
 */
export function actOnceOnDoubleTaps(page: Document = document): () => void {
  let run = noRun

  const onPointerDown = (event: PointerEvent) => {
    // By the event's own time: a slow tablet answers the second tap late, after all that the first began.
    const { clientX: x, clientY: y, timeStamp: ms, pointerType } = event
    const isNear = Math.hypot(x - run.x, y - run.y) < DOUBLE_TAP_PX
    // Whoever comes back from another place means it.
    if (!isNear || ms - run.ms >= DOUBLE_TAP_MS) run = noRun
    const hasGivenWay = run.control?.contains(page.elementFromPoint(run.x, run.y)) === false
    if (hasGivenWay) swallow(event)
    countedClicks = pointerType === 'mouse' ? 1 : undefined
    run = { ...run, x, y, ms, touched: event.target as Element, focused: page.activeElement }
  }

  const onMouseDown = ({ detail }: MouseEvent) => {
    // A finger's comes after it has left.
    if (countedClicks) countedClicks = detail
  }

  const onKeyDown = () => {
    countedClicks = undefined
  }

  const onClick = (event: MouseEvent) => {
    const target = event.target as Element
    const { touched } = run
    // Keys and screen readers touch nothing, and a label passes its click on to its field.
    const isPassedOn = touched !== target && touched?.closest('label')?.control === target
    if (event.detail === 0 || isPassedOn) return
    const taps = countedClicks ? event.detail : run.taps + 1
    const control = (taps > 1 && run.control) || controlAt(target)
    run = { ...run, taps, control }
    const isMeant =
      taps === 1 ||
      (taps > 2 && target.closest('[data-quickly-repeated]')) ||
      (control?.matches(knowing) && control.contains(target))
    if (isMeant) return
    swallow(event)
    // A field that the first tap has opened is still to be written in.
    if (run.focused instanceof HTMLElement) run.focused.focus({ preventScroll: true })
  }

  page.addEventListener('pointerdown', onPointerDown, true)
  page.addEventListener('mousedown', onMouseDown, true)
  page.addEventListener('keydown', onKeyDown, true)
  page.addEventListener('click', onClick, true)
  return () => {
    countedClicks = undefined
    page.removeEventListener('pointerdown', onPointerDown, true)
    page.removeEventListener('mousedown', onMouseDown, true)
    page.removeEventListener('keydown', onKeyDown, true)
    page.removeEventListener('click', onClick, true)
  }
}
