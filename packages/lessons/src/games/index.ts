/*
 * Gathers the kinds of games into one table and derives from it the schema of a game's
 * configuration, its types, and the calls that check a game or estimate its length. A
 * configuration is first parsed by gameSpecSchema; its kind then leads back to the row with its
 * rules, and checkGame and gameMinutes go through that lookup. A new game needs its import, its
 * re-export and its row in the table; schema and types follow from the row. The key of a row must
 * be the kind that its schema accepts, or the lookup finds nothing.
 */
import * as s from '../schema'
import { anchorGame } from './anchor'
import { applauseGame } from './applause'
import { arrowsGame } from './arrows'
import { beatGame } from './beat'
import { bridgeGame } from './bridge'
import { canonGame } from './canon'
import { chatGame } from './chat'
import { clapGame } from './clap'
import { climbGame } from './climb'
import { conductGame } from './conduct'
import { countinGame } from './countin'
import { diceGame } from './dice'
import { drawGame } from './draw'
import { duetGame } from './duet'
import { echoGame } from './echo'
import { elevatorGame } from './elevator'
import { endingGame } from './ending'
import { formGame } from './form'
import { freezeGame } from './freeze'
import { gapGame } from './gap'
import { glideGame } from './glide'
import { groupGame } from './group'
import { hideGame } from './hide'
import { holdGame } from './hold'
import { huntGame } from './hunt'
import { jigsawGame } from './jigsaw'
import { type GameNote, type GameRules, type Report, toDegreeNote } from './kit'
import { ladderGame } from './ladder'
import { layersGame } from './layers'
import { limpGame } from './limp'
import { lineupGame } from './lineup'
import { mapGame } from './map'
import { mazeGame } from './maze'
import { medleyGame } from './medley'
import { mirrorGame } from './mirror'
import { modeGame } from './mode'
import { moodsortGame } from './moodsort'
import { nestGame } from './nest'
import { newcolorGame } from './newcolor'
import { paintGame } from './paint'
import { pairsGame } from './pairs'
import { patternGame } from './pattern'
import { programGame } from './program'
import { proofGame } from './proof'
import { punctGame } from './punct'
import { rainGame } from './rain'
import { rhythmGame } from './rhythm'
import { sandwichGame } from './sandwich'
import { sightreadGame } from './sightread'
import { spotGame } from './spot'
import { stageGame } from './stage'
import { stampGame } from './stamp'
import { storyGame } from './story'
import { swapGame } from './swap'
import { swellGame } from './swell'
import { tempoGame } from './tempo'
import { towerGame } from './tower'
import { traceGame } from './trace'
import { trainGame } from './train'
import { translateGame } from './translate'
import { twinGame } from './twin'
import { weatherGame } from './weather'

export * from './anchor'
export * from './applause'
export * from './arrows'
export * from './beat'
export * from './bridge'
export * from './canon'
export * from './chat'
export * from './clap'
export * from './climb'
export * from './conduct'
export * from './countin'
export * from './dice'
export * from './draw'
export * from './duet'
export * from './echo'
export * from './elevator'
export * from './ending'
export * from './form'
export * from './freeze'
export * from './gap'
export * from './glide'
export * from './group'
export * from './hide'
export * from './hold'
export * from './hunt'
export * from './jigsaw'
export * from './kit/arrows'
export * from './kit/degrees'
export { expandLevels, type LevelOf } from './kit/levels'
export * from './kit/notes'
export * from './kit/sections'
export * from './kit/wagons'
export * from './ladder'
export * from './layers'
export * from './limp'
export * from './lineup'
export * from './map'
export * from './maze'
export * from './medley'
export * from './mirror'
export * from './mode'
export * from './moodsort'
export * from './nest'
export * from './newcolor'
export * from './paint'
export * from './pairs'
export * from './pattern'
export * from './program'
export * from './proof'
export * from './punct'
export * from './rain'
export * from './rhythm'
export * from './sandwich'
export * from './sightread'
export * from './spot'
export * from './stage'
export * from './stamp'
export * from './story'
export * from './swap'
export * from './swell'
export * from './tempo'
export * from './tower'
export * from './trace'
export * from './train'
export * from './translate'
export * from './twin'
export * from './weather'

/** Every kind of game. */
export const games = {
  anchor: anchorGame,
  applause: applauseGame,
  arrows: arrowsGame,
  beat: beatGame,
  bridge: bridgeGame,
  canon: canonGame,
  chat: chatGame,
  clap: clapGame,
  climb: climbGame,
  conduct: conductGame,
  countin: countinGame,
  dice: diceGame,
  draw: drawGame,
  duet: duetGame,
  echo: echoGame,
  elevator: elevatorGame,
  ending: endingGame,
  form: formGame,
  freeze: freezeGame,
  gap: gapGame,
  glide: glideGame,
  group: groupGame,
  hide: hideGame,
  hold: holdGame,
  hunt: huntGame,
  jigsaw: jigsawGame,
  ladder: ladderGame,
  layers: layersGame,
  limp: limpGame,
  lineup: lineupGame,
  map: mapGame,
  maze: mazeGame,
  medley: medleyGame,
  mirror: mirrorGame,
  mode: modeGame,
  moodsort: moodsortGame,
  nest: nestGame,
  newcolor: newcolorGame,
  paint: paintGame,
  pairs: pairsGame,
  pattern: patternGame,
  program: programGame,
  proof: proofGame,
  punct: punctGame,
  rain: rainGame,
  rhythm: rhythmGame,
  sandwich: sandwichGame,
  sightread: sightreadGame,
  spot: spotGame,
  stage: stageGame,
  stamp: stampGame,
  story: storyGame,
  swap: swapGame,
  swell: swellGame,
  tempo: tempoGame,
  tower: towerGame,
  trace: traceGame,
  train: trainGame,
  translate: translateGame,
  twin: twinGame,
  weather: weatherGame,
}

/**
 * The schemas are read from the table, so there is no second list to keep in step. The kind
 * decides which of them a configuration is held against.
 */
export const gameSpecSchema = s.discriminatedUnion(
  'kind',
  Object.values(games).map(({ schema }) => schema),
)

/** The configuration of one lesson game, told apart by its kind. */
export type GameSpec = s.infer<typeof gameSpecSchema>
/**
 * The union of all kind names, which follows the table as well.
 */
export type GameKind = GameSpec['kind']

/**
 * Looking up by a kind that is known only at run time gives a union of rules, and TypeScript can't
 * tell that the check found fits the game in hand. The cast says so, and it holds as long as each
 * key in the table matches the kind in its row's schema.
 */
const rulesOf = ({ kind }: GameSpec) => games[kind] as GameRules<GameSpec>

/** Reports what a game can't be played with, in the step and the level it stands in. */
export function checkGame(
  game: GameSpec,
  play: GameNote[] | undefined,
  allowed: number[],
  report: Report,
): void {
  // A bare degree in a step's tune lasts two squares, so 3 becomes { d: 3, len: 2 } and the rest 0
  // becomes { d: 0, len: 2 }. A missing tune stays undefined, which matters because games that
  // refuse a play test for its presence; an empty list would count as one.
  rulesOf(game).check(game, { play: play?.map(toDegreeNote), allowed, report })
}

/** How long a game takes a child. */
export function gameMinutes(game: GameSpec): number {
  const { minutes } = rulesOf(game)
  // Games with a fixed length ignore any levels they have.
  if (typeof minutes === 'number') return minutes
  // A game without levels, or with an empty list, counts as one level, in the same way as
  // expandLevels gives it one.
  const levels = ('levels' in game && game.levels?.length) || 1
  // The first level is already in the base: a hunt of three levels takes 2.5 + 1.5 * 2 = 5.5
  // minutes. Rounding to one decimal keeps the small errors of binary fractions out of the result.
  return Math.round((minutes.first + minutes.further * (levels - 1)) * 10) / 10
}
