import type { CatalogUsul } from '../types'

const unwritten: Pick<CatalogUsul, 'strokes' | 'status' | 'note'> = {
  strokes: [],
  status: 'todo',
  note: 'The strokes are not written yet.',
}

export const usul: CatalogUsul[] = [
  { id: 'aksak-9', names: { tr: 'Aksak', en: 'Aksak' }, cycle: 'c9', ...unwritten },
  { id: 'sofyan', names: { tr: 'Sofyan', en: 'Sofyan' }, cycle: null, ...unwritten },
  { id: 'semai', names: { tr: 'Semai', en: 'Semai' }, cycle: null, ...unwritten },
]
