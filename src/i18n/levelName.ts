import { isMainLevel, type LevelId, levelById } from '@tuvo/theory'
import type { Translate } from './keys'

/** What a level is called. The tables name those of the level bar; the others have one name. */
export function levelName(level: LevelId, t: Translate): string {
  return isMainLevel(level) ? t(`editor.levels.${level}.name`) : levelById(level).names.tr
}
