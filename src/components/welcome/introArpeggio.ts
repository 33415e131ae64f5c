import { pitchOfDegree } from '@tuvo/theory'
import type { SoundPlayer, TimedSound } from '../../audio'

const LEAD_SEC = 0.03

/** The stones of the home, one after the other, up to the upper home. */
export const INTRO_ARPEGGIO: readonly TimedSound[] = [
  { p: pitchOfDegree(1, 0, 'major'), at: 0, dur: 0.28 },
  { p: pitchOfDegree(2, 0, 'major'), at: 0.2, dur: 0.28 },
  { p: pitchOfDegree(3, 0, 'major'), at: 0.4, dur: 0.28 },
  { p: pitchOfDegree(5, 0, 'major'), at: 0.6, dur: 0.28 },
  { p: pitchOfDegree(1, 1, 'major'), at: 0.8, dur: 0.9 },
]

export function playIntroArpeggio(player: SoundPlayer): void {
  player.begin(LEAD_SEC)
  player.sound(INTRO_ARPEGGIO, 'edo12')
}
