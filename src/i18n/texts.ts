import type { Locale } from '@tuvo/theory'

export interface TextTree {
  [key: string]: string | TextTree
}

/** The base is all that the first screens read; the bundles belong to those that come later. */
export type TextPart = 'base' | 'bundles'

const files = {
  tr: { base: () => import('./texts/tr.json'), bundles: () => import('./texts/tr.bundles.json') },
  en: { base: () => import('./texts/en.json'), bundles: () => import('./texts/en.bundles.json') },
}

/** Puts Zunu's lines that call for a game among his others, from the texts of each game. */
function withGameLines(bundles: TextTree): TextTree {
  const lines = Object.values(bundles).map((bundle) => (bundle as TextTree).say)
  return { ...bundles, yol: { say: Object.assign({}, ...lines) } }
}

export async function loadTexts(language: Locale, part: TextPart): Promise<TextTree> {
  const { default: texts } = await files[language][part]()
  return part === 'bundles' ? withGameLines(texts) : texts
}
