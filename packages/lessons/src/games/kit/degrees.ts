export const isHomeDegree = (degree: number) => degree === 1 || degree === 8

/** The upper home counts as the home. */
export const foldUpperHome = (degree: number) => (degree === 8 ? 1 : degree)

export function hasRepeats(list: readonly (number | string)[]): boolean {
  return new Set(list).size < list.length
}

export function isWithin<T>(list: readonly T[], set: readonly T[]): boolean {
  return list.every((entry) => set.includes(entry))
}

/** Whether the level lacks one of the degrees. Rests and fields left out are no degrees. */
export function outsideLevel(degrees: (number | undefined)[], allowed: number[]): boolean {
  return degrees.some((degree) => degree && !allowed.includes(degree))
}
