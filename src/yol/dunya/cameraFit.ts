import { type Camera, cameraWithTilt, defaultCamera, type Size, tiltPresets } from './geometry'

/** How a world is looked at: a tight one leaves less air around the land. */
export interface CameraChoice {
  camera: Camera
  tight: boolean
}

const [, steeper, steepest] = tiltPresets

const standardChoices: CameraChoice[] = [
  { camera: defaultCamera, tight: false },
  { camera: defaultCamera, tight: true },
  { camera: cameraWithTilt(steeper), tight: true },
  { camera: cameraWithTilt(steepest), tight: true },
]

/** The cameras worth trying in a box, the best first. */
function cameraChoices({ w, h }: Size): CameraChoice[] {
  if (!(w > 0 && h > 0)) return standardChoices
  if (w / h > 2.1) return [standardChoices[2]!, ...standardChoices]
  if (h / w > 0.85) return [{ camera: cameraWithTilt(34), tight: false }, ...standardChoices]
  return standardChoices
}

interface FittedCamera extends CameraChoice {
  /** Whether everything in the world is large enough to be touched. */
  fits: boolean
}

/** The first camera with which everything in a world is large enough to be touched. */
export function fitCamera(
  box: Size,
  canBeTouched: (choice: CameraChoice) => boolean,
): FittedCamera {
  const choice = cameraChoices(box).find(canBeTouched)
  return choice ? { ...choice, fits: true } : { ...standardChoices[0]!, fits: false }
}
