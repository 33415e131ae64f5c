/** Tunes for the games that play the child's own ones, until there are some. */
export const STARTER_TUNES = {
  walk: [1, 2, 3, 2, 1, 2, 3, 5],
  rise: [1, 1, 5, 5, 6, 6, 5, 5],
  wave: [3, 2, 1, 2, 3, 3, 3, 3],
  home: [5, 3, 5, 3, 2, 3, 2, 1],
}
