import { afterAll, beforeAll, expect, it } from 'vitest'
import { openClass, signInWithCard, signUpTeacher } from './testClient'
import { startTestServer, type TestServer } from './testServer'

let server: TestServer
beforeAll(async () => {
  server = await startTestServer()
}, 60_000)
afterAll(() => server.close())

it('lets a teacher read what a child of her class saves', async () => {
  const teacher = await signUpTeacher(server, 'ogretmen@example.org')
  const { cards } = await openClass(teacher, 'ABC234', ['a1', 'a2'])
  const child = await signInWithCard(server, cards[0]!)
  const piece = {
    id: 'ders-h03',
    student_id: cards[0]!.student_id,
    title: 'Yağmur',
    file: { later: 1, earlier: 1.5 },
    editor: {},
  }
  const saved = await child.ask('POST', '/rest/v1/pieces', piece, 'return=representation')
  expect(saved).toMatchObject({ status: 201, body: [{ id: 'ders-h03', revision: 1 }] })
  const path = `/rest/v1/pieces?select=*&student_id=eq.${cards[0]!.student_id}`
  const [read] = (await teacher.ask('GET', path)).body
  expect(JSON.stringify(read.file)).toBe(JSON.stringify(piece.file))
})
