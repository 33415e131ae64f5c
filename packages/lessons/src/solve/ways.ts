/*
 * Finds for each kind of game a play that wins it, and something falsy where there is none. The
 * table at the end picks the function by kind; it gets the game and the scene, which brings the
 * pads, the tune of the step and the timing. Kinds with levels go through a wrapper that solves
 * each level and fails the whole game if one has no answer. Where giving back what was shown is
 * enough, a fixed text stands for the win.
 */
import {
  APPLAUSE_GOAL,
  type ApplauseLevel,
  type ArrowsLevel,
  anchorAccepted,
  arrowsReadSolution,
  type ChatLevel,
  chatSolution,
  type EndingLevel,
  endingStatus,
  expandLevels,
  type GameSpec,
  glideRoute,
  type HuntLevel,
  hasModeDegree,
  huntPassed,
  huntTargets,
  isHomeDegree,
  judgeHuntTaps,
  mirrorTune,
  nestSolution,
  ownMotifSolution,
  type ProofLevel,
  type StampLevel,
  type SwapLevel,
  stampSolution,
  toDegreeNote,
  toGameNotes,
  towerSolution,
  trainSolution,
  tuneEditOps,
} from '../games'
import {
  beatWay,
  canonWay,
  diceWay,
  drawWay,
  formWay,
  layersWay,
  patternWay,
  sandwichWay,
} from './build'
import { medleyWay, startersOn } from './own'
import type { Game, Scene } from './scene'
import { rhythmOf, tapTimes } from './taps'

/** What a child does to win; nothing when nothing wins. */
type Way<Subject> = (subject: Subject, scene: Scene) => unknown

/** The child gives back what was heard or shown, and a pack that keeps the rules allows it. */
const asShown = () => 'as shown'

/** A game is won when all its levels are. */
function allLevels<Level extends object>(way: Way<Level>) {
  return (game: { levels?: Partial<Level>[] }, scene: Scene): unknown => {
    // Each level is solved by itself with the same scene. An empty list is truthy, so a level that
    // is won without doing anything still counts as won.
    const ways = (expandLevels(game) as Level[]).map((level) => way(level, scene))
    return ways.every(Boolean) ? ways : undefined
  }
}

/** So long a silence tells the clapping game that the child has stopped. */
const CLAP_PAUSE_MS = 2600

/**
 * The first tunes, as many as the level wants at home, get the home ending and the others the away
 * one: with home 2 and three tunes the choice is home, home, away. A missing ending becomes null,
 * and the game's own rule then judges the whole choice.
 */
function endingWay(level: EndingLevel) {
  const home = level.endings.find(isHomeDegree)
  const away = level.endings.find((ending) => !isHomeDegree(ending))
  const chosen = level.tunes.map((_, i) => (i < level.home ? home : away) ?? null)
  return endingStatus(level, chosen) === 'ok' ? chosen : undefined
}

/** The corrections, for which the palette must have the stones. */
function proofWay({ tune = [], written = [], lengths = false, degrees }: ProofLevel) {
  const truth = toGameNotes(tune)
  const edits = tuneEditOps(truth, toGameNotes(written), lengths)
  const canWrite = (degree: number) => degrees?.includes(degree) ?? true
  // An extra note is only taken out and needs no stone; for the other edits the place points into
  // the right tune, whose stone must be in the palette. Without a palette every stone is allowed.
  // A tune with nothing to correct gives an empty list, which still counts as a win.
  return edits.every(({ kind, at }) => kind === 'extra' || canWrite(truth[at].d)) && edits
}

function stampWay(level: StampLevel, { pads }: Scene) {
  // A level without a motif is played with the child's own, so one is first worked out from the
  // pads; if that fails, there is nothing to stamp.
  const motif = level.motif ?? ownMotifSolution(level, pads)
  return motif && stampSolution({ ...level, motif })
}

/** A tap in the middle of every copy. */
function huntWay(level: HuntLevel) {
  const { motif, noteMs = 450, windowMs = noteMs / 2, minHit, maxFalse } = level
  // Places are counted in notes. A motif of three notes at place 4, with 450 ms a note, runs from
  // 1800 to 3150 ms and is tapped at 2475 ms.
  const copies = huntTargets(level).map((place) => ({
    startMs: place * noteMs,
    endMs: (place + motif.length) * noteMs,
  }))
  const taps = copies.map(({ startMs, endMs }) => (startMs + endMs) / 2)
  return huntPassed(judgeHuntTaps(copies, [], taps, windowMs), minHit, maxFalse) && taps
}

function swapWay({ melody, bass }: SwapLevel, { squareMs }: Scene) {
  const parts = [melody.map(toDegreeNote), bass]
  // The two parts are timed apart from each other, and both must have a way to be tapped.
  const taps = parts.map((part) => tapTimes(rhythmOf(part), squareMs))
  return taps.every(Boolean) && taps
}

/** The applause for a run without a fault; steadiness is only heard in three notes or more. */
function applauseWay({ tune, steady, loud, goal = APPLAUSE_GOAL }: ApplauseLevel, { pads }: Scene) {
  // Without a tune of its own the level is played with the first starter tune that fits the pads;
  // if none fits, it cannot be won.
  const chosen = tune ?? startersOn(pads)?.[0]
  if (!chosen) return undefined
  // Two points are always asked, and one more each for steady and loud. With both asked, a tune of
  // two notes reaches 3 of 4, or 0.75, and wins only if the goal is no higher.
  const asked = 2 + (steady ? 1 : 0) + (loud ? 1 : 0)
  const reached = asked - (steady && chosen.length < 3 ? 1 : 0)
  return reached / asked >= goal && chosen
}

/**
 * The type asks for an entry for every kind, so a new kind of game does not compile until it has a
 * way here.
 */
export const ways: { [Kind in GameSpec['kind']]: Way<Game<Kind>> } = {
  echo: asShown,
  rhythm: ({ pattern }, { squareMs }) => tapTimes(pattern, squareMs),
  jigsaw: asShown,
  spot: asShown,

  layers: layersWay,
  form: formWay,
  // The pads matter only where the child has to write.
  mode: ({ write }, { pads }) => !write || hasModeDegree(pads),
  beat: beatWay,
  // Without a count the default of one fitting starter tune is enough.
  stage: ({ count }, { pads }) => startersOn(pads, count),

  duet: asShown,
  draw: drawWay,
  dice: diceWay,
  ladder: asShown,
  pairs: asShown,

  paint: asShown,
  swell: asShown,
  mirror: mirrorTune,
  glide: glideRoute,
  conduct: asShown,

  // The rhythm comes from the tune of the step, not from the game itself.
  rain: (_game, { play, squareMs }) => tapTimes(rhythmOf(play), squareMs),
  maze: asShown,
  gap: asShown,
  // This pattern runs on beats, not on squares, and its empty cells are passed on as -1.
  freeze: ({ pattern }, { beatMs }) =>
    tapTimes(
      pattern.map((cell) => cell || -1),
      beatMs,
    ),
  tempo: asShown,

  tower: towerSolution,
  story: asShown,
  pattern: patternWay,
  canon: canonWay,
  clap: ({ pattern }, { squareMs }) => tapTimes(pattern, squareMs, CLAP_PAUSE_MS),

  nest: allLevels(nestSolution),
  ending: allLevels(endingWay),
  train: allLevels((level) => trainSolution(level)),
  hold: asShown,
  climb: asShown,
  arrows: allLevels((level: ArrowsLevel) =>
    level.mode === 'read'
      ? arrowsReadSolution(level.start, level.arrows, level.degrees)
      : asShown(),
  ),

  chat: allLevels(({ cards = [], pairs = 1, echoStart = false }: ChatLevel) =>
    chatSolution(cards, pairs, echoStart),
  ),
  punct: asShown,
  bridge: asShown,
  newcolor: asShown,
  proof: allLevels(proofWay),
  trace: asShown,

  limp: asShown,
  group: asShown,
  program: allLevels(({ count = 3 }, { pads }) => startersOn(pads, count)),
  countin: asShown,
  elevator: asShown,
  twin: asShown,

  stamp: allLevels(stampWay),
  hunt: allLevels(huntWay),
  weather: asShown,
  moodsort: asShown,
  anchor: allLevels(({ segments }) => segments.every((segment) => anchorAccepted(segment)[0])),
  swap: allLevels(swapWay),

  lineup: asShown,
  hide: asShown,
  sandwich: allLevels(sandwichWay),
  map: asShown,

  translate: asShown,
  sightread: asShown,
  medley: allLevels((level, { pads }) => medleyWay(level, pads)),
  applause: allLevels(applauseWay),
}
