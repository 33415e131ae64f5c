/*
 * Builds a file name from author code, title and ending, with a fixed word where no title is left.
 */
import { UNTITLED } from '../piece/untitled'

interface Named {
  title?: string
  authorCode?: string | null
  author_code?: string | null
}

const UNTITLED_FILE = 'parca'

/** A name that every file system takes, such as "ABC-12_Benim-Şarkım.kiremo.json". */
export function pieceFileName(piece: Named, extension = '.kiremo.json'): string {
  const title = piece.title?.trim() ?? ''
  // The second trim must follow the removal of signs: "? a" becomes " a" and then "a", where it
  // would otherwise give "-a".
  const safeTitle = (title === UNTITLED ? '' : title)
    .replace(/[\\/:*?"<>|]+/g, '')
    .trim()
    .replace(/\s+/g, '-')
  const author = (piece.authorCode ?? piece.author_code ?? '').replace(/[^A-Za-z0-9_-]/g, '')
  const name = safeTitle || UNTITLED_FILE
  const ending = extension.startsWith('.') ? extension : `.${extension}`
  return (author ? `${author}_${name}` : name) + ending
}
