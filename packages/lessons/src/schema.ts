// Describes packs and stored records in the manner of zod, and checks them. A course has some two
// thousand fields: on a slow tablet a schema library took a quarter of a second to set them up and
// first run, and a child waits for that. This takes a quarter of the time, and its messages are in
// the authors' language. Files take this as `s`; `z` is always the library.

export interface Issue {
  /** The keys and places that lead to what is wrong, from the root. */
  path: (string | number)[]
  message: string
}

export type ParseResult<Output> =
  { success: true; data: Output } | { success: false; error: { issues: Issue[] } }

/** Reads a value of unknown shape. What it answers counts only when it added no issue. */
type Read<Output> = (value: unknown, issues: Issue[]) => Output

function refuse(issues: Issue[], message: string): never {
  issues.push({ path: [], message })
  return undefined as never
}

export class Schema<Output> {
  readonly isOptional: boolean = false
  readonly read: Read<Output>

  constructor(read: Read<Output>) {
    this.read = read
  }

  /** Adds rules that run on a sound value only. */
  check(rules: (value: Output, issues: Issue[]) => void): Schema<Output> {
    return new Schema(this.readThen(rules))
  }

  refine(isSound: (value: Output) => unknown, message: string): Schema<Output> {
    return this.check((value, issues) => {
      if (!isSound(value)) refuse(issues, message)
    })
  }

  optional(): OptionalSchema<Output> {
    return new OptionalSchema(this.read)
  }

  safeParse(value: unknown): ParseResult<Output> {
    const issues: Issue[] = []
    const data = this.read(value, issues)
    return issues.length === 0 ? { success: true, data } : { success: false, error: { issues } }
  }

  protected readThen(rules: (value: Output, issues: Issue[]) => void): Read<Output> {
    return (value, issues) => {
      const before = issues.length
      const output = this.read(value, issues)
      if (issues.length === before) rules(output, issues)
      return output
    }
  }
}

/** A field that may be left out. */
export class OptionalSchema<Output> extends Schema<Output> {
  override readonly isOptional = true
}

/** Numbers are measured by their value, texts and lists by their length. */
class MeasuredSchema<Output extends number | string | unknown[]> extends Schema<Output> {
  private readonly unmeasured: Read<Output>
  private readonly least: number
  private readonly most: number

  constructor(unmeasured: Read<Output>, least = Number.NEGATIVE_INFINITY, most = Infinity) {
    super((value, issues) => {
      const before = issues.length
      const output = unmeasured(value, issues)
      if (issues.length > before) return output
      const size = typeof output === 'number' ? output : output.length
      const what = typeof output === 'number' ? '' : 'uzunluğu '
      if (size < least) refuse(issues, `${what}en az ${least} olmalı`)
      if (size > most) refuse(issues, `${what}en çok ${most} olmalı`)
      return output
    })
    this.unmeasured = unmeasured
    this.least = least
    this.most = most
  }

  min(least: number) {
    return new MeasuredSchema(this.unmeasured, least, this.most)
  }

  max(most: number) {
    return new MeasuredSchema(this.unmeasured, this.least, most)
  }

  length(exact: number) {
    return new MeasuredSchema(this.unmeasured, exact, exact)
  }
}

type Plain = string | number | boolean

class LiteralSchema<Value extends Plain> extends Schema<Value> {
  readonly values: readonly Value[]

  constructor(values: readonly Value[]) {
    super((value, issues) =>
      values.includes(value as Value)
        ? (value as Value)
        : refuse(issues, `şunlardan biri olmalı: ${values.join(', ')}`),
    )
    this.values = values
  }
}

type Output<Described> = Described extends Schema<infer Value> ? Value : never

export type { Output as infer }

export type Fields = Record<string, Schema<unknown>>
type OptionalKey<Shape extends Fields> = {
  [Key in keyof Shape]: Shape[Key] extends OptionalSchema<unknown> ? Key : never
}[keyof Shape]
type ObjectOf<Shape extends Fields> = {
  [Key in Exclude<keyof Shape, OptionalKey<Shape>>]: Output<Shape[Key]>
} & { [Key in OptionalKey<Shape>]?: Output<Shape[Key]> } extends infer Value
  ? { [Key in keyof Value]: Value[Key] }
  : never

function isRecord(value: unknown): value is Record<string, unknown> {
  return typeof value === 'object' && value !== null && !Array.isArray(value)
}

function readAt<Output>(
  key: string | number,
  schema: Schema<Output>,
  value: unknown,
  issues: Issue[],
): Output {
  const before = issues.length
  const output = schema.read(value, issues)
  for (let i = before; i < issues.length; i++) issues[i].path.unshift(key)
  return output
}

export class ObjectSchema<Shape extends Fields> extends Schema<ObjectOf<Shape>> {
  readonly fields: Shape
  readonly isClosed: boolean

  constructor(fields: Shape, isClosed: boolean) {
    const known = Object.keys(fields)
    super((value, issues) => {
      if (!isRecord(value)) return refuse(issues, 'nesne olmalı')
      const output: Record<string, unknown> = {}
      let found = 0
      for (const key of known) {
        if (value[key] !== undefined) {
          output[key] = readAt(key, fields[key], value[key], issues)
          found++
        } else if (!fields[key].isOptional) issues.push({ path: [key], message: 'eksik' })
      }
      const keys = isClosed ? Object.keys(value) : []
      if (keys.length > found)
        for (const key of keys)
          if (!known.includes(key)) issues.push({ path: [key], message: 'bilinmeyen alan' })
      return output as ObjectOf<Shape>
    })
    this.fields = fields
    this.isClosed = isClosed
  }

  extend<More extends Fields>(more: More) {
    return new ObjectSchema<Shape & More>({ ...this.fields, ...more }, this.isClosed)
  }
}

export const number = () =>
  new MeasuredSchema<number>((value, issues) =>
    Number.isFinite(value) ? (value as number) : refuse(issues, 'sayı olmalı'),
  )

export const int = () =>
  new MeasuredSchema<number>((value, issues) =>
    Number.isSafeInteger(value) ? (value as number) : refuse(issues, 'tam sayı olmalı'),
  )

export const boolean = () => oneOf([true, false])

export const string = () =>
  new MeasuredSchema<string>((value, issues) =>
    typeof value === 'string' ? value : refuse(issues, 'metin olmalı'),
  )

/** A text without the blanks around it. */
export const trimmed = () =>
  new MeasuredSchema<string>((value, issues) =>
    typeof value === 'string' ? value.trim() : refuse(issues, 'metin olmalı'),
  )

export const pattern = (allowed: RegExp, message = 'beklenen biçimde değil') =>
  string().refine((text) => allowed.test(text), message)

export const literal = <const Value extends Plain>(value: Value) => new LiteralSchema([value])

const oneOf = <const Value extends Plain>(values: readonly Value[]) => new LiteralSchema(values)

export { oneOf as enum }

export const array = <Entry>(entry: Schema<Entry>) =>
  new MeasuredSchema<Entry[]>((value, issues) =>
    Array.isArray(value)
      ? value.map((item, i) => readAt(i, entry, item, issues))
      : refuse(issues, 'liste olmalı'),
  )

export const nullable = <Output>({ read }: Schema<Output>) =>
  new Schema<Output | null>((value, issues) => (value === null ? null : read(value, issues)))

export const pair = <Entry>(entry: Schema<Entry>) =>
  array(entry).length(2) as unknown as Schema<[Entry, Entry]>

/** An open object: keys it does not name are dropped. */
export const object = <Shape extends Fields>(fields: Shape) => new ObjectSchema(fields, false)

/** A closed object: keys it does not name are refused. */
export const strictObject = <Shape extends Fields>(fields: Shape) => new ObjectSchema(fields, true)

/** Looks at the value to tell which schema it has to fit. */
export const choose = <Chosen extends Schema<unknown>>(
  schemaFor: (value: unknown) => Chosen | undefined,
) =>
  new Schema<Output<Chosen>>((value, issues) => {
    const schema = schemaFor(value)
    return (
      schema ? schema.read(value, issues) : refuse(issues, 'bilinmeyen tür')
    ) as Output<Chosen>
  })

/** Objects told apart by one field: only the schema of the named kind is tried. */
export function discriminatedUnion<
  Key extends string,
  const Options extends readonly Schema<Record<Key, string>>[],
>(key: Key, options: Options) {
  const byValue = new Map(
    options.flatMap((option) => {
      const field = option instanceof ObjectSchema ? option.fields[key] : undefined
      return field instanceof LiteralSchema
        ? field.values.map((value) => [value, option] as const)
        : []
    }),
  )
  return choose((value): Options[number] | undefined =>
    isRecord(value) ? byValue.get(value[key]) : undefined,
  )
}
