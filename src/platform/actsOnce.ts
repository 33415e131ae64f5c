import type { MouseEvent, PointerEvent } from 'react'
import { DOUBLE_TAP_MS, DOUBLE_TAP_PX } from './ownTap'

type Touch = Pick<MouseEvent, 'clientX' | 'clientY' | 'timeStamp'>

/** Marks a control that is meant to be tapped quickly: only the second tap of a run is none. */
export const QUICKLY_REPEATED = { 'data-quickly-repeated': '' }

const controls = 'a, button, label, summary'

/** The taps that have just followed each other on one place, and the control that they began on. */
const noRun = { x: 0, y: 0, ms: Number.NEGATIVE_INFINITY, taps: 0, control: null as Element | null }
let run = noRun
/** The field to which a label passes its click on. */
let labelled: Element | null = null

/** By the event's own time: a slow tablet answers the second tap late, after all that the first began. */
function isInRun({ clientX, clientY, timeStamp }: Touch): boolean {
  const isSamePlace = Math.hypot(clientX - run.x, clientY - run.y) < DOUBLE_TAP_PX
  return isSamePlace && timeStamp - run.ms < DOUBLE_TAP_MS
}

/** The first tap has moved or closed what it hit: something else lies there now. */
function hasGivenWay({ control, x, y }: typeof run): boolean {
  return control !== null && !control.contains(document.elementFromPoint(x, y))
}

/** Heard on every screen: whoever comes back from another place means it. */
function endRunElsewhere(touch: Touch): void {
  if (!isInRun(touch)) run = noRun
}

function swallow(event: MouseEvent): void {
  event.stopPropagation()
  event.preventDefault()
}

/**
 * Properties for a screen whose controls act once on a double tap. Small children tap everything twice:
 * the second tap would undo what the first has done, do it again, or hit what has come in its place.
 */
export const actsOnce = {
  onPointerDownCapture(event: PointerEvent) {
    if (isInRun(event) && hasGivenWay(run)) swallow(event)
  },
  onClickCapture(event: MouseEvent) {
    const target = event.target as Element
    const isPassedOn = target === labelled
    labelled = null
    // Keys and screen readers touch nothing.
    if (isPassedOn || event.detail === 0) return
    const taps = isInRun(event) ? run.taps + 1 : 1
    const { clientX: x, clientY: y, timeStamp: ms } = event
    run = { x, y, ms, taps, control: taps === 1 ? target.closest(controls) : run.control }
    window.addEventListener('pointerdown', endRunElsewhere, true)
    if (taps === 2 || (taps > 2 && !target.closest('[data-quickly-repeated]')))
      return swallow(event)
    const field = target.closest('label')?.control ?? null
    if (field !== target) labelled = field
  },
}
