/*
 * Tests scene acceptance with two dials. Rain taking only slow leaves 1 x 2 = 2 combinations;
 * adding only low leaves 1 x 1 = 1, one too few.
 */
import { testRules } from './testRules'

const rain = { id: 'rain', accept: { speed: ['slow'] } }
const party = { id: 'party', accept: { speed: ['fast'] } }
const hill = { id: 'hill', accept: { height: ['high'] } }
const story = {
  kind: 'story',
  degrees: [1, 2, 3, 4],
  dials: ['speed', 'height'],
  scenes: [rain, party, hill],
}

testRules([
  [story, []],
  [
    { ...story, scenes: [{ ...rain, accept: { speed: ['slow'], height: ['low'] } }, party, hill] },
    ['story rain: en az iki kabul edilen birleşim olmalı'],
  ],
  [
    { ...story, scenes: [rain, party, { id: 'hill', accept: { dir: ['up'] } }] },
    ['story hill: accept dials dışında'],
  ],
])
