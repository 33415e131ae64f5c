import { cutText } from '@tuvo/kiremo'
import type { TextMessage, TextValues } from '../../i18n'
import type { FileImportError, ImportedFile } from '../../library/importFile'

/** What happened, as keys of texts, so that it follows a change of language. */
export interface LibraryMessage extends TextMessage {
  kind: 'ok' | 'error'
  /** More lines, such as what had to be left out. */
  more?: TextMessage[]
}

const errorKeys = {
  json: 'json',
  'not-kiremo': 'notKiremo',
  'too-new': 'tooNew',
  schema: 'schema',
  'too-large': 'tooLarge',
  convert: 'convert',
  storage: 'storage',
  'midi-invalid': 'midiInvalid',
  'midi-polyphonic': 'midiPolyphonic',
  'midi-empty': 'midiEmpty',
  zip: 'zip',
  'zip-no-piece': 'zipNoPiece',
  'zip-too-many': 'zipTooMany',
} as const satisfies Record<FileImportError['kind'], string>

const MAX_DETAIL = 200

/** A damaged file can be wrong in thousands of places; the first of them tell enough. */
function shortened(detail: string): string {
  return detail.length > MAX_DETAIL ? `${cutText(detail, MAX_DETAIL)}…` : detail
}

export function importErrorMessage(error: FileImportError): LibraryMessage {
  const stats = 'stats' in error ? error.stats : undefined
  return {
    kind: 'error',
    key: `library.import.error.${errorKeys[error.kind]}`,
    values: { detail: shortened(error.message ?? ''), ...stats },
  }
}

/** Says how many stones stayed behind, where some did. */
function droppedLine(outOfScale: number, microtonal = 0, overflow = 0): TextMessage[] {
  if (outOfScale + microtonal + overflow === 0) return []
  return [{ key: 'library.import.midiDropped', values: { outOfScale, microtonal, overflow } }]
}

export function importOutcomeMessage(file: ImportedFile): LibraryMessage {
  const said = (
    key: 'done' | 'zipDone' | 'midiDone',
    values: TextValues,
    more: LibraryMessage['more'] = [],
  ): LibraryMessage => ({ kind: 'ok', key: `library.import.${key}`, values, more })
  if (file.kind === 'json') return said('done', { title: file.title }, droppedLine(file.skipped))
  if (file.kind === 'zip') {
    const names = shortened(file.failedNames.join(', '))
    const failed: TextMessage[] = names
      ? [{ key: 'library.import.zipFailed', values: { names } }]
      : []
    return said('zipDone', { count: file.count }, [...failed, ...droppedLine(file.skipped)])
  }
  const { title, stats, warnings } = file
  return said('midiDone', { title, imported: stats.imported }, [
    ...droppedLine(stats.outOfScale, stats.microtonal, stats.overflow),
    ...warnings.map((warning): TextMessage => ({ key: `library.import.midiWarn.${warning}` })),
  ])
}
