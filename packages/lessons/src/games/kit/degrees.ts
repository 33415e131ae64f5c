export const isHomeDegree = (degree: number) => degree === 1 || degree === 8

/** The upper home counts as the home. */
export const foldUpperHome = (degree: number) => (degree === 8 ? 1 : degree)

export function hasRepeats(list: readonly (number | string)[]): boolean {
  return new Set(list).size < list.length
}

/** Whether two neighbouring entries are equal. */
export function repeatsAtOnce(list: readonly number[]): boolean {
  return list.some((entry, i) => entry === list[i + 1])
}

export function isWithin<T>(list: readonly T[], set: readonly T[]): boolean {
  return list.every((entry) => set.includes(entry))
}

/** Whether the level lacks one of the degrees. Rests and fields left out are no degrees. */
export function outsideLevel(degrees: (number | undefined)[], allowed: number[]): boolean {
  return degrees.some((degree) => degree && !allowed.includes(degree))
}

/** Major and minor differ in these degrees. */
export const MODE_DEGREES = [3, 6, 7]

export const hasModeDegree = (degrees: readonly number[]) =>
  degrees.some((degree) => MODE_DEGREES.includes(degree))

export const byPitch = (degrees: readonly number[]) => [...degrees].sort((a, b) => a - b)
