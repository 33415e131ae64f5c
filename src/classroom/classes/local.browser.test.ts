import { expect, test, vi } from 'vitest'
import { putSetting } from '../../db'
import { localClassSource as classes } from './local'

const codesOf = async (classId: string) =>
  (await classes.listStudents(classId)).map(({ studentCode }) => studentCode)
const namesOf = (list: { name: string }[]) => list.map(({ name }) => name)

test('of changes made at once none is lost', async () => {
  await putSetting('teacherClasses', undefined)
  const [first, second] = await Promise.all([
    classes.createClass('  2-A  ', 'kutu', 'intl'),
    classes.createClass('b'.repeat(70), 'tamkoma', 'mars'),
  ])
  expect(second).toMatchObject({ name: 'b'.repeat(60), level: 'satir', region: 'tr' })
  expect(await classes.listClasses()).toEqual([second, first])

  await Promise.all([
    classes.addStudents(first!.id, ['A1', 'B2']),
    classes.addStudents(first!.id, ['B2', 'C3']),
    classes.addStudents(second!.id, ['A1']),
    classes.archiveClass(second!.id),
  ])
  expect(await codesOf(first!.id)).toEqual(['A1', 'B2', 'C3'])
  expect(namesOf(await classes.listClasses())).toEqual(['2-A'])
  expect(await classes.listArchivedClasses()).toEqual([second])
  await classes.unarchiveClass(second!.id)
  expect(await classes.listClasses()).toEqual([second, first])
})

test('cards are made only for students of the class', async () => {
  const { id, joinCode } = await classes.createClass('3-C', 'satir', 'tr')
  const other = await classes.createClass('4-D', 'satir', 'tr')
  const students = await classes.addStudents(id, ['s2', 's1'])
  const ids = students.map((student) => student.id)
  expect(await classes.issueCards(id, ids)).toEqual([
    { studentCode: 's2', joinCode, card: null },
    { studentCode: 's1', joinCode, card: null },
  ])
  expect(await classes.issueCards(other.id, ids)).toEqual([])
  expect(await classes.issueCards('unknown', ids)).toEqual([])
})

test('a class that the device refuses is not reported as made', async () => {
  await putSetting('teacherClasses', { classes: 'broken' })
  vi.spyOn(console, 'warn').mockReturnValue()
  vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementation(() => {
    throw new DOMException('full', 'QuotaExceededError')
  })
  await expect(classes.createClass('5-E', 'kutu', 'tr')).rejects.toThrow()
  vi.restoreAllMocks()
  expect(await classes.listClasses()).toEqual([])
})
