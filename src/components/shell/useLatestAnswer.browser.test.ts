/*
 * Checks which answers and failures get through when questions overlap, and what happens after
 * unmounting.
 */
import { expect, it } from 'vitest'
import { renderHook } from 'vitest-browser-react'
import { useLatestAnswer } from './useLatestAnswer'

it('drops answers and failures of earlier questions, and all once the screen has gone', async () => {
  const { result, unmount } = await renderHook(useLatestAnswer)
  const ask = result.current
  const taken: string[] = []
  const take = (answer: string) => taken.push(answer)

  const first = Promise.withResolvers<string>()
  const second = Promise.withResolvers<string>()
  const third = Promise.withResolvers<string>()
  // All three are asked before any settles, so only the third counts, whatever the order of the
  // answers.
  const ended = [ask(first.promise, take), ask(second.promise, take), ask(third.promise, take)]
  third.resolve('third')
  first.resolve('first')
  second.reject(new Error('late'))
  // Resolves although the second question failed, as an outdated failure is swallowed.
  await Promise.all(ended)
  expect(taken).toEqual(['third'])

  // A failure of the latest question does reach the caller.
  await expect(ask(Promise.reject(new Error('now')), take)).rejects.toThrow('now')
  const last = ask(Promise.resolve('last'), take)
  await unmount()
  await last
  expect(taken).toEqual(['third'])
})
