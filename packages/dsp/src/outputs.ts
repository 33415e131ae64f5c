// A computer that only has headphones has no output while they are unplugged. What Chrome begins to
// play then goes to a silent output, also after they are plugged in again.

/** Only the browsers that need it have this. */
interface SinkContext extends AudioContext {
  setSinkId(sink: string | { type: 'none' }): Promise<void>
}

/** Chrome keeps an output for this long: asked for sooner, it would give the silent one again. */
const OUTPUT_KEPT_MS = 5500

const missing = new WeakSet<AudioContext>()

/** Tablets always have speakers, and may not name them. */
function canLoseOutput(ctx: AudioContext): ctx is SinkContext {
  return 'setSinkId' in ctx && !!navigator.mediaDevices && !/Android/.test(navigator.userAgent)
}

async function lookForOutput(ctx: SinkContext): Promise<void> {
  const devices = await navigator.mediaDevices.enumerateDevices()
  if (!devices.some(({ kind }) => kind === 'audiooutput')) {
    missing.add(ctx)
    return
  }
  const isBack = missing.delete(ctx)
  // A context that sleeps finds the new output by itself when it wakes up.
  if (!isBack || ctx.state !== 'running') return
  await ctx.setSinkId({ type: 'none' })
  await new Promise((resolve) => setTimeout(resolve, OUTPUT_KEPT_MS))
  await ctx.setSinkId('')
  await ctx.resume()
}

/** Looks whether there is an output whenever the sound begins to run, and when the system tells. */
export function followOutputs(ctx: AudioContext): void {
  if (!canLoseOutput(ctx)) return
  const look = () => void lookForOutput(ctx).catch(() => {})
  ctx.addEventListener('statechange', () => {
    if (ctx.state === 'running') look()
  })
  navigator.mediaDevices.addEventListener('devicechange', look)
}

/** Not every system tells: where there was none, each touch looks again. */
export function findOutput(ctx: AudioContext): void {
  if (missing.has(ctx) && canLoseOutput(ctx)) void lookForOutput(ctx).catch(() => {})
}
