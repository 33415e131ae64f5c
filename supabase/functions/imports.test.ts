import { readdirSync, readFileSync, statSync } from 'node:fs'
import { dirname, join, relative, resolve } from 'node:path'
import { parseSync } from 'vite'
import { expect, it } from 'vitest'
import { imports } from './deno.json'

const here = import.meta.dirname
const byName = new Map(Object.entries(imports).map(([name, file]) => [name, join(here, file)]))

const isFile = (path: string) => statSync(path, { throwIfNoEntry: false })?.isFile() === true

/** The files that this file imports. */
function filesNamedIn(file: string): string[] {
  const text = readFileSync(file, 'utf8')
  const { staticImports, staticExports, dynamicImports } = parseSync(file, text).module
  const names = [
    ...staticImports.map(({ moduleRequest }) => moduleRequest.value),
    ...staticExports.flatMap(({ entries }) => entries.map((entry) => entry.moduleRequest?.value)),
    ...dynamicImports.map(({ moduleRequest: { start, end } }) => text.slice(start + 1, end - 1)),
  ]
  return names.flatMap((name) => (name ? (byName.get(name) ?? resolve(dirname(file), name)) : []))
}

it('names each file that a function needs with its ending: no other is sent', () => {
  const names = readdirSync(here, { recursive: true, encoding: 'utf8' })
  const functions = names.filter((name) => name.endsWith('index.ts'))
  const sent = new Set(functions.map((name) => join(here, name)))
  const missing: string[] = []
  // The loop also visits the files that it adds.
  for (const file of sent)
    for (const named of filesNamedIn(file))
      if (isFile(named)) sent.add(named)
      else missing.push(`${relative(here, file)} needs ${relative(here, named)}`)
  expect(sent).toContain(join(here, '_shared/forward.ts'))
  expect(missing).toEqual([])
})
