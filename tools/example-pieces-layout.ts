const LINE_WIDTH = 100

function inOneLine(value: unknown): string {
  if (Array.isArray(value)) return `[${value.map(inOneLine).join(', ')}]`
  if (typeof value !== 'object' || value === null) return JSON.stringify(value)
  const entries = Object.entries(value).map(([key, item]) => `"${key}": ${inOneLine(item)}`)
  return entries.length > 0 ? `{ ${entries.join(', ')} }` : '{}'
}

/** JSON in which whatever fits into a line stays in one, so that a tune reads as a tune. */
export function layOut(value: unknown, indent = '', taken = 0): string {
  const line = inOneLine(value)
  const fits = indent.length + taken + line.length < LINE_WIDTH
  if (fits || typeof value !== 'object' || value === null) return line
  const inner = `${indent}  `
  const [open, close] = Array.isArray(value) ? '[]' : '{}'
  const items = Array.isArray(value)
    ? value.map((item) => layOut(item, inner))
    : Object.entries(value).map(([key, item]) => `"${key}": ${layOut(item, inner, key.length + 4)}`)
  return `${open}\n${items.map((item) => inner + item).join(',\n')}\n${indent}${close}`
}
