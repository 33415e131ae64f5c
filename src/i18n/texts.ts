import type { Locale } from '@tuvo/theory'
import turkish from './texts/tr.json'

export interface TextTree {
  [key: string]: string | TextTree
}

interface TextFile {
  base: TextTree & { yol: { say: TextTree } }
  bundles: Record<string, TextTree>
}

/** One tree of all texts. The lines that call for a game also stand among Zunu's other lines. */
export function textTree({ base, bundles }: TextFile): TextTree {
  const gameLines = Object.values(bundles).map((bundle) => bundle.say as TextTree | undefined)
  const say = Object.assign({}, base.yol.say, ...gameLines)
  return { ...base, ...bundles, yol: { ...base.yol, say } }
}

/** Turkish comes with the main program, since it also fills gaps; English when it is asked for. */
export async function loadTexts(language: Locale): Promise<TextTree> {
  return textTree(language === 'en' ? (await import('./texts/en.json')).default : turkish)
}
