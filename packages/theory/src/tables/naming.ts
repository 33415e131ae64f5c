/*
 * Lists the namings with their note names and accidental signs.
 */
import type { CatalogNaming } from '../types'

const signs = { sharp: '♯', flat: '♭' }

/**
 * The seven names follow the order of NATURAL_LETTERS, because pitchClassName reads them by that
 * index. The degree-based namings leave the list empty.
 */
export const naming: CatalogNaming[] = [
  {
    id: 'solfege',
    kind: 'pitch-class',
    names: ['Do', 'Re', 'Mi', 'Fa', 'Sol', 'La', 'Si'],
    ...signs,
    defaultLocale: 'tr',
    status: 'approved',
  },
  {
    id: 'letters',
    kind: 'pitch-class',
    names: ['C', 'D', 'E', 'F', 'G', 'A', 'B'],
    ...signs,
    defaultLocale: 'en',
    status: 'approved',
  },
  { id: 'numbers', kind: 'degree', names: [], ...signs, defaultLocale: null, status: 'approved' },
  {
    id: 'makam',
    kind: 'scale-degree-names',
    names: [],
    ...signs,
    defaultLocale: null,
    status: 'proposal',
  },
]
