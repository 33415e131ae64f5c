/*
 * Finds the scales and cycles that a level offers in a region, by following the ids in its offers
 * to rows of the catalogue. Results keep the order of the offers, not that of the tables, and an
 * unknown level gives an empty list.
 */
import { loadCatalog } from './catalog'
import type { CatalogCycle, CatalogScale, LevelOffer, Region, TheoryCatalog } from './types'

export const REGIONS = ['tr', 'intl'] as const

function offeredIds<Id extends string>(offers: LevelOffer<Id>[], region: Region): Id[] {
  // An offer without a region holds in both; the Set then keeps the first of any repeated id.
  const here = offers.filter((offer) => !offer.region || offer.region === region)
  return [...new Set(here.map((offer) => offer.id))]
}

function offeredRows<Row extends { id: string }>(
  offers: LevelOffer<string>[] | undefined,
  region: Region,
  rows: Row[],
): Row[] {
  // An id without a row in this catalogue drops out, as flatMap flattens the empty array.
  return offeredIds(offers ?? [], region).flatMap((id) => rows.find((row) => row.id === id) ?? [])
}

function levelIn(catalog: TheoryCatalog, level: string) {
  return catalog.levels.find((row) => row.id === level)
}

export function scalesForLevel(level: string, region: Region, dev = false): CatalogScale[] {
  const catalog = loadCatalog({ dev })
  const systems = catalog.pitchSystems.map((system) => system.id)
  // An offer is not enough: a scale with no degrees yet, such as huseyni, stays hidden, as does
  // one whose own region list lacks this region.
  return offeredRows(levelIn(catalog, level)?.scales, region, catalog.scales).filter(
    (scale) =>
      scale.degrees.length > 0 && scale.region.includes(region) && systems.includes(scale.system),
  )
}

export function microtonalScales(region: Region, dev = false): CatalogScale[] {
  return scalesForLevel('tamkoma', region, dev).filter((scale) => scale.system !== 'edo12')
}

export function cyclesForLevel(level: string, region: Region, dev = false): CatalogCycle[] {
  const catalog = loadCatalog({ dev })
  return offeredRows(levelIn(catalog, level)?.cycles, region, catalog.cycles)
}
