import type bundles from './texts/tr.bundles.json'
import type base from './texts/tr.json'

type Bundles = typeof bundles

type KeysOf<Tree, Stem extends string = ''> = {
  [Name in keyof Tree & string]: Tree[Name] extends string
    ? `${Stem}${Name}`
    : KeysOf<Tree[Name], `${Stem}${Name}.`>
}[keyof Tree & string]

/** Zunu's lines that call for a game come with the game's texts, and have keys like his others. */
type GameLine<Bundle = Bundles[keyof Bundles]> = Bundle extends { say: infer Lines }
  ? `yol.say.${keyof Lines & string}`
  : never

type WithoutPlural<Key> = Key extends `${infer Stem}_${'one' | 'other'}` ? Stem : Key

/** The key of a text. A misspelt one doesn't compile. */
export type TextKey = WithoutPlural<KeysOf<typeof base> | KeysOf<Bundles> | GameLine>

/** The texts under a stem: "duplicated" and its like for "library.msg". */
export type TextName<Stem extends string, Key = TextKey> = Key extends `${Stem}.${infer Name}`
  ? Name
  : never

export type TextValues = Record<string, string | number | null | undefined>

/** A text kept as its key and values, so that it follows a change of language. */
export interface TextMessage {
  key: TextKey
  values?: TextValues
}

/** What `useTranslation` hands out, for functions that say something. */
export type Translate = (key: TextKey, values?: TextValues) => string
