import { PAD_KEYS } from '@tuvo/theory'
import {
  type MouseEvent,
  type PointerEvent as ReactPointerEvent,
  useEffect,
  useEffectEvent,
  useState,
} from 'react'
import { capturePointer, isEditableField, isOfPointer } from '../../../platform'

const CLICK_MS = 250
const WATCHED = ['keydown', 'keyup', 'pointerup', 'pointercancel', 'blur']

interface PadReports {
  onPadDown: (p: number) => void
  onPadUp: (p: number) => void
}

function isTyping(target: EventTarget | null): boolean {
  // A list also keeps the focus, but after a choice in it the keys play again.
  return isEditableField(target as Element) && !(target instanceof HTMLSelectElement)
}

/** Ends the typing of a name: its keyboard would cover the pads, and take their keys. */
function leaveTextField(): void {
  const field = document.activeElement
  if (field instanceof HTMLElement && isTyping(field)) field.blur()
}

/** Which pad a key plays: letters of the middle row, or digits. */
function padOfKey(key: string): number {
  const letter = (PAD_KEYS as readonly string[]).indexOf(key.toLowerCase())
  return letter >= 0 ? letter : ['1', '2', '3', '4', '5', '6', '7', '8'].indexOf(key)
}

function pointerHolder({ pointerId }: { pointerId: number }): string {
  return `pointer ${pointerId}`
}

/**
 * The pitches that fingers and keys hold down. The end of every press is reported, too, even if its
 * pad has gone, the window has lost the focus, or the key comes up in a text field.
 */
export function useHeldPads(keyed: readonly number[], { onPadDown, onPadUp }: PadReports) {
  /** Who holds which pitch. */
  const [holders] = useState(() => new Map<string, number>())
  const [held, setHeld] = useState<readonly number[]>([])

  const release = (holder: string) => {
    const p = holders.get(holder)
    if (p === undefined) return false
    onPadUp(p)
    holders.delete(holder)
    setHeld([...holders.values()])
    return true
  }
  const press = (holder: string, p: number) => {
    release(holder)
    onPadDown(p)
    holders.set(holder, p)
    setHeld([...holders.values()])
  }
  const releaseAll = () => {
    for (const holder of [...holders.keys()]) release(holder)
  }
  const pressKey = (event: KeyboardEvent) => {
    const p = keyed[padOfKey(event.key)]
    // Some systems don't report the release of a key that is pressed together with one of these.
    const isCommand = event.ctrlKey || event.metaKey || event.altKey
    if (p === undefined || isCommand || isTyping(event.target)) return false
    if (!event.repeat) press(event.code, p)
    return true
  }

  const react = useEffectEvent((event: Event) => {
    let isTaken = false
    if (event instanceof PointerEvent) isTaken = release(pointerHolder(event))
    else if (event instanceof KeyboardEvent)
      isTaken = event.type === 'keydown' ? pressKey(event) : release(event.code)
    else releaseAll()
    if (isTaken) event.preventDefault()
  })
  const leave = useEffectEvent(releaseAll)

  useEffect(() => {
    const listener = (event: Event) => react(event)
    for (const type of WATCHED) window.addEventListener(type, listener)
    return () => {
      for (const type of WATCHED) window.removeEventListener(type, listener)
      leave()
    }
  }, [])

  const padProps = (p: number) => ({
    onPointerDown(event: ReactPointerEvent<HTMLElement>) {
      if (event.button !== 0) return
      event.preventDefault()
      press(pointerHolder(event), p)
      leaveTextField()
      capturePointer(event)
    },
    onClick({ nativeEvent }: MouseEvent) {
      // Only Enter, Space and screen readers click without a pointer.
      if (isOfPointer(nativeEvent)) return
      press('click', p)
      setTimeout(() => release('click'), CLICK_MS)
    },
  })
  return { held, padProps }
}
