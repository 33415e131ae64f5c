import { createHash } from 'node:crypto'
import { afterAll, beforeAll, expect, it } from 'vitest'
import { nobody, openClass, PASSWORD, signUp, signUpTeacher } from '../testClient'
import { startTestServer, type TestServer } from '../testServer'

let server: TestServer
beforeAll(async () => {
  server = await startTestServer()
})
afterAll(() => server.close())

const verifier = 'a-verifier-of-43-letters-that-nobody-guesses'
const meydan = createHash('sha256').update(verifier).digest('base64url')

const submit = (fields: Record<string, string>) =>
  fetch(`${server.address}/tuvo`, {
    method: 'POST',
    body: new URLSearchParams(fields),
    redirect: 'manual',
  })

async function signInOnPage(email: string, action: string, donus = `${server.address}/`) {
  const answer = await submit({ email, password: PASSWORD, action, donus, durum: 'state', meydan })
  const location = answer.headers.get('location')
  return { status: answer.status, location, query: new URL(location ?? 'x:').searchParams }
}

const exchange = async (kod: string | null, dogrulayici = verifier) => {
  const sent = { uyg: 'ravelo', kod, dogrulayici, donus: `${server.address}/`, dil: 'tr' }
  return (await nobody(server).ask('POST', '/functions/v1/tuvo-giris-al', sent)).body
}

it('brings an adult back with a code that opens a session once', async () => {
  const { status, query } = await signInOnPage('veli@example.org', 'register')
  expect([status, query.get('durum')]).toEqual([303, 'state'])
  const { durum, veri } = await exchange(query.get('kod'))
  expect([durum, veri.yeni]).toEqual(['tamam', true])
  expect((await exchange(query.get('kod'))).durum).toBe('hata')

  const again = await signInOnPage('veli@example.org', 'enter')
  expect((await exchange(again.query.get('kod'), 'another verifier')).durum).toBe('hata')
  expect((await exchange(again.query.get('kod'))).durum).toBe('hata')
})

it('sends nobody to an unknown address', async () => {
  const { status, location } = await signInOnPage(
    'x@example.org',
    'register',
    'https://evil.example',
  )
  expect([status, location]).toEqual([400, null])
})

it('signs a child in with the code of an adult, also on a second tablet', async () => {
  await signUp(server, 'anne@example.org')
  const form = { email: 'anne@example.org', password: PASSWORD, action: 'children' }
  const token = (await (await submit(form)).text()).match(/name="token" value="([^"]+)"/)?.[1]
  const page = await (await submit({ token: token!, action: 'code' })).text()
  const kod = page
    .match(/class="code">(\d{4}) (\d{4})</)
    ?.slice(1)
    .join('')

  const teacher = await signUpTeacher(server, 'ogretmen@example.org')
  const { id } = await openClass(teacher, 'ABCDEF', [])
  const addition = { p_class: id, p_code: kod }
  const adding = () => teacher.ask('POST', '/rest/v1/rpc/add_student_by_tuvo_code', addition)
  expect((await adding()).body).toEqual({ ok: false, reason: 'not_found' })

  const tablets = [await signUp(server), await signUp(server)]
  const [first, second] = await Promise.all(
    tablets.map((tablet) => tablet.ask('POST', '/functions/v1/tuvo-cocuk-al', { kod })),
  )
  expect(first!.body).toMatchObject({ durum: 'tamam', veri: { class_name: 'Ravelo' } })
  expect(second!.body.veri.student_id).toBe(first!.body.veri.student_id)

  expect((await adding()).body).toMatchObject({ ok: true, status: 'added' })
  expect((await adding()).body).toMatchObject({ ok: true, status: 'already_yours' })
  const { body } = await tablets[0]!.ask('GET', '/rest/v1/students?select=class_id')
  expect(body).toEqual([{ class_id: id }])
})
