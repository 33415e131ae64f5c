/** The setting that says that nothing is left to bring over. */
export const LEGACY_IMPORTED = 'legacyImported'

export const legacyKeys = {
  pieces: 'tuvo-ravelo-parcalar',
  draft: 'tuvo-ravelo-taslak',
  dictation: 'tuvo-ravelo-dikte-seti',
}
