import type { TestServer } from './testServer'

export interface Reply {
  status: number
  // biome-ignore lint/suspicious/noExplicitAny: tests look into answers of every shape.
  body: any
}

export interface Person {
  id: string
  token: string
  refreshToken: string
  ask(method: string, path: string, body?: unknown, prefer?: string): Promise<Reply>
}

export const PASSWORD = 'uzun bir parola'

type Address = Pick<TestServer, 'address' | 'publicKey'>

/** Sends a request with the given access token, or with none. */
export async function ask(
  { address, publicKey }: Address,
  token: string,
  [method, path, body, prefer]: Parameters<Person['ask']>,
): Promise<Reply> {
  const answer = await fetch(address + path, {
    method,
    headers: {
      apikey: publicKey,
      authorization: `Bearer ${token || publicKey}`,
      ...(body === undefined ? {} : { 'content-type': 'application/json' }),
      ...(prefer ? { prefer } : {}),
    },
    ...(body === undefined ? {} : { body: JSON.stringify(body) }),
  })
  const text = await answer.text()
  const isJson = answer.headers.get('content-type')?.includes('json')
  return { status: answer.status, body: isJson ? JSON.parse(text) : text || null }
}

export const nobody = (server: TestServer): Person => ({
  id: '',
  token: '',
  refreshToken: '',
  ask: (...request) => ask(server, '', request),
})

/** Makes an account; without an address an anonymous one. */
export async function signUp(server: TestServer, email?: string): Promise<Person> {
  const details = email ? { email, password: PASSWORD } : { data: {} }
  const { body } = await nobody(server).ask('POST', '/auth/v1/signup', details)
  return {
    id: body.user.id,
    token: body.access_token,
    refreshToken: body.refresh_token,
    ask: (...request) => ask(server, body.access_token, request),
  }
}

export async function signUpTeacher(server: TestServer, email: string): Promise<Person> {
  const teacher = await signUp(server, email)
  const code = await server.newInvite()
  await teacher.ask('POST', '/functions/v1/accept-invite', { code, locale: 'tr' })
  return teacher
}

export interface Card {
  student_id: string
  student_code: string
  join_code: string
  card: string
}

/** Opens a class and answers its id and the cards of its students. */
export async function openClass(
  teacher: Person,
  joinCode: string,
  studentCodes: string[],
): Promise<{ id: string; cards: Card[] }> {
  const details = { teacher_id: teacher.id, name: '3A', join_code: joinCode }
  const opened = await teacher.ask('POST', '/rest/v1/classes', details, 'return=representation')
  const { id } = opened.body[0]
  if (studentCodes.length === 0) return { id, cards: [] }
  const students = studentCodes.map((student_code) => ({ class_id: id, student_code }))
  await teacher.ask('POST', '/rest/v1/students', students, 'return=minimal')
  const listed = await teacher.ask('GET', `/rest/v1/students?select=id&class_id=eq.${id}`)
  const studentIds = listed.body.map((row: { id: string }) => row.id)
  const issued = await teacher.ask('POST', '/functions/v1/issue-cards', { studentIds })
  return { id, cards: issued.body.cards }
}

export async function signInWithCard(server: TestServer, card: Card): Promise<Person> {
  const child = await signUp(server)
  await child.ask('POST', '/functions/v1/student-login', {
    joinCode: card.join_code,
    studentCode: card.student_code,
    card: card.card,
  })
  return child
}
