import { expect, it } from 'vitest'
import { goOnceDone } from './hash'

it.each([
  ['opens the next screen once it is done', true, '#parcalar', '#editor'],
  ["stays where it can't be done", false, '#parcalar', '#parcalar'],
  ['leaves a child alone that has gone elsewhere meanwhile', true, '#menu', '#menu'],
])('%s', async (_, isDone, meanwhile, shown) => {
  window.location.hash = '#parcalar'
  const done = goOnceDone('#editor', async () => isDone)
  window.location.hash = meanwhile
  expect(await done).toBe(isDone)
  expect(window.location.hash).toBe(shown)
})
