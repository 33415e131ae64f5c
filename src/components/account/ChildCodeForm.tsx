import { Button } from '@tuvo/ui'
import { type FormEvent, useEffect, useRef } from 'react'
import type { CloudSession, useAction } from '../../cloud'
import { signInWithChildCode } from '../../cloud/tuvo'
import { currentHash } from '../../platform'
import { CodeField } from '../shell/TextField'
import './children-codes.css'

interface ChildCodeFormProps {
  field: { value: string; onChange(value: string): void }
  /** Why the last code was refused. */
  problem: string | undefined
  onProblem(problem: string | undefined): void
  action: ReturnType<typeof useAction>
  adopt(session: CloudSession): Promise<void>
}

/** Signs a child in with eight digits. These texts are Turkish in both languages, as the answers are. */
export function ChildCodeForm(props: ChildCodeFormProps) {
  const { field, problem, onProblem, action, adopt } = props
  const input = useRef<HTMLInputElement>(null)

  // The welcome screen's "I have a code" leads here.
  useEffect(() => {
    if (currentHash().includes('kod=1')) input.current?.focus()
  }, [])

  function submit(event: FormEvent) {
    event.preventDefault()
    onProblem(undefined)
    void action.run(async () => {
      const result = await signInWithChildCode(field.value)
      if (result.ok) await adopt(result.session)
      else onProblem(result.message)
    })
  }

  return (
    <form className="g-form" lang="tr" onSubmit={submit}>
      <h2>Tuvo Öğrenci Kodu</h2>
      <p className="g-hint">Velinin ya da okulunun verdiği tek Tuvo öğrenci koduyla gir.</p>
      <div className="child-codes">
        <CodeField
          ref={input}
          label="8 haneli öğrenci kodu"
          placeholder="12345678"
          inputMode="numeric"
          maxLength={10}
          {...field}
        />
      </div>
      {problem && (
        <p className="rv-notice" role="alert">
          {problem}
        </p>
      )}
      <div className="g-form-actions">
        <Button isPrimary type="submit" disabled={action.busy}>
          Öğrenci Koduyla Gir
        </Button>
      </div>
    </form>
  )
}
