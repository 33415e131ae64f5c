import { onPageHidden, setAudioSession } from '@tuvo/dsp'
import { useEffect, useRef, useState } from 'react'
import { useStable } from '../../kit'
import { createClapDetector, FRAME_SAMPLES, frameRms } from './clapDetector'

/** "noisy" and "silent": the room was too loud, or nothing came through at all. */
export type ClapMicState =
  'idle' | 'asking' | 'calibrating' | 'on' | 'denied' | 'unavailable' | 'noisy' | 'silent'

const POLL_MS = 15
const CALIBRATE_MS = 900
const WAKE_MS = 1000
const NOISY_RMS = 0.05
const SILENT_RMS = 0.000001
const REFUSALS = ['NotAllowedError', 'SecurityError', 'PermissionDeniedError']

/** What the room sounded like: the microphone can be used, or why it can't. */
function judgeRoom(levels: readonly number[]): 'on' | 'noisy' | 'silent' {
  const sorted = [...levels].sort((a, b) => a - b)
  if (sorted[Math.floor(sorted.length / 2)] > NOISY_RMS) return 'noisy'
  return sorted[sorted.length - 1] < SILENT_RMS ? 'silent' : 'on'
}

interface Listener {
  onState: (state: ClapMicState) => void
  onClap: (ms: number) => void
}

/**
 * Listens for claps until the answered function is called. The sound is only measured: it is never
 * stored, sent or played.
 */
function listenForClaps({ onState, onClap }: Listener): () => void {
  let isClosed = false
  let stream: MediaStream | undefined
  let context: AudioContext | undefined
  let polls: ReturnType<typeof setInterval> | undefined

  const close = () => {
    isClosed = true
    clearInterval(polls)
    for (const track of stream?.getTracks() ?? []) track.stop()
    if (context?.state !== 'closed') context?.close().catch(() => {})
    setAudioSession('playback')
  }
  const giveUp = (state: ClapMicState) => {
    close()
    onState(state)
  }
  const listen = (source: MediaStream, into: AudioContext) => {
    const analyser = new AnalyserNode(into, { fftSize: FRAME_SAMPLES, smoothingTimeConstant: 0 })
    new MediaStreamAudioSourceNode(into, { mediaStream: source }).connect(analyser)
    const detector = createClapDetector()
    const frame = new Float32Array(FRAME_SAMPLES)
    const levels: number[] = []
    const sinceMs = performance.now()
    let isReady = false
    onState('calibrating')
    polls = setInterval(() => {
      analyser.getFloatTimeDomainData(frame)
      const now = performance.now()
      const clap = detector.feed(frame, now)
      if (isReady) {
        if (clap !== undefined) onClap(clap)
        return
      }
      levels.push(frameRms(frame))
      if (now - sinceMs < CALIBRATE_MS) return
      const room = judgeRoom(levels)
      if (room !== 'on') return giveUp(room)
      isReady = true
      onState('on')
    }, POLL_MS)
  }
  const open = async () => {
    onState('asking')
    setAudioSession('play-and-record')
    stream = await navigator.mediaDevices.getUserMedia({
      audio: { echoCancellation: false, noiseSuppression: false, autoGainControl: false },
    })
    if (isClosed) return close()
    context = new AudioContext()
    const late = new Promise((resolve) => setTimeout(resolve, WAKE_MS))
    await Promise.race([context.resume().catch(() => {}), late])
    if (isClosed) return close()
    listen(stream, context)
  }

  if (!navigator.mediaDevices?.getUserMedia || !window.AudioContext) onState('unavailable')
  else
    open().catch((error: unknown) => {
      if (isClosed) return
      const isRefused = error instanceof Error && REFUSALS.includes(error.name)
      giveUp(isRefused ? 'denied' : 'unavailable')
    })
  return close
}

/** The device's microphone as something to clap at. It closes with the game, and with the page. */
export function useClapMic(onClap: (ms: number) => void) {
  const [state, setState] = useState<ClapMicState>('idle')
  const tell = useStable(onClap)
  const stopListening = useRef<() => void>(undefined)
  const close = useStable(() => {
    if (!stopListening.current) return
    stopListening.current()
    stopListening.current = undefined
    setState('idle')
  })
  useEffect(() => {
    const unsubscribe = onPageHidden(close)
    return () => {
      unsubscribe()
      stopListening.current?.()
    }
  }, [close])
  return {
    state,
    open() {
      stopListening.current?.()
      stopListening.current = listenForClaps({ onState: setState, onClap: tell })
    },
    close,
  }
}
