import * as z from '@tuvo/theory/zod'
import { CloudError } from '../error'

/** An answer of another shape than agreed counts as a failure of the server. */
export function readAnswer<Value>(schema: z.ZodMiniType<Value>, answer: unknown): Value {
  const read = schema.safeParse(answer)
  if (!read.success) throw new CloudError('server')
  return read.data
}

export function readRows<Row>(schema: z.ZodMiniType<Row>, answer: unknown): Row[] {
  return readAnswer(z.array(schema), answer)
}

/** A value as one part of an address. */
export const enc = encodeURIComponent
