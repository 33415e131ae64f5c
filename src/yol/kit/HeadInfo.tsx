import {
  createContext,
  type ReactNode,
  useCallback,
  useContext,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from 'react'
import { createPortal } from 'react-dom'
import { useScreenSize } from '../../platform'
import './head-info.css'

// On a wide screen a game's round counter, its prompt and the step's tools are drawn in the
// player's frame, so that the game has all the room. On a narrow screen they are drawn where the
// game has them. Only the verdict moves there, too, as it would lie over the toys.

type HeadSlotName = 'levels' | 'hint' | 'tools' | 'verdict'
type HeadPart = 'info' | 'tools' | 'verdict'
type Outlets = Partial<Record<HeadSlotName, HTMLElement>>

interface RoundTask {
  text: string
  /** Whether it says more than the lesson's own sentence. */
  isNew: boolean
}

interface HeadFrame {
  outlets: Outlets
  /** False in the first render, which knows no outlets yet. */
  isReady: boolean
  /** Offers a place for the content of a slot, until the answered function is called. */
  offerOutlet(slot: HeadSlotName, element: HTMLElement): () => void
  /** What the round of a game asks. */
  task: RoundTask | undefined
  setTask(task: RoundTask | undefined): void
}

const HeadContext = createContext<HeadFrame | null>(null)

export const useWideHeader = () => useScreenSize('beside')

export function HeadInfoProvider({ children }: { children: ReactNode }) {
  const [outlets, setOutlets] = useState<Outlets>({})
  const offerOutlet = useCallback((slot: HeadSlotName, element: HTMLElement) => {
    setOutlets((now) => ({ ...now, [slot]: element }))
    // Another place may have taken over before this one goes.
    return () => setOutlets((now) => (now[slot] === element ? { ...now, [slot]: undefined } : now))
  }, [])
  const [isReady, setIsReady] = useState(false)
  useLayoutEffect(() => setIsReady(true), [])
  const [task, setTask] = useState<RoundTask>()
  const frame = useMemo(
    () => ({ outlets, isReady, offerOutlet, task, setTask }),
    [outlets, isReady, offerOutlet, task],
  )
  return <HeadContext value={frame}>{children}</HeadContext>
}

/** Lets Zunu say what a round asks, in place of the step's hint. Answers whether Zunu is there. */
export function useRoundTask(text: string | undefined, isNew: boolean): boolean {
  const setTask = useContext(HeadContext)?.setTask
  useLayoutEffect(() => {
    setTask?.(text === undefined ? undefined : { text, isNew })
    return () => setTask?.(undefined)
  }, [setTask, text, isNew])
  return setTask !== undefined
}

export const useSaidTask = () => useContext(HeadContext)?.task

function Outlet({ slot, frame }: { slot: HeadSlotName; frame: HeadFrame }) {
  const { offerOutlet } = frame
  const attach = useCallback(
    (element: HTMLElement | null) => (element ? offerOutlet(slot, element) : undefined),
    [slot, offerOutlet],
  )
  return <div ref={attach} className="rv-head-outlet" data-slot={slot} />
}

const slotsOf: Record<HeadPart, HeadSlotName[]> = {
  info: ['levels', 'hint'],
  tools: ['tools'],
  verdict: ['verdict'],
}

interface HeadInfoProps {
  part: HeadPart
  /** Whether this is the part's place on a narrow screen, not on a wide one. */
  isNarrow?: boolean
}

/** A place in the player's frame that steps and games can fill. */
export function HeadInfo({ part, isNarrow = false }: HeadInfoProps) {
  const frame = useContext(HeadContext)
  const isWide = useWideHeader()
  if (!frame || isWide === isNarrow) return null
  return (
    <div className="rv-head-info" data-part={part}>
      {slotsOf[part].map((slot) => (
        <Outlet key={slot} slot={slot} frame={frame} />
      ))}
    </div>
  )
}

/**
 * Draws its children in the player's frame if that has a place for them, else right here. They live
 * in one element that moves between the two places, so they keep their state when the screen is
 * turned.
 */
export function HeadSlot({ slot, children }: { slot: HeadSlotName; children: ReactNode }) {
  const frame = useContext(HeadContext)
  const outlet = frame?.outlets[slot]
  const isReady = frame?.isReady ?? true
  const place = useRef<HTMLDivElement>(null)
  const [carrier] = useState(() => {
    const element = document.createElement('div')
    element.className = 'rv-head-slot'
    return element
  })
  useLayoutEffect(() => {
    const home = outlet ?? place.current
    // Safari would keep the room free that the children had taken here before they moved.
    if (isReady) home?.append(carrier)
  }, [outlet, carrier, isReady])
  useLayoutEffect(() => () => carrier.remove(), [carrier])
  return (
    <>
      <div ref={place} className="rv-head-slot" />
      {createPortal(children, carrier)}
    </>
  )
}
