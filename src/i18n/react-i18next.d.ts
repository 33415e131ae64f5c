// Stands before the library's own types (see "paths" in tsconfig.json): those check keys too, but
// with this many texts they cost the compiler seconds.
import type { i18n } from 'i18next'
import type { Translate } from './keys'

export * from '../../node_modules/react-i18next'
export function useTranslation(): { t: Translate; i18n: i18n }
