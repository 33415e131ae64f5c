import type { ColumnGeometry } from '../columns'
import type { StaffModel } from '../model'
import type { StaffMode } from '../views'
import type { Highlight } from './highlight'

export interface StaffRenderOptions {
  mode: StaffMode
  /** The room there is, in pixels. */
  width: number
  showDegrees: boolean
  cycleSteps: number
  /** The grid's measures, for the aligned staff. */
  gutter?: number
  minColumn?: number
}

export interface RenderedStaff {
  svg: SVGSVGElement
  width: number
  height: number
  /** Where the steps lie in the aligned staff. */
  geometry: ColumnGeometry | null
  highlight: Highlight
}

export type StaffRenderer = (
  container: HTMLElement,
  model: StaffModel,
  options: StaffRenderOptions,
) => RenderedStaff
