import { createPiece } from '@tuvo/kiremo'
import { expect, it, test } from 'vitest'
import { starterTunes, type TunePoolItem, toTimedTune } from '../../kit'
import { concertPool, planStageWorld, stonePlaces, tuneSounds, wideningOf } from './rules'

const own = (id: string, kind: 'piece' | 'tune', source: 'lesson' | 'saved'): TunePoolItem => ({
  id,
  kind,
  source,
  n: 1,
  piece: kind === 'piece' ? createPiece({ level: 'satir' }) : undefined,
  ...toTimedTune([1, 2, 3]),
})
const idsOf = (pool: TunePoolItem[]) => pool.map(({ id }) => id)

test('ready-made tunes fill up a small pool, and six older pieces are enough', () => {
  expect(idsOf(concertPool(starterTunes, 1))).toEqual([
    'starter-walk',
    'starter-rise',
    'starter-wave',
  ])
  expect(concertPool(starterTunes, 4)).toHaveLength(4)

  const older = Array.from({ length: 7 }, (_, index) => own(`old${index}`, 'piece', 'saved'))
  const pool = [own('new', 'piece', 'lesson'), ...older, own('tune', 'tune', 'saved')]
  const offered = idsOf(concertPool([...pool, ...starterTunes], 2))
  expect(offered).toEqual(['new', 'old0', 'old1', 'old2', 'old3', 'old4', 'old5', 'tune'])
})

test('a beat has a kick and a shaker in turn', () => {
  const { sounds, lengthSec } = tuneSounds([1, 2, 3, 5], 0.25, true)
  expect(lengthSec).toBe(2)
  expect(sounds.flatMap(({ drum, at }) => (drum ? [[drum, at]] : []))).toEqual([
    ['kick', 0],
    ['shaker', 0.5],
    ['kick', 1],
    ['shaker', 1.5],
  ])
  expect(tuneSounds([1, 2], 0.25).sounds).toHaveLength(2)
})

it('makes the stage wider in a wide room', () => {
  const widthIn = (w: number, h: number) => planStageWorld(wideningOf({ w, h })).floor.w
  expect([widthIn(630, 300), widthIn(945, 300), widthIn(1800, 300)]).toEqual([540, 810, 810])
})

it.each([
  [1, 54],
  [8, 49],
  [20, 24],
])('finds room for %i stones', (count, size) => {
  const places = stonePlaces(count)
  expect(places.size).toBe(size)
  expect((places.xs[0]! + places.xs[count - 1]!) / 2).toBe(310)
})
