/*
 * Checks that the JSON packs in the course folder fit the schema and that the solver finds nothing
 * to mend in their games.
 */
import { readdirSync, readFileSync } from 'node:fs'
import { expect, test } from 'vitest'
import { COURSE_ID } from '../course'
import { lessonPackSchema } from '../pack'
import { gamesToMend } from '.'

const folder = `public/packs/${COURSE_ID}/`

test.each(readdirSync(folder).filter((file) => file.endsWith('.json')))(
  'every game of %s can be won',
  (file) => {
    const week = lessonPackSchema.safeParse(JSON.parse(readFileSync(folder + file, 'utf8')))
    // A pack that fails the schema gives false here, which is no empty list, so it fails the test.
    expect(week.success && gamesToMend(week.data)).toEqual([])
  },
)
