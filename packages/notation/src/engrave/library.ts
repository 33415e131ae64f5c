import './olderBrowsers'

export {
  Accidental,
  Barline,
  Beam,
  BoundingBox,
  Dot,
  Formatter,
  Stave,
  StaveNote,
  StaveTie,
  SVGContext,
  VexFlow,
  Voice,
} from 'vexflow/core'
