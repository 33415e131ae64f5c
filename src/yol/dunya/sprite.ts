import { type SpriteFrame, type ZunuMove, zunuSprites } from '@tuvo/ui/drawing/sprites'
import { useSyncExternalStore } from 'react'
import { mediaMatches, REDUCED_MOTION } from '../../platform'

type Side = keyof typeof zunuSprites

const sheetOf = (side: Side) => `${import.meta.env.BASE_URL}zunu3d/zunu-poses-${side}.webp`

/* The sheets are loaded once for the life of the page. */
let sheets: 'loading' | 'ready' | 'failed' | undefined
const subscribers = new Set<() => void>()

function settle(state: 'ready' | 'failed'): void {
  sheets = state
  for (const notify of subscribers) notify()
}

async function loadPicture(address: string): Promise<void> {
  const picture = new Image()
  await new Promise((resolve, reject) => {
    picture.onload = resolve
    picture.onerror = reject
    picture.src = address
  })
  await picture.decode().catch(() => {})
}

function subscribe(listener: () => void): () => void {
  subscribers.add(listener)
  if (!sheets) {
    sheets = 'loading'
    Promise.all([loadPicture(sheetOf('r')), loadPicture(sheetOf('l'))]).then(
      () => settle('ready'),
      () => settle('failed'),
    )
  }
  return () => subscribers.delete(listener)
}

/** Whether Zunu's moves can be drawn; until then his still picture stands in. */
export function useSpriteSheets(): boolean {
  return useSyncExternalStore(subscribe, () => sheets) === 'ready'
}

interface MoveTimes {
  /** When each frame begins, as a share of the move. */
  starts: number[]
  /** How long the move takes as a pose. */
  ms: number
  /** As a pose it begins anew instead of holding its last frame. */
  isLoop: boolean
}

const quarters = [0, 0.25, 0.5, 0.75]

const times: Record<ZunuMove, MoveTimes> = {
  idle: { starts: [0, 0.5], ms: 2000, isLoop: true },
  walk: { starts: quarters.flatMap((start) => [start, start + 0.125]), ms: 1000, isLoop: true },
  hop: { starts: [0, 0.33333, 0.53333, 0.73333, 0.86667], ms: 1250, isLoop: false },
  happy: { starts: quarters, ms: 1000, isLoop: true },
  notyet: { starts: [0, 0.125, 0.25, 0.375], ms: 1000, isLoop: true },
  wave: { starts: [0, 0.375, 0.625, 0.875], ms: 1000, isLoop: true },
  press: { starts: [0, 0.45833, 0.58333], ms: 1000, isLoop: false },
}

/** Steps Zunu's frames on one element, whose parent has his feet at its bottom centre. */
export function spriteOn(element: HTMLElement, width: number, side: Side = 'r') {
  const scale = (width * 1.8) / 512
  const px = (value: number) => `${value * scale}px`
  let pose: ZunuMove = 'idle'
  let isPlaying = false
  let timer: ReturnType<typeof setTimeout> | undefined

  const show = (frame: SpriteFrame) => {
    const sheet = zunuSprites[side]
    Object.assign(element.style, {
      left: `calc(50% + ${px(frame.x)})`,
      top: `calc(100% + ${px(frame.y)})`,
      width: px(frame.width),
      height: px(frame.height),
      backgroundImage: `url("${sheetOf(side)}")`,
      backgroundPosition: `${px(-frame.left)} ${px(-frame.top)}`,
      backgroundSize: `${px(sheet.width)} ${px(sheet.height)}`,
    })
  }
  const run = (move: ZunuMove, ms: number, onEnd?: () => void, index = 0) => {
    clearTimeout(timer)
    const { starts } = times[move]
    show(zunuSprites[side].moves[move][index]!)
    const next = starts[index + 1]
    const share = (next ?? 1) - starts[index]!
    if (next !== undefined) timer = setTimeout(() => run(move, ms, onEnd, index + 1), share * ms)
    else if (onEnd) timer = setTimeout(onEnd, share * ms)
  }
  const hold = () => {
    isPlaying = false
    if (mediaMatches(REDUCED_MOTION)) return show(zunuSprites[side].moves.idle[0]!)
    const { ms, isLoop } = times[pose]
    run(pose, ms, isLoop ? hold : undefined)
  }
  return {
    /** What he does while nothing happens. */
    pose(move: ZunuMove) {
      pose = move
      if (!isPlaying) hold()
    },
    /** Does something once. */
    play(move: ZunuMove, ms: number) {
      if (mediaMatches(REDUCED_MOTION)) return
      isPlaying = true
      run(move, ms, hold)
    },
    side: () => side,
    face(to: Side) {
      side = to
    },
    stop: () => clearTimeout(timer),
  }
}

export type Sprite = ReturnType<typeof spriteOn>
