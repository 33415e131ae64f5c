import type { PieceSummary } from '@tuvo/kiremo'

const LAST_WEEK = 32

/** The week that a title names, such as "h03_bahar", or else the id of what a lesson has saved. */
export function notebookWeek({ id, title }: Pick<PieceSummary, 'id' | 'title'>) {
  const named = /^h(\d\d)_/.exec(title.trim()) ?? /^ders-h(\d\d)/.exec(id)
  const week = Number(named?.[1] ?? 0)
  return week >= 1 && week <= LAST_WEEK ? week : undefined
}

export interface NotebookGroup {
  week: number | 'other'
  pieces: PieceSummary[]
}

/** The weeks in their order; the pieces of no week come last. */
export function notebookGroups(pieces: PieceSummary[]): NotebookGroup[] {
  const weekOf = (piece: PieceSummary) => notebookWeek(piece) ?? 'other'
  const weeks = [...new Set(pieces.map(weekOf))]
  const placeOf = (week: number | 'other') => (week === 'other' ? LAST_WEEK + 1 : week)
  return weeks
    .sort((a, b) => placeOf(a) - placeOf(b))
    .map((week) => ({ week, pieces: pieces.filter((piece) => weekOf(piece) === week) }))
}
