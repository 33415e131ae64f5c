import { type ComponentType, lazy } from 'react'
import type { GameKind, GameProps } from '../kit/types'

type GameTable = { [Kind in GameKind]?: ComponentType<GameProps<Kind>> }

/** Every game by its kind, loaded on first use. */
export const games: GameTable = {
  anchor: lazy(() => import('../games/anchor/AnchorGame')),
  applause: lazy(() => import('../games/applause/ApplauseGame')),
  beat: lazy(() => import('../games/beat/BeatGame')),
  bridge: lazy(() => import('../games/bridge/BridgeGame')),
  climb: lazy(() => import('../games/climb/ClimbGame')),
  countin: lazy(() => import('../games/countin/CountinGame')),
  draw: lazy(() => import('../games/draw/DrawGame')),
  duet: lazy(() => import('../games/duet/DuetGame')),
  echo: lazy(() => import('../games/echo/EchoGame')),
  freeze: lazy(() => import('../games/freeze/FreezeGame')),
  gap: lazy(() => import('../games/gap/GapGame')),
  hide: lazy(() => import('../games/hide/HideGame')),
  hunt: lazy(() => import('../games/hunt/HuntGame')),
  jigsaw: lazy(() => import('../games/jigsaw/JigsawGame')),
  ladder: lazy(() => import('../games/ladder/LadderGame')),
  limp: lazy(() => import('../games/limp/LimpGame')),
  lineup: lazy(() => import('../games/lineup/LineupGame')),
  map: lazy(() => import('../games/map/MapGame')),
  medley: lazy(() => import('../games/medley/MedleyGame')),
  mode: lazy(() => import('../games/mode/ModeGame')),
  moodsort: lazy(() => import('../games/moodsort/MoodsortGame')),
  nest: lazy(() => import('../games/nest/NestGame')),
  newcolor: lazy(() => import('../games/newcolor/NewcolorGame')),
  pairs: lazy(() => import('../games/pairs/PairsGame')),
  program: lazy(() => import('../games/program/ProgramGame')),
  punct: lazy(() => import('../games/punct/PunctGame')),
  rain: lazy(() => import('../games/rain/RainGame')),
  rhythm: lazy(() => import('../games/rhythm/RhythmGame')),
  sightread: lazy(() => import('../games/sightread/SightreadGame')),
  spot: lazy(() => import('../games/spot/SpotGame')),
  stage: lazy(() => import('../games/stage/StageGame')),
  swap: lazy(() => import('../games/swap/SwapGame')),
  train: lazy(() => import('../games/train/TrainGame')),
  translate: lazy(() => import('../games/translate/TranslateGame')),
  twin: lazy(() => import('../games/twin/TwinGame')),
  weather: lazy(() => import('../games/weather/WeatherGame')),
}
