import type { StepKind } from '@tuvo/lessons'
import { type IkonKey, iconForGlyph, ikonlar } from '../../components/ikon'
import { games, isGame } from '../games'
import type { GameKind } from '../kit/types'

const toolIcons: Record<Exclude<StepKind, GameKind>, IkonKey> = {
  listen: 'duy',
  pad: 'pad',
  grid: 'pad',
  dizek: 'yazi',
  dictation: 'yazi',
  dictation_set: 'yazi',
  body: 'ritim',
  class: 'ogretmen',
  read: 'odev',
  example: 'dinle',
  home_game: 'ev',
}

/** The icon of a kind of step; some games have none. */
export function iconOfKind(kind: StepKind): IkonKey | undefined {
  return isGame(kind) ? games[kind].icon : toolIcons[kind]
}

/** The icon for a glyph from older packs. Without one, it is that of the kind of step or game. */
export function iconKeyFor(glyph: string | null | undefined, kind: StepKind): IkonKey {
  return iconForGlyph(glyph) ?? iconOfKind(kind) ?? 'nota'
}

interface SahneIkonProps {
  /** A glyph from older lesson material. */
  icon?: string | null
  /** The kind of a step, a tool or a game. */
  kind: StepKind
}

/** The icon of a lesson step. */
export function SahneIkon({ icon, kind }: SahneIkonProps) {
  const Icon = ikonlar[iconKeyFor(icon, kind)]
  return <Icon />
}
