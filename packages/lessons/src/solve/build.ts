import {
  type DiceFace,
  differingFeatures,
  type GameNote,
  type SandwichLevel,
  tuneFeatures,
} from '../games'
import type { Game, Scene } from './scene'
import { findList } from './search'

// In these games the child builds or writes something that has to meet the game's wishes: each
// search goes through what could be built, and answers with the first that wins.

const last = <Entry>(list: Entry[]) => list[list.length - 1]
const long = (d: number) => ({ d, len: 2 })
const countUp = (from: number, to: number) =>
  Array.from({ length: Math.max(0, to - from + 1) }, (_, i) => from + i)

/** A bass stone for every cell, 0 where none lies. */
export function layersWay(game: Game<'layers'>) {
  const { bass, slots, count, min = 1, startOn, endOn } = game
  return findList([...bass, 0], [slots], (lane) => {
    const stones = lane.filter(Boolean).length
    const hasEnds = lane[0] === (startOn ?? lane[0]) && last(lane) === (endOn ?? last(lane))
    return hasEnds && stones >= min && stones === (count ?? stones)
  })
}

export function formWay({ wagons, plan, rule = {} }: Game<'form'>) {
  const { first, last: end, min = 1, max = 6, distinct = 1 } = rule
  const ids = wagons.map((wagon) => wagon.id)
  const isRight = (train: string[]) =>
    train[0] === (first ?? train[0]) &&
    last(train) === (end ?? last(train)) &&
    new Set(train).size >= distinct
  return plan ?? findList(ids, countUp(min, max), isRight)
}

/** The squares to hit in each row: all that may sound, and just enough in the counted row. */
export function beatWay(game: Game<'beat'>, { cycle }: Scene) {
  const { rows, groupStart, count, rest = [], min = 1 } = game
  const free = countUp(0, cycle.squares - 1).filter((square) => !rest.includes(square))
  const grid = rows.map((row) => (row === count?.row ? free.slice(0, count.n) : free))
  const hits = grid.flat()
  const isCounted = !count || free.length >= count.n
  const hasStarts = !groupStart || cycle.groupStarts.every((square) => hits.includes(square))
  return isCounted && hasStarts && hits.length >= min ? grid : undefined
}

/** The bands in which the drawn line turns, its two ends among them. */
export function drawWay(game: Game<'draw'>, { pads }: Scene) {
  const bands = [...(game.degrees ?? pads)].sort((a, b) => a - b)
  const { contour, minTravel = bands.length >= 5 ? 2 : 1, endOn } = game
  const moves = { up: [1], down: [-1], arch: [1, -1], valley: [-1, 1], wave: [1, -1, 1] }[contour]
  const travels = (line: number[], side: number) =>
    moves.every((move, i) => (line[i + 1] - line[i]) * move * side >= minTravel)
  return findList(countUp(0, bands.length - 1), [moves.length + 1], (line) => {
    const isShaped = travels(line, 1) || (contour === 'wave' && travels(line, -1))
    return isShaped && bands[last(line)] === (endOn ?? bands[last(line)])
  })
}

function rollWay(faces: DiceFace[], { degrees, slots = 4 }: Game<'dice'>) {
  const counts = faces.flatMap((face) => (face.type === 'count' ? [face.count] : []))
  const rhythms = faces.flatMap((face) => (face.type === 'rhythm' ? [face.pattern] : []))
  const length = counts[0] ?? slots
  const lengths = findList(['l', 's'], [length], (letters) =>
    rhythms.every((rhythm) => letters.join('').includes(rhythm)),
  )
  const jumpsIn = (tune: number[]) =>
    tune.filter((degree, i) => i > 0 && Math.abs(degree - tune[i - 1]) >= 3).length
  const tune = findList(degrees, [length], (tune) =>
    faces.every((face) => {
      if (face.type === 'start') return tune[0] === face.degree
      if (face.type === 'end') return last(tune) === face.degree
      if (face.type === 'jump') return jumpsIn(tune) === face.count
      return face.type !== 'count' || tune.length === face.count
    }),
  )
  return lengths && tune && { tune, lengths }
}

/** A tune for every throw that the dice can make. */
export function diceWay(game: Game<'dice'>) {
  const throws = game.dice.reduce<DiceFace[][]>(
    (throws, die) => throws.flatMap((faces) => die.map((face) => [...faces, face])),
    [[]],
  )
  const tunes = throws.map((faces) => rollWay(faces, game))
  return tunes.every(Boolean) ? tunes : undefined
}

export function patternWay(game: Game<'pattern'>) {
  const { task, degrees, cell, len = 2, startOn, noRepeat } = game
  if (task === 'fill') return cell
  return findList(degrees, [len], (cell) => {
    const repeats = cell.some((degree, i) => degree === cell[(i + 1) % cell.length])
    return cell[0] === (startOn ?? cell[0]) && !(noRepeat && repeats)
  })
}

/** Two stones that may sound together, in turn: whatever the distance, the voices never clash. */
export function canonWay({ task, write = 0, degrees = [], avoid = [1, 6] }: Game<'canon'>) {
  if (task !== 'make') return 'by ear'
  const pair = findList(degrees, [2], ([a, b]) => a !== b && !avoid.includes(Math.abs(a - b)))
  return pair && countUp(1, write).map((note) => pair[note % 2])
}

/** A bread and a filling that differ enough; a written filling has notes of one length. */
export function sandwichWay(level: SandwichLevel) {
  const { breads = [], fillings = [], write, degrees = [], differ = 2 } = level
  for (const bread of breads) {
    const features = tuneFeatures(bread.notes)
    const isApart = (filling: GameNote[]) =>
      differingFeatures(features, tuneFeatures(filling)).length >= differ
    const filling = write
      ? (findList(degrees, [write], isApart) ?? findList(degrees.map(long), [write], isApart))
      : fillings.map(({ notes }) => notes).find(isApart)
    if (filling) return { bread, filling }
  }
  return undefined
}
