import type { StaffMap } from '../../kit/staff/staffMap'
import type { TimedNote } from '../../kit/staff/timedTune'

/** In which way an answer is wrong; nothing when it is right. */
export type TranslateHint = 'higher' | 'lower' | 'length'

function compare(given: number, wanted: number): TranslateHint | undefined {
  if (given === wanted) return undefined
  return given < wanted ? 'higher' : 'lower'
}

/** Lengths count only in a tune that has a long note. */
function checkLength(target: TimedNote, isLong: boolean, lengthsCount: boolean) {
  return lengthsCount && isLong !== target.long ? 'length' : undefined
}

export function checkStaffPick(
  map: StaffMap,
  target: TimedNote,
  step: number,
  isLong: boolean,
  lengthsCount: boolean,
): TranslateHint | undefined {
  const wanted = map.stepOf(target.d) ?? step
  return compare(step, wanted) ?? checkLength(target, isLong, lengthsCount)
}

export function checkPadTap(
  target: TimedNote,
  degree: number,
  isLong: boolean,
  lengthsCount: boolean,
): TranslateHint | undefined {
  return compare(degree, target.d) ?? checkLength(target, isLong, lengthsCount)
}
