export { MOOD_POSES, type Mood, mirrored, POSES, type Pose, type PoseName } from './poses'
export { Stand } from './stand'
export { ZUNU_FRAME, Zunu } from './Zunu'
