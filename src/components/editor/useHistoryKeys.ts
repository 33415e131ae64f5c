import { useEffect } from 'react'
import { isEditableField } from '../../platform'
import { useEditorStore } from '../../store/editor'

/** Undo and redo on the keyboard. Text fields keep their own. */
export function useHistoryKeys(): void {
  useEffect(() => {
    const onKeyDown = (event: KeyboardEvent) => {
      if (!(event.ctrlKey || event.metaKey) || isEditableField(event.target as Element)) return
      const key = event.key.toLowerCase()
      const { undo, redo } = useEditorStore.getState()
      if (key === 'y' || (key === 'z' && event.shiftKey)) redo()
      else if (key === 'z') undo()
      else return
      event.preventDefault()
    }
    window.addEventListener('keydown', onKeyDown)
    return () => window.removeEventListener('keydown', onKeyDown)
  }, [])
}
