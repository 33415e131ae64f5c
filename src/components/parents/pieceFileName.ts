/** A name that every computer takes. Without a usable title the piece is called "parca". */
export function childPieceFileName(studentCode: string, { title }: { title: string }): string {
  const name = title.replace(/[^A-Za-z0-9_-]+/g, '-').replace(/^-+|-+$/g, '')
  return `${studentCode}_${name || 'parca'}.kiremo.json`
}
