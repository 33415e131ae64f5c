/** The second half of a double tap comes sooner than this. */
export const DOUBLE_TAP_MS = 500
/** And nearer than this. */
export const DOUBLE_TAP_PX = 24

/**
 * Marks a control that is meant to be tapped quickly: of a run of taps only the second doesn't
 * count.
 */
export const QUICKLY_REPEATED = { 'data-quickly-repeated': '' }

/** Marks an element that deals with double taps itself. */
export const KNOWS_DOUBLE_TAPS = { 'data-knows-double-taps': '' }

const knowing = '[data-knows-double-taps]'
/** The control that a tap hits; beside all controls, the ground that they lie on. */
const hitAt = (target: Element) =>
  target.closest(knowing) ?? target.closest('a, button, label, summary') ?? target

/**
 * Whether a finger, a pen or a mouse made this click. Keys and screen readers touch nothing, though
 * Firefox counts some of their clicks. Touches that another app makes have no type, but a number.
 */
export function isOfPointer(click: MouseEvent): boolean {
  const { detail, pointerType, pointerId } = click as PointerEvent
  return detail > 0 && (pointerType !== '' || pointerId > 0)
}

let countedClicks: number | undefined

/**
 * How many quick clicks in a row the system has counted, by the user's own settings; nothing after
 * a finger or a key.
 */
export const mouseClicks = () => countedClicks

let touchesBefore = 0

/** How often in a row the last thing before the present one was touched; 0 if nothing was. */
export const lastTouches = () => touchesBefore

/**
 * Whether a touch so long after the first on the same place is the second half of a double tap.
 * With a mouse the system has counted: its first click isn't, its second is. From the third on the
 * time decides, as it does with a finger.
 */
export const isDoubleTap = (sinceMs: number, clicks: number | undefined) =>
  clicks === 2 || (clicks !== 1 && sinceMs >= 0 && sinceMs < DOUBLE_TAP_MS)

/**
 * The taps that have quickly followed each other on one place. `clicksDue` counts the clicks that
 * are still to come, `taps` those that have, and `hit` is what the first of them hit, and where.
 */
const newRun = () => ({
  x: 0,
  y: 0,
  ms: Number.NEGATIVE_INFINITY,
  clicksDue: 0,
  taps: 0,
  hit: null as Element | null,
  hitX: 0,
  hitY: 0,
})

function swallow(event: Event): void {
  event.stopPropagation()
  event.preventDefault()
}

/**
 * Lets every control of the page act once on a double tap. Small children tap everything twice: the
 * second tap would undo what the first has done, do it again, or hit what has come in its place.
 */
export function actOnceOnDoubleTaps(page: Document = document): () => void {
  let run = newRun()
  /** What had the focus before the latest touch moved it. */
  let focused: Element | null = null

  const hasGivenWay = () => run.hit?.contains(page.elementFromPoint(run.hitX, run.hitY)) === false

  const onPointerDown = (event: PointerEvent) => {
    // The event's own time counts: a slow tablet handles the second tap only after all that the
    // first one has begun.
    const { clientX: x, clientY: y, timeStamp: ms, pointerType } = event
    const isNear = Math.hypot(x - run.x, y - run.y) < DOUBLE_TAP_PX
    // A touch on another place, or after a pause, begins anew.
    if (!isNear || ms - run.ms >= DOUBLE_TAP_MS) {
      // What a first tap has locked clicks only once. Where nothing clicked, the finger has moved on.
      if (run.taps > 0) touchesBefore = run.taps + run.clicksDue
      run = newRun()
    }
    run.clicksDue += 1
    countedClicks = pointerType === 'mouse' ? 1 : undefined
    focused = page.activeElement
    // The time stays: a child who drums on can soon touch what has appeared.
    if (hasGivenWay()) swallow(event)
    else Object.assign(run, { x, y, ms })
  }

  const onMouseDown = ({ detail }: MouseEvent) => {
    // A finger has no count, and its mouse event comes only after it has left. Screen readers that press
    // the mouse count nothing.
    if (countedClicks) countedClicks = detail || 1
    focused = page.activeElement
  }

  const onKeyDown = () => {
    countedClicks = undefined
  }

  /** A label passes its click on to its field, which lies elsewhere. */
  const isPassedOn = ({ target, clientX, clientY }: MouseEvent) =>
    Boolean((target as HTMLInputElement).labels?.length) &&
    page.elementFromPoint(clientX, clientY) !== target

  const onClick = (event: MouseEvent) => {
    // Each touch has one click. All others come from keys and screen readers, also where an older
    // browser doesn't tell.
    if (!isOfPointer(event) || isPassedOn(event) || run.clicksDue === 0) return
    const target = event.target as Element
    const hit = hitAt(target)
    const isGone = hasGivenWay()
    run.clicksDue -= 1
    // From the third click of a mouse on the time decides, as it does with a finger.
    run.taps = countedClicks && event.detail < 3 ? event.detail : run.taps + 1
    // If the last tap has missed or hit a neighbour, this one is meant.
    if (run.taps === 1 || (run.hit && run.hit !== hit && !isGone)) {
      Object.assign(run, { taps: 1, hit, hitX: event.clientX, hitY: event.clientY })
      return
    }
    const isMeant =
      (run.taps > 2 && target.closest('[data-quickly-repeated]')) ||
      (!isGone && hit.matches(knowing))
    if (isMeant) return
    swallow(event)
    // Gives the focus back: the first tap may have opened a field to write in.
    if (focused instanceof HTMLElement) focused.focus({ preventScroll: true })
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
