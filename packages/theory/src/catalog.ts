/*
 * Gathers the theory tables into catalogues and finds rows by id. When the module loads in
 * development, the tables are checked first; then two catalogues are built, one of the rows on
 * offer and one of all rows. Lookups search the full one, so an id from stored data is found
 * whatever the status of its row.
 */
import { tableSchemas } from './schemas'
import { colors } from './tables/colors'
import { cycles } from './tables/cycles'
import { levels } from './tables/levels'
import { naming } from './tables/naming'
import { pitchSystems } from './tables/pitchSystems'
import { scales } from './tables/scales'
import { usul } from './tables/usul'
import type {
  CatalogCycle,
  CatalogLevel,
  CatalogNaming,
  CatalogPitchSystem,
  CatalogStatus,
  TheoryCatalog,
} from './types'

const tables: TheoryCatalog = { colors, pitchSystems, scales, naming, cycles, levels, usul }

function isOfferedStatus(status: CatalogStatus, dev: boolean): boolean {
  if (status === 'needs-verification') return dev
  return status !== 'todo'
}

/** A fault in the tables is a fault in the program and must stop it. */
function checkTables(): void {
  for (const name of Object.keys(tables) as (keyof TheoryCatalog)[])
    tableSchemas[name].parse(tables[name])
}

// A released program carries tables that have passed, and starts without checking them again.
if (import.meta.env?.DEV) checkTables()

export function loadCatalog(options: { dev?: boolean; all?: boolean } = {}): TheoryCatalog {
  const stays = (row: { status: CatalogStatus }) =>
    options.all === true || isOfferedStatus(row.status, options.dev === true)
  // filter makes new arrays but keeps the row objects, so all catalogues share them: a row changed
  // in one is changed in the others.
  return {
    colors: colors.filter(stays),
    pitchSystems: pitchSystems.filter(stays),
    scales: scales.filter(stays),
    naming: naming.filter(stays),
    cycles: cycles.filter(stays),
    levels: levels.filter(stays),
    usul: usul.filter(stays),
  }
}

/** What users are offered. */
export const DEFAULT_CATALOG = loadCatalog()
/** Every row, so that whatever a stored piece names can be found. */
export const FULL_CATALOG = loadCatalog({ all: true })

export function rowById<Row extends { id: string }>(rows: Row[], id: string, kind: string): Row {
  const row = rows.find((candidate) => candidate.id === id)
  // Stops here rather than handing undefined on; kind opens the message, as in "Bilinmeyen döngü:
  // c10".
  if (!row) throw new RangeError(`${kind}: ${id}`)
  return row
}

export function pitchSystemById(system: string | CatalogPitchSystem): CatalogPitchSystem {
  // A row passes through untouched, so callers may give an id or a row they already hold.
  if (typeof system !== 'string') return system
  return rowById(FULL_CATALOG.pitchSystems, system, 'Bilinmeyen perde sistemi')
}

export function levelById(level: string | CatalogLevel): CatalogLevel {
  if (typeof level !== 'string') return level
  return rowById(FULL_CATALOG.levels, level, 'Bilinmeyen basamak')
}

export function namingById(naming: string | CatalogNaming): CatalogNaming {
  if (typeof naming !== 'string') return naming
  return rowById(FULL_CATALOG.naming, naming, 'Bilinmeyen nota adlandırması')
}

export function cycleById(id: string): CatalogCycle {
  return rowById(FULL_CATALOG.cycles, id, 'Bilinmeyen döngü')
}
