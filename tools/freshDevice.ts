// Browser tests share one browser: each file begins on a device on which nothing is stored.
import { deleteDB } from 'idb'
import { beforeAll } from 'vitest'

beforeAll(async () => {
  localStorage.clear()
  await deleteDB('tuvo-ravelo')
})
