import { DOUBLE_TAP_MS, DOUBLE_TAP_PX } from './ownTap'
import { ACTS_ON_PRESS } from './taps'

type Touch = Pick<MouseEvent, 'clientX' | 'clientY' | 'timeStamp'>

/** Marks a control that is meant to be tapped quickly: only the second tap of a run is none. */
export const QUICKLY_REPEATED = { 'data-quickly-repeated': '' }

/**
 * Marks what judges double taps by itself: a game, which learns from its toys who touches everything
 * twice, and the teacher's desk, where each click is meant but on a few buttons (`useOwnTap`).
 */
export const KNOWS_DOUBLE_TAPS = { 'data-knows-double-taps': '' }

const controls = 'a, button, label, summary'
const knowing = `[data-knows-double-taps], [${ACTS_ON_PRESS}]`

/** The taps that have just followed each other on one place, and the control that they began on. */
const noRun = { x: 0, y: 0, ms: Number.NEGATIVE_INFINITY, taps: 0, control: null as Element | null }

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
  /** The field to which a label passes its click on. */
  let labelled: Element | null = null

  /** By the event's own time: a slow tablet answers the second tap late, after all that the first began. */
  const isInRun = ({ clientX, clientY, timeStamp }: Touch) =>
    Math.hypot(clientX - run.x, clientY - run.y) < DOUBLE_TAP_PX &&
    timeStamp - run.ms < DOUBLE_TAP_MS

  /** The first tap has moved or closed what it hit: something else lies there now. */
  const hasGivenWay = ({ control, x, y }: typeof run) =>
    control !== null && !control.contains(page.elementFromPoint(x, y))

  const onPointerDown = (event: PointerEvent) => {
    // Whoever comes back from another place means it.
    if (!isInRun(event)) run = noRun
    else if (hasGivenWay(run)) swallow(event)
  }

  const onClick = (event: PointerEvent) => {
    const target = event.target as Element
    const isPassedOn = target === labelled
    labelled = null
    // Keys and screen readers touch nothing.
    if (isPassedOn || event.detail === 0 || target.closest(knowing)) return
    // A mouse counts by itself, as its owner has set it.
    const isMouse = event.pointerType === 'mouse'
    const taps = isMouse ? event.detail : isInRun(event) ? run.taps + 1 : 1
    const { clientX: x, clientY: y, timeStamp: ms } = event
    run = { x, y, ms, taps, control: taps === 1 ? target.closest(controls) : run.control }
    if (taps === 2 || (taps > 2 && !target.closest('[data-quickly-repeated]')))
      return swallow(event)
    const field = target.closest('label')?.control ?? null
    if (field !== target) labelled = field
  }

  page.addEventListener('pointerdown', onPointerDown, true)
  page.addEventListener('click', onClick, true)
  return () => {
    page.removeEventListener('pointerdown', onPointerDown, true)
    page.removeEventListener('click', onClick, true)
  }
}
