export type MirrorVerdict = 'incomplete' | 'copy' | 'close' | 'wrong'

/** For each column the stone that the child has laid there. */
export type MirrorAnswer = readonly (number | undefined)[]

/** What is wrong with the mirror image; nothing when it is right. */
export function mirrorVerdict(
  answer: MirrorAnswer,
  target: readonly number[],
  tune: readonly number[],
): MirrorVerdict | undefined {
  if (answer.includes(undefined)) return 'incomplete'
  const wrong = target.filter((degree, column) => answer[column] !== degree).length
  if (wrong === 0) return undefined
  if (answer.join() === tune.join()) return 'copy'
  return wrong === 1 ? 'close' : 'wrong'
}
