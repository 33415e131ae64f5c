/**
 * Estimates how long a game takes from its kind and its number of levels. Each group of kinds
 * shares a way of counting: the base either covers the first level or none, and some groups round
 * the result. levelMinutes finds the group that lists the kind and applies its pair of numbers.
 */
interface MinuteRule {
  /** How many levels the base already holds. */
  levelsInBase: 0 | 1
  isRounded?: true
  kinds: Record<string, readonly [base: number, perLevel: number]>
}

/**
 * The literal types keep the kind names for LeveledGameKind, while satisfies still checks the
 * shape.
 */
const minuteRules = [
  {
    levelsInBase: 1,
    kinds: {
      mode: [2.5, 1.2],
      nest: [2.5, 1.5],
      ending: [2, 1.5],
      train: [2.5, 1.5],
      hold: [2.5, 1.5],
      climb: [2.5, 1.5],
      arrows: [2.5, 1.5],
      stamp: [2.5, 1.5],
      hunt: [2.5, 1.5],
      weather: [2, 1.2],
      moodsort: [2.5, 1.5],
      anchor: [3, 1.5],
      swap: [4, 2.5],
    },
  },
  {
    levelsInBase: 0,
    isRounded: true,
    kinds: {
      chat: [0.5, 1.3],
      punct: [0.5, 1.5],
      bridge: [0.5, 1.4],
      newcolor: [0.5, 1.2],
      proof: [0.5, 1.8],
      trace: [0.5, 1.5],
      limp: [0.5, 1.5],
      group: [0.5, 1.2],
      program: [1, 2.5],
      countin: [0.5, 1.3],
      elevator: [0.5, 1.5],
      twin: [0.5, 1.4],
    },
  },
  {
    levelsInBase: 0,
    kinds: {
      lineup: [0.5, 1],
      hide: [0.5, 1],
      sandwich: [1, 1.5],
      map: [1, 1.5],
      translate: [0.5, 1.2],
      sightread: [0.5, 1.8],
      medley: [1, 1.8],
      applause: [1, 2],
    },
  },
] as const satisfies MinuteRule[]

/**
 * The conditional type goes through the union member by member; a plain keyof would give just the
 * keys that all groups share.
 */
type KeyOfEach<Kinds> = Kinds extends unknown ? keyof Kinds : never
/** The games whose length follows from their levels. */
export type LeveledGameKind = KeyOfEach<(typeof minuteRules)[number]['kinds']>

/** How long a game played in levels takes a child; nothing for the other kinds. */
export function levelMinutes(kind: string, levels = 1): number | undefined {
  const rule: MinuteRule | undefined = minuteRules.find(({ kinds }) => kind in kinds)
  if (!rule) return undefined
  const [base, perLevel] = rule.kinds[kind]
  // Three levels of hunt give 2.5 + 1.5 * 2 = 5.5, and two of chat 0.5 + 1.3 * 2 = 3.1. The floor
  // at 0 keeps a count of no levels from going below the base.
  const minutes = base + perLevel * Math.max(0, levels - rule.levelsInBase)
  return rule.isRounded ? Math.round(minutes * 10) / 10 : minutes
}
