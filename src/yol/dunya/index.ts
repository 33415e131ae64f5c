/*
 * Little worlds for games: a plywood land under a calm sky, seen from above at an angle.
 *
 * A game decides with <WorldOrFlat> between its world and its flat picture. Its world:
 * 1. A pure function plans it: where each piece stands on the land (x to the right, y towards the
 *    viewer, z up), the land itself, and the view that shows all of it (`fitFloorView` or
 *    `fitPointsView`; for tiles on a map `layoutTileGraph`).
 * 2. <Stage> frames it: `box` from <WorldOrFlat>, `scale` from `sceneScale(box.w, box.h, content)`.
 * 3. On the land, in this order: what lies (TileGap, TileSlot, TileBridge, Flat), tiles and blocks
 *    from the back to the front (Tile, Slab, Wall), toys (StandingToy, PropLayer, House), Zunu.
 * 4. Touch: <Hit> fields in `hits`, at boxes of `tileHitBoxes`, or around points that
 *    `floorPointOnScreen` answers. Nothing on the land is a button.
 *
 * Thickness is painted (thickness.ts). Never give opacity, filter, mask or overflow to anything
 * that holds standing pieces: they would fall flat.
 */
export { Actor } from './Actor'
export { type CameraChoice, fitCamera } from './cameraFit'
export {
  type Box,
  boundsOf,
  defaultCamera,
  depthForScreenHeight,
  type FloorRect,
  fitFloorView,
  fitPointsView,
  floorPointOnScreen,
  floorXForScreenX,
  landCorners,
  type Size,
  sceneScale,
  type View,
} from './geometry'
export { actorHeight, markerTileRatio, moveTiming, placeMarkerBesideActor } from './motion'
export {
  Flat,
  Slab,
  Tile,
  TileBridge,
  TileGap,
  TileSlot,
  Wall,
  WaterRing,
} from './pieces'
export { placeProps } from './props'
export { Hit, type River, Stage } from './Stage'
export { House, PropLayer, StandingToy } from './scenery'
export {
  hitBoxesFit,
  layoutTileGraph,
  plankBetween,
  type Spot,
  seenTile,
  type TileFace,
  type TileGraphLayout,
  tileHeightRatio,
  tileHitBoxes,
} from './tileGraph'
export { WorldOrFlat } from './WorldOrFlat'
