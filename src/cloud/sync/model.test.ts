import { expect, it } from 'vitest'
import { runWorld } from './testWorld'

/** By hand with more: SYNC_RUNS=100000 */
const runs = Number(process.env.SYNC_RUNS ?? 1500)

it('keeps every piece, with its own child, on shared tablets and bad networks', async () => {
  const failed: string[] = []
  for (let seed = 1; seed <= runs; seed++)
    for (const fault of await runWorld(seed)) failed.push(`${seed}: ${fault}`)
  expect(failed.slice(0, 20)).toEqual([])
}, 0)
