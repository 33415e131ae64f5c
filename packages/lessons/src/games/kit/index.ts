// What every family of lesson games is written with. A family is a closed schema and a short list
// of rules for each kind; the schema has proved all shapes and bounds before a rule runs:
//
//   const echo = z.strictObject({ kind: z.literal('echo'), degrees: z.array(degree).min(2).max(8) })
//
//   export const basicFamily = gameFamily([echo, rhythm], {
//     echo({ degrees }, { allowed, report }) {
//       if (outsideLevel(degrees, allowed)) report('echo derecesi basamakta yok')
//     },
//     rhythm(game, step) {
//       refusePlay(game, step)
//       checkEach(game.levels, 'rhythm tur', step.report, checkRhythmLevel)
//     },
//   })
//   export const { includes: isBasicGame, check: checkBasicGame } = basicFamily
//
// Then the family joins the two lists in ../index.ts. How long a game takes stands for all families
// in minutes.ts.

export * from './degrees'
export * from './family'
export * from './fields'
export * from './levels'
export * from './minutes'
export * from './notes'
export * from './report'
