import { expect, it } from 'vitest'
import { parseCloudConfig } from './config'

it.each([
  ['https://base.example///', ' 12345678 ', 'https://base.example'],
  [' http://localhost:54321/ ', '12345678', 'http://localhost:54321'],
  ['http://[::1]:1', '12345678', 'http://[::1]:1'],
  ['http://192.168.1.5', '12345678', undefined],
  ['http://127.0.0.2', '12345678', undefined],
  ['ftp://localhost', '12345678', undefined],
  ['base.example', '12345678', undefined],
  ['https://base.example', ' 1234567 ', undefined],
  [undefined, undefined, undefined],
])('takes the address %s with the key %s as %s', (url, key, expected) => {
  expect(parseCloudConfig(url, key)?.url).toBe(expected)
})
