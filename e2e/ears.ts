import { expect, type Page } from '@playwright/test'

const DOUBLE_TAP_MS = 500

export interface Tone {
  hz: number
  time: number
  until: number
  /** It was stopped before its end. */
  isCut: boolean
}

interface Ears {
  /** Every triangle wave that was started, by its audio time. */
  tones: Tone[]
  /** Whether all has sounded that is planned so far. */
  areQuiet(): boolean
  /** How loud a frequency sounds now, in decibels. */
  loudness(hz: number): number
}

declare global {
  interface Window {
    ears: Ears
  }
}

/** Lets the test hear what the page sends to the speakers. Call it before the page opens. */
export async function listen(page: Page): Promise<void> {
  await page.addInitScript(() => {
    const tones: Tone[] = []
    const sounds = new Map<AudioScheduledSourceNode, Tone>()
    const { start } = OscillatorNode.prototype
    OscillatorNode.prototype.start = function (time = 0) {
      const hz = this.frequency.value
      const tone = { hz, time, until: Number.POSITIVE_INFINITY, isCut: false }
      if (this.type === 'triangle') tones.push(tone)
      sounds.set(this, tone)
      start.call(this, time)
    }
    const { stop } = AudioScheduledSourceNode.prototype
    AudioScheduledSourceNode.prototype.stop = function (time = 0) {
      const sound = sounds.get(this)
      if (sound) {
        sound.isCut = Number.isFinite(sound.until) && time < sound.until
        sound.until = time
      }
      stop.call(this, time)
    }
    const { createDynamicsCompressor } = AudioContext.prototype
    AudioContext.prototype.createDynamicsCompressor = function () {
      const limiter = createDynamicsCompressor.call(this)
      const analyser = this.createAnalyser()
      analyser.fftSize = 8192
      analyser.smoothingTimeConstant = 0
      limiter.connect(analyser)
      window.ears.loudness = (hz) => {
        const bands = new Float32Array(analyser.frequencyBinCount)
        analyser.getFloatFrequencyData(bands)
        return bands[Math.round((hz * analyser.fftSize) / analyser.context.sampleRate)]
      }
      return limiter
    }
    window.ears = {
      tones,
      areQuiet: () => [...sounds].every(([{ context }, { until }]) => until <= context.currentTime),
      loudness: () => Number.NEGATIVE_INFINITY,
    }
  })
}

export const isClick = ({ hz }: Tone) => hz === 880 || hz === 1320
export const pitchOf = ({ hz }: Tone) => Math.round(69 + 12 * Math.log2(hz / 440))

/** What the page plays after this action, as pitches with their times. */
export async function hear(page: Page, count: number, play: () => Promise<void>) {
  const heard = () => page.evaluate(() => window.ears.tones)
  const before = (await heard()).length
  await play()
  const notes = async () => (await heard()).slice(before).filter((tone) => !isClick(tone))
  await expect.poll(async () => (await notes()).length).toBe(count)
  const tones = await notes()
  // What is tapped sooner may count as the second half of a double tap.
  await page.waitForTimeout(DOUBLE_TAP_MS)
  return tones.map((tone) => ({ p: pitchOf(tone), at: tone.time - tones[0].time }))
}
