/*
 * Checks games that bring a tune in each level: the step may not have a tune of its own, and the
 * notes must lie within the allowed degrees.
 */
import * as s from '../../schema'
import { outsideLevel } from './degrees'
import { gameNote } from './fields'
import type { GameStep } from './game'
import { degreesOf, type GameNote } from './notes'

/** The tune of a level. */
export const levelTune = s.array(gameNote).min(2).max(8)

export function refusePlayBesideLevels(game: { kind: string }, { play, report }: GameStep): void {
  if (play) report(`${game.kind} adımında play olmaz (ezgiler levels içindedir)`)
}

interface TuneGame {
  kind: string
  levels: { tune?: GameNote[] }[]
}

/** The rules of a game whose levels are tunes. */
export function checkTunes(game: TuneGame, step: GameStep): void {
  refusePlayBesideLevels(game, step)
  // A level without a tune passes. The index in the message counts from 0, as in the pack's own
  // list.
  game.levels.forEach(({ tune = [] }, i) => {
    if (outsideLevel(degreesOf(tune), step.allowed))
      step.report(`${game.kind} levels[${i}] notası basamakta yok`)
  })
}
