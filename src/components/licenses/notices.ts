/** An outside package or font that comes with the app. */
export interface NoticePackage {
  name: string
  version: string
  license: string
  kind: 'code' | 'font'
  /** Part of the app's own files, or of the offline cache's worker. */
  origin: 'bundle' | 'build'
  copyright: string | null
  author: string | null
  repository: string | null
  homepage: string | null
  texts: { label: string; id: string }[]
}

export interface NoticesRecord {
  packages: NoticePackage[]
  /** Licence texts by their id; packages with the same text share it. */
  texts: Record<string, string>
}

/** The font that the staff's note symbols are drawn with. */
export const NOTATION_FONT_PACKAGE = '@vexflow-fonts/bravura'

function searchText(notice: NoticePackage): string {
  const { name, version, license, kind, copyright } = notice
  return [name, version, license, kind, copyright ?? ''].join(' ').toLowerCase()
}

/** The packages in which every word of the search occurs. */
export function filterPackages(packages: NoticePackage[], search: string): NoticePackage[] {
  const words = search.toLowerCase().split(/\s+/)
  return packages.filter((notice) => {
    const text = searchText(notice)
    return words.every((word) => text.includes(word))
  })
}
