import { type ComponentType, lazy } from 'react'
import type { IkonKey } from '../../components/ikon'
import type { GameKind, GameProps } from '../kit/types'

/**
 * When a game plays the tune of its step: only when asked, also at its beginning, or also as help
 * for a child who does nothing.
 */
type TunePlays = 'when asked' | 'at first' | 'at first and as help'

interface Game<Kind extends GameKind> {
  load: () => Promise<unknown>
  /** Loaded on first use. */
  Screen: ComponentType<GameProps<Kind>>
  /** A game without an icon shows a note, and counts as something to get to know. */
  icon: IkonKey | undefined
  tunePlays: TunePlays
}

const game = <Kind extends GameKind>(
  load: () => Promise<{ default: ComponentType<GameProps<Kind>> }>,
  icon: IkonKey | undefined,
  tunePlays: TunePlays,
): Game<Kind> => ({ load, Screen: lazy(load), icon, tunePlays })

/** What the path knows of each kind of game besides its rules. */
export const games: { [Kind in GameKind]: Game<Kind> } = {
  anchor: game(() => import('./anchor/AnchorGame'), 'ev', 'when asked'),
  applause: game(() => import('./applause/ApplauseGame'), 'kivilcim', 'when asked'),
  arrows: game(() => import('./arrows/ArrowsGame'), 'ciz', 'when asked'),
  beat: game(() => import('./beat/BeatGame'), 'ritim', 'when asked'),
  bridge: game(() => import('./bridge/BridgeGame'), 'kur', 'when asked'),
  canon: game(() => import('./canon/CanonGame'), 'kulak', 'at first'),
  chat: game(() => import('./chat/ChatGame'), undefined, 'when asked'),
  clap: game(() => import('./clap/ClapGame'), 'ritim', 'when asked'),
  climb: game(() => import('./climb/ClimbGame'), 'ciz', 'when asked'),
  conduct: game(() => import('./conduct/ConductGame'), 'ritim', 'when asked'),
  countin: game(() => import('./countin/CountinGame'), 'ritim', 'when asked'),
  dice: game(() => import('./dice/DiceGame'), 'kur', 'when asked'),
  draw: game(() => import('./draw/DrawGame'), 'ciz', 'when asked'),
  duet: game(() => import('./duet/DuetGame'), 'pad', 'at first'),
  echo: game(() => import('./echo/EchoGame'), 'kulak', 'at first and as help'),
  elevator: game(() => import('./elevator/ElevatorGame'), 'ciz', 'when asked'),
  ending: game(() => import('./ending/EndingGame'), 'ev', 'when asked'),
  form: game(() => import('./form/FormGame'), 'kur', 'when asked'),
  freeze: game(() => import('./freeze/FreezeGame'), 'kulak', 'when asked'),
  gap: game(() => import('./gap/GapGame'), 'soru', 'at first'),
  glide: game(() => import('./glide/GlideGame'), 'ciz', 'when asked'),
  group: game(() => import('./group/GroupGame'), 'kur', 'when asked'),
  hide: game(() => import('./hide/HideGame'), 'ara', 'at first'),
  hold: game(() => import('./hold/HoldGame'), 'ritim', 'when asked'),
  hunt: game(() => import('./hunt/HuntGame'), 'ara', 'when asked'),
  jigsaw: game(() => import('./jigsaw/JigsawGame'), 'kur', 'at first and as help'),
  ladder: game(() => import('./ladder/LadderGame'), 'kur', 'at first'),
  layers: game(() => import('./layers/LayersGame'), 'kur', 'when asked'),
  limp: game(() => import('./limp/LimpGame'), 'ritim', 'when asked'),
  lineup: game(() => import('./lineup/LineupGame'), 'kur', 'at first'),
  map: game(() => import('./map/MapGame'), 'ciz', 'when asked'),
  maze: game(() => import('./maze/MazeGame'), 'pad', 'at first'),
  medley: game(() => import('./medley/MedleyGame'), 'dinle', 'when asked'),
  mirror: game(() => import('./mirror/MirrorGame'), 'kulak', 'when asked'),
  mode: game(() => import('./mode/ModeGame'), 'kulak', 'at first'),
  moodsort: game(() => import('./moodsort/MoodsortGame'), 'kulak', 'when asked'),
  nest: game(() => import('./nest/NestGame'), 'ev', 'when asked'),
  newcolor: game(() => import('./newcolor/NewcolorGame'), 'kulak', 'when asked'),
  paint: game(() => import('./paint/PaintGame'), 'ciz', 'when asked'),
  pairs: game(() => import('./pairs/PairsGame'), 'esle', 'when asked'),
  pattern: game(() => import('./pattern/PatternGame'), 'kur', 'when asked'),
  program: game(() => import('./program/ProgramGame'), 'kur', 'when asked'),
  proof: game(() => import('./proof/ProofGame'), 'ara', 'when asked'),
  punct: game(() => import('./punct/PunctGame'), undefined, 'when asked'),
  rain: game(() => import('./rain/RainGame'), 'pad', 'at first'),
  rhythm: game(() => import('./rhythm/RhythmGame'), 'ritim', 'at first and as help'),
  sandwich: game(() => import('./sandwich/SandwichGame'), 'kur', 'when asked'),
  sightread: game(() => import('./sightread/SightreadGame'), 'yazi', 'when asked'),
  spot: game(() => import('./spot/SpotGame'), 'ara', 'at first and as help'),
  stage: game(() => import('./stage/StageGame'), 'sahne', 'when asked'),
  stamp: game(() => import('./stamp/StampGame'), 'yaz', 'when asked'),
  story: game(() => import('./story/StoryGame'), 'dinle', 'when asked'),
  swap: game(() => import('./swap/SwapGame'), 'esle', 'when asked'),
  swell: game(() => import('./swell/SwellGame'), 'ciz', 'when asked'),
  tempo: game(() => import('./tempo/TempoGame'), 'ritim', 'when asked'),
  tower: game(() => import('./tower/TowerGame'), 'kur', 'when asked'),
  trace: game(() => import('./trace/TraceGame'), 'ciz', 'when asked'),
  train: game(() => import('./train/TrainGame'), 'kur', 'when asked'),
  translate: game(() => import('./translate/TranslateGame'), 'yazi', 'when asked'),
  twin: game(() => import('./twin/TwinGame'), 'esle', 'when asked'),
  weather: game(() => import('./weather/WeatherGame'), 'kulak', 'when asked'),
}

export const isGame = (kind: string): kind is GameKind => kind in games
