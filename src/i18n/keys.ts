import type { ParseKeys } from 'i18next'
import type turkish from './texts/tr.json'

type Base = typeof turkish.base
type Bundles = typeof turkish.bundles
type GameBundle = Bundles[Exclude<keyof Bundles, 'ek' | 'odev' | 'mm'>]

/** All texts as the screens see them: the lines of the games stand among Zunu's own. */
interface Texts extends Omit<Base, 'yol'>, Bundles {
  yol: Omit<Base['yol'], 'say'> & {
    say: Base['yol']['say'] & Record<GameLine<GameBundle>, string>
  }
}

type GameLine<Bundle> = Bundle extends { say: infer Lines } ? keyof Lines : never

declare module 'i18next' {
  interface CustomTypeOptions {
    resources: { translation: Texts }
    nsSeparator: false
    strictKeyChecks: true
  }
}

/** The key of a text. A misspelt one doesn't compile. */
export type TextKey = ParseKeys

/** The texts under a stem: "duplicated" and its like for "library.msg". */
export type TextName<Stem extends string, Key = TextKey> = Key extends `${Stem}.${infer Name}`
  ? Name
  : never

export type TextValues = Record<string, string | number | undefined>

/** A text kept as its key and values, so that it follows a change of language. */
export interface TextMessage {
  key: TextKey
  values?: TextValues
}

/** What `useTranslation` hands out, for functions that say something. */
export type Translate = (key: TextKey, values?: TextValues) => string
