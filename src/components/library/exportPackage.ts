import {
  type Piece,
  pieceFileName,
  serializePieceJson,
  utf8Encode,
  writeMidiFile,
  writeZip,
  type ZipEntry,
} from '@tuvo/kiremo'
import { layoutStaff } from '@tuvo/notation'
import type { Locale } from '@tuvo/theory'

interface LossTexts {
  title: string
  piece: string
  code: string
  json: string
  wav: string
  staff: string
  noStaff: string
}

const texts: Record<Locale, LossTexts> = {
  tr: {
    title: 'Dışa aktarma kayıp notu',
    piece: 'Parça',
    code: 'Öğrenci kodu',
    json: "JSON (.kiremo.json): Ravelo'nun kendi dosyasıdır, kayıpsızdır. Derece, renk ve nota adı dosyada saklanmaz; perde ve adımdan yeniden türetilir.",
    wav: "WAV (.wav): Ses, Ravelo'nun kendi sesiyle üretilir (üçgen dalga, kısık ana düzey); enstrüman ve söz bilgisi taşınmaz.",
    staff: 'Dizek (.svg):',
    noStaff: 'Dizek (.svg): Bu basamakta ya da perde sisteminde dizek kapalıdır; pakete eklenmedi.',
  },
  en: {
    title: 'Export loss note',
    piece: 'Piece',
    code: 'Student code',
    json: "JSON (.kiremo.json): Ravelo's own file, lossless. Degree, color and note name are not stored; they are derived again from pitch and step.",
    wav: "WAV (.wav): Audio is rendered with Ravelo's own voice (triangle wave, low master level); instrument and lyric data are not carried.",
    staff: 'Staff (.svg):',
    noStaff:
      'Staff (.svg): The staff is off at this level or pitch system; it was not added to the package.',
  },
}

function lossBlock(piece: Piece, language: Locale, hasStaff: boolean): string[] {
  const { title, piece: pieceWord, code, json, wav, staff, noStaff } = texts[language]
  const midi = writeMidiFile(piece).losses.map((loss) => `MIDI (.mid): ${loss[language]}`)
  const staffLosses = hasStaff
    ? [staff, ...layoutStaff(piece).losses.map((loss) => `  - ${loss[language]}`)]
    : [noStaff]
  return [
    `Tuvo Ravelo · ${title}`,
    `${pieceWord}: ${piece.title}`,
    `${code}: ${piece.authorCode ?? '-'}`,
    '',
    json,
    ...midi,
    wav,
    ...staffLosses,
  ]
}

/** What each format of the package leaves out, in both languages. */
export function exportLossNote(piece: Piece, hasStaff: boolean): string {
  const [turkish, english] = (['tr', 'en'] as const).map((language) =>
    lossBlock(piece, language, hasStaff),
  )
  return [...turkish, '', '---', '', ...english, ''].join('\n')
}

/** The piece in every format, with the note on what they lose. */
export function exportPackageZip(
  piece: Piece,
  wav: Uint8Array | undefined,
  staffSvg: string | null,
): Uint8Array<ArrayBuffer> {
  const file = (ending: string | undefined, data: Uint8Array): ZipEntry => ({
    name: pieceFileName(piece, ending),
    data,
  })
  const note = {
    name: 'kayip-notu.txt',
    data: utf8Encode(exportLossNote(piece, staffSvg !== null)),
  }
  return writeZip([
    file(undefined, utf8Encode(serializePieceJson(piece))),
    file('.mid', writeMidiFile(piece).bytes),
    ...(wav ? [file('.wav', wav)] : []),
    ...(staffSvg === null ? [] : [file('.svg', utf8Encode(staffSvg))]),
    note,
  ])
}
