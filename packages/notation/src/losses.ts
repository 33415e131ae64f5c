/**
 * Names what a staff cannot write exactly and holds the texts that say so in two languages. Layout
 * code collects the short codes in a set, and the finished model carries the rows looked up by
 * them. The table must have a row for each code of the union and no others, which the compiler
 * checks.
 */
export type StaffLossCode =
  | 'chord-length-mismatch'
  | 'overlap-truncated'
  | 'fine-cents'
  | 'swing'
  | 'aeu-approx'
  | 'auto-beams-ties'

interface LossTexts {
  /**
   * Must equal the key of its row: the type accepts any code here, so the compiler does not notice
   * a mix-up.
   */
  code: StaffLossCode
  /** The key of its text among the interface texts. */
  key: string
  tr: string
  en: string
}

/** What the staff cannot show exactly. */
export const STAFF_LOSSES = {
  'chord-length-mismatch': {
    code: 'chord-length-mismatch',
    key: 'staff.loss.chordLengthMismatch',
    tr: 'Aynı anda başlayan farklı uzunluktaki taşlar dizekte tek uzunlukla yazıldı.',
    en: 'Simultaneous tiles of different lengths are written with a single duration on the staff.',
  },
  'overlap-truncated': {
    code: 'overlap-truncated',
    key: 'staff.loss.overlapTruncated',
    tr: 'Üst üste binen taşlar dizekte bir sonraki sese kadar kısaltıldı.',
    en: 'Overlapping tiles are shortened up to the next onset on the staff.',
  },
  'fine-cents': {
    code: 'fine-cents',
    key: 'staff.loss.fineCentsLost',
    tr: 'İnce perde sapması (fine_cents) dizek yazımında gösterilemez.',
    en: 'Fine pitch offset (fine_cents) cannot be represented in staff notation.',
  },
  swing: {
    code: 'swing',
    key: 'staff.loss.swingNotatedAsText',
    tr: 'Swing nota değerlerini değiştirmez; yazılı not olarak belirtilir.',
    en: 'Swing does not alter note values; it is indicated as a performance text.',
  },
  'aeu-approx': {
    code: 'aeu-approx',
    key: 'staff.loss.aeuApprox',
    tr: 'Tabloda tam karşılığı olmayan koma sapması en yakın AEU işaretiyle yazıldı.',
    en: 'A comma deviation without an exact AEU accidental was written with the nearest sign.',
  },
  'auto-beams-ties': {
    code: 'auto-beams-ties',
    key: 'staff.loss.autoBeamsAndTies',
    tr: 'Kiriş ve bağ otomatiktir.',
    en: 'Beams and ties are automatic.',
  },
} as const satisfies Record<StaffLossCode, LossTexts>

/**
 * Derived from the table, so its texts are literal types and a new row joins the union by itself.
 */
export type StaffLoss = (typeof STAFF_LOSSES)[StaffLossCode]
