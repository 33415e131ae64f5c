import { expect, it } from 'vitest'
import { messageFromChange } from './changes'
import { PresenceCounter } from './presence'

const there = (...refs: string[]) => ({ metas: refs.map((phx_ref) => ({ phx_ref })) })
const hello = (studentCode: string) => ({ t: 'hello', studentCode })
const bye = (studentCode: string) => ({ t: 'bye', studentCode })

it('takes leave of a student only with the last connection', () => {
  const presence = new PresenceCounter()
  expect(presence.replace({ a1: there('1'), b2: there('2') })).toEqual([hello('a1'), hello('b2')])
  expect(presence.change({ joins: { a1: there('3') }, leaves: { b2: there('2') } })).toEqual([
    hello('a1'),
    bye('b2'),
  ])
  expect(presence.change({ leaves: { a1: there('1') } })).toEqual([])
  expect(presence.replace({ c3: there('4') })).toEqual([hello('c3'), bye('a1')])
  expect(presence.change('anything')).toEqual([])
})

it.each([
  ['UPDATE activities', { id: 'x', closed_at: '2026-09-01' }, { t: 'close', activityId: 'x' }],
  ['UPDATE activities', { id: 'x', closed_at: null }, null],
  ['INSERT activities', { id: 'x', kind: 'wave', payload: {} }, null],
  [
    'INSERT activity_results',
    { activity_id: 'x', payload: { studentCode: 'a1', percents: [100] } },
    { t: 'result', activityId: 'x', studentCode: 'a1', percents: [100] },
  ],
  [
    'INSERT activity_results',
    { activity_id: 'x', payload: { studentCode: 'a1', percents: Array(13).fill(1) } },
    null,
  ],
  ['INSERT activity_results', { payload: { studentCode: 'a1', percents: [1] } }, null],
  ['INSERT homework', { id: 'x' }, null],
])('%s of %j means %j', (change, record, message) => {
  const [type, table] = change.split(' ')
  expect(messageFromChange({ data: { table, type, record } })).toEqual(message)
})
