import { describe, expect, it } from 'vitest'
import type { LessonPack } from '../pack'
import {
  activityItemCount,
  homeGameSettingsFromActivity,
  type LiveActivity,
  stepFromActivity,
} from './activity'
import { chunkCards } from './cards'
import { JOIN_CODE_PATTERN, joinCodeFromBytes, normalizeJoinCode } from './classCode'
import {
  EMPTY_INBOX,
  lessonNews,
  markInboxOpened,
  markInboxSubmitted,
  reduceStudentInbox,
} from './inbox'
import { activityLabel, lessonPackActivity } from './label'
import { type LiveMessage, liveActivitySchema, parseLiveMessage } from './message'
import { EMPTY_TEACHER_LIVE, reduceTeacherLive } from './teacher'

const homeGame = (id: string, rounds = 3): LiveActivity => ({
  id,
  sentAt: 0,
  kind: 'home_game',
  payload: { rounds, level: 'kutu', scaleId: 'major' },
})
const sent = (id: string): LiveMessage => ({ t: 'activity', activity: homeGame(id) })
const result = (activityId: string, percents: (number | null)[]): LiveMessage => ({
  t: 'result',
  activityId,
  studentCode: 'a1',
  percents,
})

describe('what is accepted as a message', () => {
  const game = (payload: object) => ({
    t: 'activity',
    activity: { ...homeGame('x'), payload: { ...homeGame('x').payload, ...payload } },
  })
  const piece = (title: string, file: unknown) => ({
    t: 'activity',
    activity: { id: 'x', sentAt: 0, kind: 'piece', payload: { title, file } },
  })
  it.each([
    [true, { t: 'hello', studentCode: 'A-1_b' }],
    [true, { t: 'ping', extra: 1 }],
    [true, game({})],
    [true, result('x', [100, null, 0])],
    [false, { t: 'hello', studentCode: 'a'.repeat(21) }],
    [false, { t: 'hello', studentCode: 'a 1' }],
    [false, { t: 'wave' }],
    [false, null],
    [false, game({ rounds: 0 })],
    [false, game({ rounds: 11 })],
    [false, game({ level: 'tamkoma' })],
    [false, game({ scaleId: 'rast' })],
    [false, result('x', [])],
    [false, result('x', Array(13).fill(1))],
    [false, result('x', [100.5])],
    [false, result('x', [-1])],
    [false, piece('Parça', { format: 'other' })],
  ])('%s: %j', (isAccepted, message) => {
    expect(parseLiveMessage(message) !== null).toBe(isAccepted)
  })
})

describe('the teacher', () => {
  const after = (...messages: LiveMessage[]) =>
    messages.reduce(reduceTeacherLive, EMPTY_TEACHER_LIVE)

  it('keeps the latest answers of a student, in the place of the activity', () => {
    const state = after(sent('a'), sent('b'), result('a', [0]), sent('a'), result('a', [100]))
    expect(state.activities.map(({ activity }) => activity.id)).toEqual(['b', 'a'])
    expect(state.activities[1]!.results).toEqual(new Map([['a1', [100]]]))
  })

  it('takes no answers to what is closed or unknown', () => {
    const state = after(sent('a'), { t: 'close', activityId: 'a' })
    for (const late of [
      result('a', [1]),
      result('x', [1]),
      { t: 'close', activityId: 'a' } as const,
    ])
      expect(reduceTeacherLive(state, late)).toBe(state)
  })

  it('knows who is there', () => {
    const hello = (studentCode: string): LiveMessage => ({ t: 'hello', studentCode })
    const state = after(hello('a'), hello('b'), hello('a'), { t: 'bye', studentCode: 'a' })
    expect(state.online).toEqual(new Set(['b']))
  })
})

describe('the student', () => {
  it('finds what came first below what came later, and nothing twice', () => {
    const inbox = [sent('c'), sent('b'), sent('a'), sent('new')].reduce(
      reduceStudentInbox,
      EMPTY_INBOX,
    )
    expect(inbox.map(({ activity }) => activity.id)).toEqual(['new', 'a', 'b', 'c'])
    const closed = reduceStudentInbox(markInboxSubmitted(inbox, 'b'), {
      t: 'close',
      activityId: 'b',
    })
    expect(closed[2]).toMatchObject({ closed: true, submitted: true, isNew: false })
    expect(reduceStudentInbox(closed, sent('b'))).toBe(closed)
    for (const id of ['b', 'unknown']) {
      expect(markInboxOpened(closed, id)).toBe(closed)
      expect(reduceStudentInbox(closed, { t: 'close', activityId: id })).toBe(closed)
    }
  })
})

describe('whoever still plays', () => {
  const at = (sentAt: number): LiveMessage => ({
    t: 'activity',
    activity: { ...homeGame(`${sentAt}`), sentAt },
  })
  const close = (sentAt: number): LiveMessage => ({ t: 'close', activityId: `${sentAt}` })

  it.each([
    [null, []],
    // An older one may arrive later, for a child who comes back to the lesson.
    [null, [at(1)]],
    ['newer', [at(3)]],
    ['newer', [close(2), at(3)]],
    [null, [at(3), close(3)]],
    ['closed', [at(3), close(3), close(2)]],
  ])('is told that there is %s after %j', (news, messages) => {
    const playing = markInboxOpened(reduceStudentInbox(EMPTY_INBOX, at(2)), '2')
    const inbox = messages.reduce(reduceStudentInbox, playing)
    expect([lessonNews(inbox, '2'), lessonNews(inbox, null)]).toEqual([news, null])
  })
})

describe('a tablet with an older app than its teacher', () => {
  const text = { tr: 'Say', en: 'Count' }
  const readStep = (step: object) => {
    const payload = {
      ...{ course: 'c', week: 1, title: text, level: 'of later', scaleId: 'major' },
      ...{ stepIndex: 4, stepCount: 14, step, later: true },
    }
    const read = liveActivitySchema.safeParse({ id: 'x', sentAt: 0, kind: 'lesson_pack', payload })
    return read.success ? stepFromActivity(read.data) : undefined
  }

  it.each([
    [
      { kind: 'home_game', rounds: 3, minutes: 99, later: 1 },
      { kind: 'home_game', rounds: 3 },
    ],
    [
      { kind: 'task', text, tool: 'game', game: { kind: 'later' } },
      { kind: 'task', text },
    ],
    // The tablet can't read the rest, and plays the step of its own pack.
    [{ kind: 'later', text }, { kind: 'task' }],
    [{ kind: 'example', file: { format: 'kiremo', version: '9.0.0' } }, { kind: 'task' }],
    [{ kind: 'home_game', rounds: 99 }, { kind: 'task' }],
  ])('gets %j as %j', (sent, read) => {
    expect(readStep(sent)).toEqual(read)
  })
})

describe('a step of a week', () => {
  const pack = {
    course: 'c',
    week: 3,
    title: { tr: 'Üç', en: 'Three' },
    level: 'tamkoma',
    scaleId: 'rast',
    steps: [
      { kind: 'task', text: { tr: 'Dinle', en: 'Listen' } },
      { kind: 'home_game', rounds: 4 },
    ],
  } as LessonPack
  const activity = (step: number) =>
    ({ ...lessonPackActivity(pack, step)!, id: 'x', sentAt: 0 }) as LiveActivity

  it('carries what its game needs', () => {
    expect(lessonPackActivity(pack, 2)).toBeNull()
    expect(homeGameSettingsFromActivity(activity(0))).toBeNull()
    expect(activityItemCount(activity(0))).toBe(0)
    expect(homeGameSettingsFromActivity(activity(1))).toEqual({
      rounds: 4,
      level: 'kutu',
      scaleId: 'major',
    })
    expect(activityLabel(activity(1), 'en')).toEqual({
      kindKey: 'live.kind.pack_home_game',
      name: 'Three',
      step: { index: 2, count: 2 },
    })
  })
})

it('makes class codes that can be typed', () => {
  expect(joinCodeFromBytes(Uint8Array.of(0, 1, 25, 26, 33, 34, 7))).toBe('ABZ29A')
  expect(() => joinCodeFromBytes(new Uint8Array(5))).toThrow()
  expect(normalizeJoinCode(' abc234 ')).toMatch(JOIN_CODE_PATTERN)
  for (const typed of ['tıklam', 'TİKLAM', 'tiklam'])
    expect(normalizeJoinCode(typed)).toBe('TIKLAM')
  expect('ABC134').not.toMatch(JOIN_CODE_PATTERN)
})

it('fills page after page with cards', () => {
  expect(chunkCards([...Array(17).keys()], 8).map((page) => page.length)).toEqual([8, 8, 1])
  expect(chunkCards([], 8)).toEqual([])
  for (const perPage of [0, 2.5]) expect(() => chunkCards([1], perPage)).toThrow()
})
