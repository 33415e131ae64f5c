// What a lesson shows after its cover, as one module that is loaded behind it.
export { Celebration } from './Celebration'
export { GuestStep } from './GuestStep'
export { RecallScreen } from './RecallScreen'
export { StepScreen } from './StepScreen'
export { TuneScreen } from './TuneScreen'
