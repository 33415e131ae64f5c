import { isStudentCode } from '@tuvo/lessons'

/** Reads a list with one code a line. Lines that are no code are counted, so that somebody tells. */
export function parseStudentCodes(text: string): { codes: string[]; skipped: number } {
  const lines = text
    .split(/\r?\n/)
    .map((line) => line.trim())
    .filter(Boolean)
  const codes = lines.filter(isStudentCode)
  return { codes: [...new Set(codes)], skipped: lines.length - codes.length }
}
