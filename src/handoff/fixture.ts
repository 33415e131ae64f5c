import type { KorvoClips } from '@tuvo/kiremo'

const clips: KorvoClips = {
  format: 'tuvo-korvo-clips',
  version: 1,
  ppq: 480,
  tempo: { bpm: 100 },
  meter: { num: 4, den: 4, groups: [4] },
  tracks: [
    {
      name: 'Ezgi',
      clips: [
        {
          startTick: 0,
          lengthTicks: 480,
          notes: [{ pitch: 60, startTick: 0, durationTicks: 480, velocity: 1 }],
        },
      ],
    },
  ],
}

/** Music from Korvo with a single note, as tests send it. */
export const clipsText = JSON.stringify(clips)
