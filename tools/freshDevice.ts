// Browser tests share one browser: each file begins on a device on which nothing is stored. Stores read
// what is there as soon as they are imported, so this can't wait for the first test.
import { deleteDB } from 'idb'

localStorage.clear()
await deleteDB('tuvo-ravelo')
