import table from './sprites.json'

export type ZunuMove = 'idle' | 'walk' | 'hop' | 'happy' | 'notyet' | 'wave' | 'press'

/** One frame in a pose sheet: its cell, and where its top left corner lies seen from his feet. */
export interface SpriteFrame {
  left: number
  top: number
  width: number
  height: number
  x: number
  y: number
}

interface SpriteSheet {
  width: number
  height: number
  moves: Record<ZunuMove, SpriteFrame[]>
}

/** The frames of the sheets "zunu-poses-r" and "zunu-poses-l", which face right and left. */
export const zunuSprites: Record<'r' | 'l', SpriteSheet> = table
