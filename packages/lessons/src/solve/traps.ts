/*
 * Looks in a game for things a child cannot tell apart or would be misled by. A table holds one
 * check for some kinds of game, and a check answers with a Turkish message or with something
 * falsy. The entry point picks the check by the kind of the game, and a kind without one has no
 * trap.
 */
import {
  DEFAULT_GROUPING,
  expandLevels,
  foldUpperHome,
  type GameNote,
  type GameSpec,
  glideRoute,
  hasRepeats,
  type PairForm,
  pairIdeaKey,
  toDegreeNote,
  toGameNote,
} from '../games'
import type { DegreeNote } from '../games/kit'
import type { Game } from './scene'

/** What would leave a child at a loss, although the rules let it through and it can be won. */
type Trap<Subject> = (subject: Subject) => string | false | undefined

const EIGHT_LOOKS_LIKE_ONE = '8 de 1 diye görünür'
const SAME_ROUNDS = 'seed levels dışında olunca her tur aynı olur'

/** Stones, numbers and colours show the upper home as the home; staff and blocks, only long notes. */
function looksLike(form: PairForm, idea: GameNote[]): string {
  const showsHeight = form === 'sound' || form === 'staff'
  const showsLength = form === 'sound' || form === 'stones'
  // Length is capped at 2 where it is not shown in full, so lengths 2 and 4 look the same while 1
  // and 2 stay apart.
  const seen = idea.map(toGameNote).map(({ d, len }) => ({
    d: showsHeight ? d : foldUpperHome(d),
    len: showsLength ? len : Math.min(len, 2),
  }))
  return pairIdeaKey(form, seen)
}

/**
 * Two arrays with the same notes are still different objects, so the tunes are compared as text.
 */
function soundAlike(tunes: DegreeNote[][]): boolean {
  return hasRepeats(tunes.map((tune) => JSON.stringify(tune)))
}

const traps: { [Kind in GameSpec['kind']]?: Trap<Game<Kind>> } = {
  pairs: ({ forms, ideas }) =>
    forms.some((form) => hasRepeats(ideas.map((idea) => looksLike(form, idea)))) &&
    'iki kart aynı görünüyor',

  // A wagon without notes of its own is left out.
  form: ({ wagons }) =>
    soundAlike(wagons.flatMap(({ play }) => (play ? [play.map(toDegreeNote)] : []))) &&
    'iki vagon aynı ezgiyi taşıyor',

  map: (game) =>
    expandLevels(game).some(({ sections = [] }) =>
      soundAlike(sections.map(({ notes }) => notes.map(toGameNote))),
    ) && 'iki bölüm aynı duyuluyor',

  dice: ({ degrees, dice }) =>
    degrees.includes(1) &&
    dice.flat().some((face) => 'degree' in face && face.degree === 8) &&
    EIGHT_LOOKS_LIKE_ONE,

  glide(game) {
    // A game without a route counts as an empty one, which holds no trap.
    const route = glideRoute(game) ?? []
    return route.includes(1) && route.includes(8) && EIGHT_LOOKS_LIKE_ONE
  },

  limp: (game) =>
    expandLevels(game).some(({ grouping = DEFAULT_GROUPING }) => {
      // Reversing puts the last group first: [2, 2, 3] gives 3 against 2 and 2 and passes, while
      // [3, 2] is caught because 3 >= 2. Equal groups are caught as well.
      const [long, ...others] = [...grouping].reverse()
      return others.some((group) => group >= long)
    }) && 'uzun grup sonda durmalı',

  // The test is against undefined, so a seed of 0 counts too.
  lineup: ({ seed }) => seed !== undefined && SAME_ROUNDS,
  hide: ({ seed }) => seed !== undefined && SAME_ROUNDS,
}

export function trapIn(game: GameSpec) {
  const trap = traps[game.kind] as Trap<GameSpec> | undefined
  return trap?.(game) || undefined
}
