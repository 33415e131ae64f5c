import { foldUpperHome } from '@tuvo/lessons'

type PitchOf = (degree: number) => number | undefined

const ascending = (degrees: Iterable<number>) => [...degrees].sort((a, b) => a - b)

/** One cloud for each stone of the tune; the upper home has the cloud of the home. */
export const cloudDegrees = (tune: readonly number[]) => ascending(new Set(tune.map(foldUpperHome)))

/** The stones that sound different when a tune turns sad. */
export const changingDegrees = (degrees: readonly number[], majorOf: PitchOf, minorOf: PitchOf) =>
  degrees.filter((degree) => {
    const bright = majorOf(degree)
    const sad = minorOf(degree)
    return bright !== undefined && sad !== undefined && bright !== sad
  })

export const toggleDegree = (list: readonly number[], degree: number) =>
  list.includes(degree) ? list.filter((one) => one !== degree) : ascending([...list, degree])

/** What is wrong with the clouds; nothing when exactly those are on that change the sound. */
export function weatherHint(
  changing: readonly number[],
  switched: readonly number[],
): 'hintExtra' | 'hintMissing' | undefined {
  if (switched.some((degree) => !changing.includes(degree))) return 'hintExtra'
  return changing.some((degree) => !switched.includes(degree)) ? 'hintMissing' : undefined
}
