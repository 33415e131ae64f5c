import './olderBrowsers'

export {
  Accidental,
  Barline,
  Beam,
  Dot,
  Formatter,
  Stave,
  StaveNote,
  StaveTie,
  SVGContext,
  VexFlow,
  Voice,
} from 'vexflow/core'
