import type { RouteName } from '../../address'

/** A small stone in a card's still life: its degree, and where it lies. */
export interface SceneStone {
  degree: number
  x: number
  y: number
  turn?: number
}

/** The main screens, in the order of the menu. */
export const MENU_CARDS = [
  {
    id: 'path',
    href: '#yol',
    deco: [
      { degree: 1, x: 66, y: 52 },
      { degree: 2, x: 113, y: 37 },
      { degree: 3, x: 160, y: 43 },
      { degree: 4, x: 207, y: 58 },
      { degree: 5, x: 256, y: 63 },
    ],
  },
  {
    id: 'editor',
    href: '#editor',
    deco: [
      { degree: 1, x: 17, y: 52 },
      { degree: 2, x: 51, y: 42 },
      { degree: 3, x: 86, y: 32 },
      { degree: 5, x: 120, y: 14 },
      { degree: 1, x: 155, y: 52 },
    ],
  },
  {
    id: 'game',
    href: '#oyun',
    deco: [
      { degree: 3, x: 2, y: 56 },
      { degree: 5, x: 36, y: 56 },
      { degree: 3, x: 70, y: 56 },
      { degree: 1, x: 104, y: 56 },
    ],
  },
  {
    id: 'dictation',
    href: '#dikte',
    deco: [
      { degree: 4, x: 57, y: 54, turn: -4 },
      { degree: 2, x: 86, y: 54, turn: 3 },
      { degree: 6, x: 115, y: 54, turn: -2 },
    ],
  },
  {
    id: 'duet',
    href: '#duet',
    deco: [
      { degree: 1, x: 22, y: 36, turn: -9 },
      { degree: 2, x: 86, y: 25, turn: -9 },
      { degree: 1, x: 150, y: 15, turn: -9 },
    ],
  },
  {
    id: 'defter',
    href: '#defter',
    deco: [
      { degree: 5, x: 61, y: 31 },
      { degree: 6, x: 91, y: 31 },
      { degree: 7, x: 121, y: 31 },
    ],
  },
  {
    id: 'library',
    href: '#parcalar',
    deco: [
      { degree: 5, x: 46, y: 16, turn: -5 },
      { degree: 1, x: 86, y: 14, turn: 2 },
      { degree: 3, x: 126, y: 17, turn: 6 },
    ],
  },
  {
    id: 'lesson',
    href: '#ders',
    deco: [
      { degree: 1, x: 19, y: 21 },
      { degree: 3, x: 52, y: 21 },
      { degree: 5, x: 85, y: 21 },
    ],
  },
  {
    id: 'teacher',
    href: '#ogretmen',
    deco: [
      { degree: 4, x: 47, y: 22 },
      { degree: 6, x: 86, y: 22 },
      { degree: 2, x: 125, y: 22 },
    ],
  },
  {
    id: 'account',
    href: '#giris',
    deco: [
      { degree: 1, x: 96, y: 58 },
      { degree: 5, x: 125, y: 58 },
      { degree: 3, x: 154, y: 58 },
    ],
  },
  {
    id: 'settings',
    href: '#ayarlar',
    deco: [
      { degree: 2, x: 42, y: 7 },
      { degree: 4, x: 124, y: 35 },
      { degree: 6, x: 78, y: 63 },
    ],
  },
] as const satisfies readonly { id: string; href: `#${RouteName}`; deco: readonly SceneStone[] }[]

export type MenuCard = (typeof MENU_CARDS)[number]
