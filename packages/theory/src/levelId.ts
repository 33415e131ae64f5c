import { z } from './zod'

export const LEVEL_IDS = ['kutu', 'satir', 'ravelo', 'kopru', 'tamkoma', 'yazar'] as const
export const LevelId = z.enum(LEVEL_IDS)
export type LevelId = z.infer<typeof LevelId>
