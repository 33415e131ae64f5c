import { useState } from 'react'

/** What stands in the fields of a form, by their names. */
export function useFields<Fields extends Record<string, string>>(empty: Fields) {
  const [fields, setFields] = useState(empty)
  const field = (name: keyof Fields) => ({
    value: fields[name] ?? '',
    onChange: (value: string) => setFields((before) => ({ ...before, [name]: value })),
  })
  return { fields, field }
}

export type FormFields<Fields extends Record<string, string>> = ReturnType<typeof useFields<Fields>>
