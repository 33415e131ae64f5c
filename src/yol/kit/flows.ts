import type { TextKey } from '../../i18n'

/** How a game leads from one round to the next. */
export interface RoundFlow {
  /** Which round it is; the text gets n and total. */
  level: TextKey
  /** What is said when a round is won and another one follows. */
  won?: TextKey
  /** How long the won round stays on the screen. */
  pauseMs: number
  /** Two rising notes for a won round. */
  hasCue?: boolean
  /** Seven sparks for a won round. */
  hasSparks?: boolean
  /** When the model of a later round plays by itself; nothing: only when asked. */
  nextModelMs?: number
  /** Tests count the rounds from here. */
  firstLevel?: 0 | 1
}

const reading = (won: TextKey, pauseMs = 1700): RoundFlow => ({
  level: 'e4f.common.level',
  won,
  pauseMs,
  hasSparks: true,
})

export const flows = {
  echo: {
    level: 'ek.game.echoRound',
    won: 'ek.game.echoGood',
    pauseMs: 900,
    hasSparks: true,
    nextModelMs: 0,
    firstLevel: 1,
  },
  duet: {
    level: 'ek.game2a.duet.round',
    pauseMs: 900,
    hasSparks: true,
    nextModelMs: 0,
    firstLevel: 1,
  },
  puzzle: { level: 'e4a.level', won: 'e4a.levelDone', pauseMs: 1500, hasCue: true, firstLevel: 1 },
  round: { level: 'e4b.level', won: 'e4b.levelUp', pauseMs: 1300, firstLevel: 1 },
  meter: { level: 'e4c.level', pauseMs: 0 },
  motif: { level: 'e4d.common.level', won: 'e4d.common.levelDone', pauseMs: 1400 },
  analysis: {
    level: 'e4e.round',
    won: 'e4e.levelDone',
    pauseMs: 1400,
    hasSparks: true,
    nextModelMs: 600,
  },
  cases: {
    level: 'e4e.caseNo',
    won: 'e4e.levelDone',
    pauseMs: 1400,
    hasSparks: true,
    nextModelMs: 600,
  },
  translate: reading('e4f.translate.levelDone'),
  sightread: reading('e4f.sightread.levelDone'),
  medley: reading('e4f.common.levelDone'),
  applause: reading('e4f.applause.levelDone', 1800),
} satisfies Record<string, RoundFlow>
