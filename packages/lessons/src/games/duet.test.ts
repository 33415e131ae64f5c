/*
 * Lists duet games with the messages their check should give, from a game with no fault to one
 * that breaks three rules at once.
 */
import { testRules } from './testRules'

/**
 * Leaves out 8, so the question [1, 8] below counts as off the level.
 */
const satir = [1, 2, 3, 4, 5]

testRules(
  [
    [{ kind: 'duet', degrees: [1, 3, 5], rounds: 2 }, []],
    [
      { kind: 'duet', degrees: [1, 1, 3], rounds: 2 },
      ['duet degrees tekrarsız olmalı', 'duet degrees endOn dışında en az iki derece içermeli'],
    ],
    [
      {
        kind: 'duet',
        degrees: [1, 3],
        rounds: 3,
        questions: [
          [1, 8],
          [3, 2, 1],
        ],
      },
      [
        'duet derecesi basamakta yok',
        'duet questions sayısı rounds olmalı',
        'duet sorusu ev sesiyle (endOn) bitmemeli: cevap çözülecek bir şey bulsun',
      ],
    ],
  ],
  satir,
)
