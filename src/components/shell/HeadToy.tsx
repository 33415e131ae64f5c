import type { MenuCard } from '../menu/cards'
import { scenes } from '../menu/scenes'

/** The toy of a screen's card in the menu, small, at the end of an adult screen's header. */
export function HeadToy({ card }: { card: MenuCard['id'] }) {
  return (
    <svg className="head-toy" viewBox="0 0 200 96" aria-hidden="true">
      {scenes[card]}
    </svg>
  )
}
