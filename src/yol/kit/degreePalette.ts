/** The colours offered for a tune: the given ones, or all up to its highest, and the upper home. */
export function degreePalette(degrees: readonly number[], given?: readonly number[]): number[] {
  if (given) return [...given].sort((a, b) => a - b)
  const top = Math.max(1, ...degrees.filter((degree) => degree < 8))
  const palette = Array.from({ length: top }, (_, index) => index + 1)
  return degrees.includes(8) ? [...palette, 8] : palette
}
