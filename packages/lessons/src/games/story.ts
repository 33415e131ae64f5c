/*
 * Defines a step in which scenes accept certain dial settings, and checks that scenes and dials
 * agree. The schema bounds the sizes and values; check then looks at repeats and allowed degrees,
 * passes each scene with the step's dials to checkScene, and leaves the refusal of play to the
 * end.
 */
import * as s from '../schema'
import {
  asShown,
  type GameStep,
  game,
  hasRepeats,
  isWithin,
  lowDegree,
  outsideLevel,
  refusePlay,
} from './kit'

export const STORY_SCENES = ['sleeping', 'running', 'rain', 'hill', 'tiptoe', 'party'] as const

export const STORY_DIAL_VALUES = {
  speed: ['slow', 'fast'],
  height: ['low', 'high'],
  length: ['long', 'short'],
  loud: ['soft', 'loud'],
  dir: ['down', 'up'],
} as const
export type StoryDial = keyof typeof STORY_DIAL_VALUES
/**
 * checkScene looks for accepted dials through this list, so a key added to STORY_DIAL_VALUES must
 * appear here as well.
 */
export const STORY_DIALS = ['speed', 'height', 'length', 'loud', 'dir'] as const

const { speed, height, length, loud, dir } = STORY_DIAL_VALUES
/**
 * Keeping the literal types lets each dial accept just its own two words.
 */
const valuesOf = <const Values extends readonly string[]>(values: Values) =>
  s.array(s.enum(values)).min(1).max(2).optional()

const scene = s.strictObject({
  id: s.enum(STORY_SCENES),
  accept: s.strictObject({
    speed: valuesOf(speed),
    height: valuesOf(height),
    length: valuesOf(length),
    loud: valuesOf(loud),
    dir: valuesOf(dir),
  }),
})
export type StoryScene = s.infer<typeof scene>

const schema = s.strictObject({
  kind: s.literal('story'),
  degrees: s.array(lowDegree).min(4).max(7),
  dials: s.array(s.enum(STORY_DIALS)).min(2).max(5),
  scenes: s.array(scene).min(3).max(4),
})
export type StoryGame = s.infer<typeof schema>

function checkScene({ id, accept }: StoryScene, dials: StoryDial[], report: GameStep['report']) {
  const named = STORY_DIALS.filter((dial) => accept[dial])
  // Multiplies the values accepted per dial in use; a dial the scene does not name leaves both its
  // values open, hence 2. Dials outside the step do not enter the product, so a scene naming only
  // such a dial breaks the first rule below but not the last.
  const fitting = dials.reduce((count, dial) => count * (accept[dial]?.length ?? 2), 1)
  if (!isWithin(named, dials)) report(`story ${id}: accept dials dışında`)
  if (named.length === 0) report(`story ${id}: en az bir düğmenin kabul kümesi gerekir`)
  if (fitting < 2) report(`story ${id}: en az iki kabul edilen birleşim olmalı`)
}

function check(game: StoryGame, step: GameStep) {
  const { degrees, dials, scenes } = game
  const { allowed, report } = step
  if (hasRepeats(degrees)) report('story degrees tekrarsız olmalı')
  if (outsideLevel(degrees, allowed)) report('story derecesi basamakta yok')
  if (hasRepeats(dials)) report('story dials tekrarsız olmalı')
  if (hasRepeats(scenes.map((scene) => scene.id))) report('story sahne kimlikleri tekrarsız olmalı')
  for (const scene of scenes) checkScene(scene, dials, report)
  refusePlay(game, step)
}

export const storyGame = game({ schema, minutes: 4, check })

export const storyWay = asShown
