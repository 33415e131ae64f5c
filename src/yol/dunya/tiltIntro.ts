import { PROBE_WINDOW_MS } from '../../store/frameProbe'
import type { Camera } from './geometry'
import { groundTransform } from './place'

const EXTRA_TILT = 8

export interface IntroFrames {
  stamps: number[]
  /** The page was hidden for a while, so its frames don't tell how fast the device is. */
  hidden: boolean
}

/** Lets the ground sink into its place, and answers when each frame was drawn. */
export function runTiltIntro(
  ground: HTMLElement,
  cameraNow: () => Camera,
  onEnd: (frames: IntroFrames) => void,
): () => void {
  const stamps: number[] = []
  let hidden = document.hidden
  let isOver = false
  const watch = () => {
    hidden ||= document.hidden
  }
  const tilt = (extra: number) => {
    ground.style.transform = groundTransform(cameraNow(), extra)
  }
  const end = () => {
    isOver = true
    document.removeEventListener('visibilitychange', watch)
    tilt(0)
  }
  const draw = (now: number) => {
    stamps.push(now)
    const progress = Math.min(1, (now - stamps[0]!) / PROBE_WINDOW_MS)
    if (progress < 1) {
      tilt(EXTRA_TILT * (1 - progress) ** 3)
      frame = requestAnimationFrame(draw)
      return
    }
    end()
    onEnd({ stamps, hidden })
  }
  document.addEventListener('visibilitychange', watch)
  tilt(EXTRA_TILT)
  let frame = requestAnimationFrame(draw)
  return () => {
    cancelAnimationFrame(frame)
    if (!isOver) end()
  }
}
