import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { expect, it } from 'vitest'
import { filterPackages, NOTATION_FONT_PACKAGE } from '../src/components/licenses/notices'
import { notices } from '../src/licenses.generated'

const { packages, texts } = notices

function readJson(path: string) {
  return JSON.parse(readFileSync(join(import.meta.dirname, '..', path), 'utf8'))
}

it('names every package that the app depends on, at the version installed', () => {
  const { dependencies } = readJson('package.json')
  const listed = new Map(packages.map(({ name, version }) => [name, version]))
  for (const name of Object.keys(dependencies))
    expect([name, listed.get(name)]).toEqual([
      name,
      readJson(`node_modules/${name}/package.json`).version,
    ])
  expect(listed.has(NOTATION_FONT_PACKAGE)).toBe(true)
})

it('has a copyright line and a licence text for each', () => {
  const lacking = packages.filter(
    (notice) => !notice.copyright || !notice.texts.some(({ id }) => texts[id]),
  )
  expect(lacking).toEqual([])
})

it('finds packages in which every word occurs', () => {
  const names = (search: string) => filterPackages(packages, search).map(({ name }) => name)
  expect(names(' ')).toHaveLength(packages.length)
  expect(names(' OFL  font ')).toEqual(packages.filter((p) => p.kind === 'font').map((p) => p.name))
  expect(names('mit ofl')).toEqual([])
  expect(names('steinberg')).toEqual([NOTATION_FONT_PACKAGE])
})
