/*
 * Checks how a fragment splits into route and seed.
 */
import { expect, it } from 'vitest'
import { parseRoute } from './parseRoute'

// Only oyun and dikte take a seed, and only from digits, so x7 gives none. A first part containing
// "=" is a sign-in answer and leads to giris.
it.each([
  ['#yol/hafta-03?adim=2', 'yol', undefined],
  ['#giris?kod=1', 'giris', undefined],
  ['#dikte?ders=03&adim=2', 'dikte', undefined],
  ['#dikte/123?ders=03&adim=2', 'dikte', 123],
  ['#oyun/7', 'oyun', 7],
  ['#oyun/x7', 'oyun', undefined],
  ['#menu/7', 'menu', undefined],
  ['#giris#access_token=a.b/c', 'giris', undefined],
  ['#access_token=a.b/c&type=signup', 'giris', undefined],
  ['#error=access_denied&error_code=otp_expired', 'giris', undefined],
  ['#', 'yol', undefined],
  ['', 'yol', undefined],
])('%s leads to %s with the seed %s', (hash, route, seed) => {
  expect(parseRoute(hash)).toEqual({ route, seed })
})
