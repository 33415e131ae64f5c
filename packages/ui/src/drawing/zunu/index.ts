export { MOOD_POSES, type Mood, mirrored, POSES, type Pose, type PoseName } from './poses'
export { Lamp, Stand } from './stand'
export { ZUNU_FRAME, Zunu } from './Zunu'
