/*
 * Draws a controlled row of tabs and one panel. The caller owns `value`: clicks and keys only
 * report a choice through `onChoose`, and the new `value` then moves the underline and scrolls the
 * row. One generated id prefix ties the tabs, the panel and the lookups by id together.
 */
import type { Choice } from '@tuvo/ui'
import { type KeyboardEvent, type ReactNode, useEffect, useId } from 'react'

interface TabsProps<Value extends string> {
  label: string
  tabs: readonly Choice<Value>[]
  value: Value
  onChoose(value: Value): void
  /** What the chosen tab shows. */
  children: ReactNode
}

/** Words of which one is underlined. The arrow keys move between them, as in every list of tabs. */
export function Tabs<Value extends string>(props: TabsProps<Value>) {
  const { label, tabs, value, onChoose, children } = props
  const id = useId()

  // A narrow screen shows only some of the tabs.
  useEffect(() => {
    const tab = document.getElementById(`${id}${value}`)
    const list = tab?.parentElement
    // Centres the chosen tab. With offsets of 320 for the tab and 20 for the list, and widths of
    // 100 and 240, it scrolls to 320 - 20 - 70 = 230. The browser clamps what is out of range.
    if (list)
      list.scrollLeft = tab.offsetLeft - list.offsetLeft - (list.clientWidth - tab.offsetWidth) / 2
  }, [id, value])

  function moveByKey(event: KeyboardEvent<HTMLDivElement>) {
    const last = tabs.length - 1
    const now = tabs.findIndex((tab) => tab.value === value)
    // The arrows wrap: of three tabs, ArrowRight on index 2 gives 0. Other keys find no target and
    // keep their default action.
    const targets: Partial<Record<string, number>> = {
      ArrowRight: now === last ? 0 : now + 1,
      ArrowLeft: now === 0 ? last : now - 1,
      Home: 0,
      End: last,
    }
    const target = targets[event.key]
    const next = target === undefined ? undefined : tabs[target]
    if (!next) return
    event.preventDefault()
    onChoose(next.value)
    document.getElementById(`${id}${next.value}`)?.focus()
  }

  return (
    <>
      <div className="g-tabs" role="tablist" aria-label={label} onKeyDown={moveByKey}>
        {tabs.map((tab) => (
          <button
            key={tab.value}
            id={`${id}${tab.value}`}
            type="button"
            role="tab"
            aria-selected={tab.value === value}
            aria-controls={`${id}panel`}
            tabIndex={tab.value === value ? 0 : -1}
            data-testid={tab.testId}
            onClick={() => onChoose(tab.value)}
          >
            {tab.label}
          </button>
        ))}
      </div>
      <div id={`${id}panel`} role="tabpanel" aria-labelledby={`${id}${value}`}>
        {children}
      </div>
    </>
  )
}
