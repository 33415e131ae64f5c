import type { LessonPack, PackStep } from '@tuvo/lessons'
import { expect, test } from 'vitest'
import { pickRecallMaterial, shouldShowRecall } from './recall'

function packWith(...steps: object[]): LessonPack {
  const tasks = steps.map((step) => ({ kind: 'task', ...step }) as PackStep)
  return { week: 3, steps: tasks } as LessonPack
}

test('the tune to remember is one that was heard, cut to four notes', () => {
  const pack = packWith(
    { tool: 'pad', play: [1, 2, 3] },
    { tool: 'listen', play: [1, 0] },
    { tool: 'listen', play: [1, 0, 3, { d: 5, len: 4 }, 0, 8, 2] },
    { tool: 'listen', play: [5, 5], homework: true },
  )
  expect(pickRecallMaterial(pack)).toEqual({
    week: 3,
    play: [1, 0, 3, { d: 5, len: 4 }, 0, 8],
    target: [1, 3, 5, 8],
  })
  expect(pickRecallMaterial(packWith({ tool: 'grid' }, { play: [1, 3, 0] }))).toMatchObject({
    play: [1, 3],
  })
  expect(pickRecallMaterial(packWith({ tool: 'grid' }))).toBeUndefined()
})

test('the warm-up opens only where nothing speaks against it', () => {
  const open = {
    week: 2,
    homework: false,
    enabled: true,
    deepLinked: false,
    hatirla: undefined,
    material: { week: 1, play: [1, 3], target: [1, 3] },
  }
  expect(shouldShowRecall(open)).toBe(true)
  const reasons = [
    { week: 1 },
    { homework: true },
    { enabled: false },
    { deepLinked: true },
    { hatirla: 'ders' as const },
    { material: undefined },
  ]
  for (const reason of reasons) expect(shouldShowRecall({ ...open, ...reason })).toBe(false)
})
