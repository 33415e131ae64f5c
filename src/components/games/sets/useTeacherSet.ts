import {
  buildDictationSet,
  type DictationQuestion,
  encodeShareCode,
  MAX_SET_ITEMS,
  type Piece,
  parseShareCode,
  questionFromPiece,
} from '@tuvo/kiremo'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { createSet } from '../../../classroom/sets'
import type { ActionMessage } from '../../../cloud'
import type { TextMessage, TextName } from '../../../i18n'

export const MAX_SET_TITLE = 60

/** The questions that a teacher collects, until they are given away as a code. */
export function useTeacherSet() {
  const { t } = useTranslation()
  const [items, setItems] = useState<DictationQuestion[]>([])
  const [title, setTitle] = useState('')
  const [code, setCode] = useState('')
  const [message, setMessage] = useState<ActionMessage>()

  const say = (name: TextName<'games.teacher.msg'>, values?: TextMessage['values']) =>
    setMessage({ key: `games.teacher.msg.${name}`, values, kind: 'ok' })

  // A change of the questions makes the shown code out of date.
  const change = (changed: DictationQuestion[]) => {
    setItems(changed)
    setCode('')
  }

  return {
    items,
    title,
    code,
    message,
    say,

    setTitle(text: string) {
      setTitle(text.slice(0, MAX_SET_TITLE))
      setCode('')
    },

    /** Answers whether the piece became a question of the set. */
    addFromPiece(piece: Piece, scoreLength: boolean): boolean {
      const added = questionFromPiece(piece, scoreLength)
      if (items.length >= MAX_SET_ITEMS) say('max')
      else if (!added.ok) say(added.reason)
      else {
        change([...items, added.question])
        say('added', { n: items.length + 1 })
        return true
      }
      return false
    },

    remove: (index: number) => change(items.filter((_, place) => place !== index)),

    clear() {
      change([])
      say('cleared')
    },

    makeCode() {
      if (items.length === 0) return say('noQuestions')
      const name = title.trim() || t('games.teacher.setNameDefault')
      setCode(encodeShareCode(buildDictationSet(name, items)))
      say('codeReady', { count: items.length })
    },

    async saveToSets() {
      const shown = parseShareCode(code)
      if (!shown.ok) return say('needCode')
      const record = await createSet(shown.value)
      setMessage(
        record
          ? { key: 'teacher.sets.saved', values: { count: shown.value.items.length }, kind: 'ok' }
          : { key: 'library.save.failed', kind: 'error' },
      )
    },
  }
}

export type TeacherSet = ReturnType<typeof useTeacherSet>
