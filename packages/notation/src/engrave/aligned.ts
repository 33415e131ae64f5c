/*
 * Draws the first measure of a model as a picture whose notes stand over the columns of a step
 * grid. The column geometry comes first, because the stave and the notes take their places from
 * it. The labels and the height of the picture depend on the drawn notes, so they come last.
 */
import { columnGeometry } from '../columns'
import { openStaffContext, setPictureSize } from './context'
import { drawDegreeLabels } from './degrees'
import { degreesTop, riseAbove } from './extent'
import { highlighter } from './highlight'
import { Barline } from './library'
import { drawMeasure } from './measure'
import type { StaffRenderer } from './render'
import { createStave, drawNarrowStart } from './staveStart'

/** One section, each note over the column of its step. */
export const renderAlignedStaff: StaffRenderer = (container, model, options) => {
  const context = openStaffContext(container)
  const { svg } = context
  const geometry = columnGeometry(
    options.width,
    options.cycleSteps,
    options.gutter,
    options.minColumn,
  )
  const { width, gutter, columnCenter } = geometry
  // One pixel less, so that the last bar line stays inside.
  const stave = createStave(0, 0, width - 1)
    .setNoteStartX(gutter)
    .setEndBarType(Barline.type.END)
  stave.setContext(context).drawWithStyle()
  drawNarrowStart(context, model, gutter)

  const drawn = model.measures
    .slice(0, 1)
    .map((measure) =>
      drawMeasure(context, stave, model, measure, width - gutter, ({ start }) =>
        columnCenter(start),
      ),
    )
  const labelsTop = degreesTop(stave, drawn)
  // Without labels a margin of 6 stays under the stave.
  const labelsHeight = options.showDegrees ? drawDegreeLabels(svg, drawn, labelsTop) : 6

  const rise = riseAbove(0, drawn)
  const height = rise + labelsTop + labelsHeight
  // Notes may rise above 0, so with a rise of 10 the picture begins at -10 and is 10 taller.
  setPictureSize(svg, width, height, -rise)
  return { svg, width, height, geometry, highlight: highlighter(drawn, options.cycleSteps) }
}
