/*
 * Turns typed or pasted text into a list of codes and hands it to the caller's `add`, run through
 * the caller's `action`. The form shows no outcome itself: the message and the busy state live in
 * `action`, and only the text is held here.
 */
import { Button } from '@tuvo/ui'
import { type FormEvent, type Ref, useState } from 'react'
import { useTranslation } from 'react-i18next'
import type { useAction } from '../../cloud'
import { parseStudentCodes } from './studentCodes'

interface CodeListFormProps {
  label: string
  /** The action of the class around this form, which shows how it went. */
  action: ReturnType<typeof useAction>
  add(codes: string[]): Promise<void>
  ref?: Ref<HTMLTextAreaElement>
}

/** Adds students to a class by a list of codes, such as one pasted from a table. */
export function CodeListForm({ label, action, add, ref }: CodeListFormProps) {
  const { t } = useTranslation()
  const [text, setText] = useState('')

  function submit(event: FormEvent) {
    event.preventDefault()
    const { codes, skipped } = parseStudentCodes(text)
    const skippedKey = 'cloud.teacher.skippedCodes'
    // Blank text clears the last message, while text with nothing but unusable lines gives an
    // error. Neither reaches `add`.
    if (codes.length === 0) {
      action.setMessage(skipped > 0 ? { key: skippedKey, kind: 'error' } : undefined)
      return
    }
    const addAll = async () => {
      await add(codes)
      // Reached only once `add` has resolved, so a failed attempt leaves the text in place for
      // another try.
      setText('')
    }
    void action.run(addAll, skipped > 0 ? { key: skippedKey, kind: 'ok' } : undefined)
  }

  return (
    <form className="code-list" onSubmit={submit}>
      <label className="g-field">
        {label}
        <textarea
          ref={ref}
          rows={4}
          autoComplete="off"
          spellCheck={false}
          value={text}
          onChange={(event) => setText(event.target.value)}
        />
      </label>
      <div>
        <p className="g-hint">{t('cloud.teacher.codeWarning')}</p>
        <Button type="submit" disabled={action.busy}>
          {t('cloud.teacher.addButton')}
        </Button>
      </div>
    </form>
  )
}
