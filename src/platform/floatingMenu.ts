import type { SyntheticEvent } from 'react'

/** Closes an opened `details`. Whoever was in it goes on at its word. */
export function closeMenu(menu: HTMLDetailsElement): void {
  const hadFocus = menu.contains(document.activeElement)
  menu.open = false
  if (hadFocus) menu.querySelector('summary')?.focus()
}

/** Where it unfolds between other things, those would move away under the finger that closes it. */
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
