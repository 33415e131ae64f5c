import type { ComponentPropsWithRef } from 'react'

interface TextFieldProps extends Omit<ComponentPropsWithRef<'input'>, 'onChange'> {
  label: string
  value: string
  onChange(value: string): void
}

/** A line to type in, below its name. */
export function TextField({ label, onChange, ...input }: TextFieldProps) {
  return (
    <label className="g-field">
      {label}
      <input {...input} onChange={(event) => onChange(event.target.value)} />
    </label>
  )
}

/** A field for a code, which no browser should fill in or correct. A space in it is a slip. */
export function CodeField({ onChange, ...props }: TextFieldProps) {
  return (
    <TextField
      className="is-code"
      autoComplete="off"
      autoCorrect="off"
      autoCapitalize="none"
      spellCheck={false}
      {...props}
      onChange={(value) => onChange(value.replace(/\s/g, ''))}
    />
  )
}
