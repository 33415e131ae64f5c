import { expect, it } from 'vitest'
import { runWorld } from './testWorld'

/** By hand with more, or with one that failed: SYNC_RUNS=100000, or SYNC_SEED=7 SYNC_RUNS=1 */
const runs = Number(process.env.SYNC_RUNS ?? 1500)
const firstSeed = Number(process.env.SYNC_SEED ?? 1)

it('keeps every piece, with its own child, on shared tablets and bad networks', async () => {
  const failed: string[] = []
  for (let seed = firstSeed; seed < firstSeed + runs; seed++)
    for (const fault of await runWorld(seed)) failed.push(`${seed}: ${fault}`)
  expect(failed.slice(0, 20)).toEqual([])
}, 0)
