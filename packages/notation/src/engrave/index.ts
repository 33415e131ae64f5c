/*
 * Gathers the engraving exports and chooses the renderer by mode; `renderStaff` empties the
 * container first, so drawing again replaces the old picture instead of adding a second.
 */
import { renderAlignedStaff } from './aligned'
import { renderEngravedStaff } from './engraved'
import type { StaffRenderer } from './render'

export { exportStaffSvg, renderPieceStaffSvg } from './export'
export { loadStaffFont } from './font'
export { breakStaffLines } from './lines'
export type { RenderedStaff, StaffRenderOptions } from './render'

export const renderStaff: StaffRenderer = (container, model, options) => {
  container.replaceChildren()
  const render = options.mode === 'aligned' ? renderAlignedStaff : renderEngravedStaff
  return render(container, model, options)
}
