import type { SyntheticEvent } from 'react'

/** Closes an opened `details`. If the focus was in it, it goes to its summary. */
export function closeMenu(menu: HTMLDetailsElement): void {
  const hadFocus = menu.contains(document.activeElement)
  menu.open = false
  if (hadFocus) menu.querySelector('summary')?.focus()
}

/**
 * Whether the menu pushes other content aside. A touch elsewhere must not close it then, as that
 * content would move away under the finger.
 */
function unfolds({ isConnected, lastElementChild }: Element): boolean {
  return isConnected && getComputedStyle(lastElementChild!).position !== 'absolute'
}

/** Properties for a `details` that opens over a screen: Escape closes it, and a touch elsewhere. */
export const floatingMenu = {
  onToggle({ currentTarget: menu }: SyntheticEvent<HTMLDetailsElement>) {
    if (!menu.open) return
    const onPointerDown = ({ target }: Event) => {
      if (!menu.contains(target as Node) && !unfolds(menu)) closeMenu(menu)
    }
    const onKeyDown = ({ key }: KeyboardEvent) => {
      if (key === 'Escape') closeMenu(menu)
    }
    const onNextToggle = () => {
      document.removeEventListener('pointerdown', onPointerDown, true)
      document.removeEventListener('keydown', onKeyDown)
    }
    document.addEventListener('pointerdown', onPointerDown, true)
    document.addEventListener('keydown', onKeyDown)
    menu.addEventListener('toggle', onNextToggle, { once: true })
  },
}
