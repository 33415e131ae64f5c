/*
 * Checks that the path's addresses are read strictly and that those built for lessons, games and
 * classes can be read back.
 */
import { EMPTY_PROGRESS } from '@tuvo/lessons/progress'
import { describe, expect, it } from 'vitest'
import {
  guestReturnFromHash,
  guestStepHash,
  isHomeworkHash,
  lessonReturnFromHash,
  lessonReturnQuery,
  startHashFor,
  stepFromHash,
  stepHash,
  weekFromHash,
} from '.'

describe('the addresses of the path', () => {
  // A week has one or two digits and lies between 1 and 16, so 007, 0 and 17 open none.
  it.each([
    ['#yol/hafta-7', 7],
    ['yol/hafta-07?adim=2', 7],
    ['#yol/hafta-16', 16],
    ['#yol', undefined],
    ['#yol/hafta-007', undefined],
    ['#yol/hafta-0', undefined],
    ['#yol/hafta-17', undefined],
    ['#yol/hafta-7/', undefined],
  ])('%s opens week %s', (hash, week) => expect(weekFromHash(hash)).toBe(week))

  // Addresses count steps from 1 and the code from 0, so adim=09 is step 8.
  it.each([
    ['#yol/hafta-05?odev=1&adim=2', true, 1],
    ['#yol/hafta-05?odev=true&adim=09', false, 8],
    ['#yol/hafta-05?adim=0', false, undefined],
    ['#yol/hafta-05?adim=100', false, undefined],
    ['#yol/hafta-05?adim=x', false, undefined],
    ['#yol/hafta-05', false, undefined],
  ])('%s: homework %s, step %s', (hash, isHomework, step) => {
    expect(isHomeworkHash(hash)).toBe(isHomework)
    expect(stepFromHash(hash)).toBe(step)
  })

  it('lead from a game back to the lesson step', () => {
    expect(lessonReturnFromHash(`#dikte${lessonReturnQuery(3, 1)}`)).toEqual({ week: 3, step: 1 })
    expect(stepHash(3, 1)).toBe('#yol/hafta-03?adim=2')
    // Week and step must both be valid: 17 is past the last week, 0 is no step and 123 has too
    // many digits.
    const broken = ['ders=17&adim=1', 'ders=03&adim=0', 'ders=03', 'ders=3&adim=123', '']
    for (const query of broken) expect(lessonReturnFromHash(`#dikte?${query}`)).toBeUndefined()
  })

  it('lead from a step that a class plays back to its lesson, and nowhere else', () => {
    const hash = guestStepHash(5, 3, 'ders')
    expect([weekFromHash(hash), stepFromHash(hash)]).toEqual([5, 3])
    expect(guestReturnFromHash(hash)).toBe('#ders')
    // Only the names of the class screens are accepted, so an outside address in donus gives no
    // way back.
    expect(guestReturnFromHash('#yol/hafta-05?adim=4&donus=//x.org')).toBeUndefined()
  })

  // Pending homework goes before the next week, the lowest week first: 2 wins over 4. With all 16
  // weeks done, the path itself opens.
  it.each([
    [[], [], '#yol/hafta-01'],
    [[1], [], '#yol/hafta-02'],
    [[1, 2, 3, 4], [4, 2], '#yol/hafta-02?odev=1'],
    [Array.from({ length: 16 }, (_, index) => index + 1), [], '#yol'],
  ])('go on after the weeks %o with the homework %o at %s', (completed, homeworkPending, hash) => {
    expect(startHashFor({ ...EMPTY_PROGRESS, completed, homeworkPending })).toBe(hash)
  })
})
