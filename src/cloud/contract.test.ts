import { buildLibraryRecord, firstPiece, pieceToFile, readZip } from '@tuvo/kiremo'
import type { ActivityDraft } from '@tuvo/lessons'
import { afterAll, beforeAll, describe, expect, it, vi } from 'vitest'
import { WebSocket as SocketOfNode } from 'ws'
import { startTestServer, type TestServer } from '../../backend/testServer'
import { createBackendClient } from './api'
import { RealtimeTransport } from './live/realtime'
import type { CloudClient } from './operations'
import type { StudentCard } from './records'
import type { CloudSession } from './session'

// The client and the server are written apart from each other: here they have to understand each
// other, request by request.

const PASSWORD = 'uzun bir parola'
const said: string[] = []
let server: TestServer

/** A device with a client of its own; with a session it is another visit of the same one. */
function device(session: CloudSession | null = null, now = Date.now, fetchImpl = fetch) {
  let stored = session
  const client = createBackendClient({
    config: { url: server.address, anonKey: server.publicKey },
    store: {
      load: async () => stored,
      save: async (next) => {
        stored = next
      },
    },
    fetchImpl,
    now,
  })
  return { ...client, stored: () => stored }
}

/** Another visit on a network that can lose answers. */
async function shakyDevice(session: CloudSession | null) {
  const network = { losesAnswers: false }
  const fetchImpl: typeof fetch = async (...request) => {
    const answer = await fetch(...request)
    if (network.losesAnswers) throw new TypeError('Failed to fetch')
    return answer
  }
  const client = device(session, Date.now, fetchImpl)
  await client.restore()
  return { client, network }
}

const refusal = (code: string, rest = {}) => expect.objectContaining({ code, ...rest })
const record = (id: string, title = 'Yağmur') =>
  buildLibraryRecord({ ...firstPiece(), id, title }, 1_700_000_000_000)

const homeGame = (rounds: number): ActivityDraft => ({
  kind: 'home_game',
  payload: { rounds, level: 'kutu', scaleId: 'major' },
})
const asSent = <Value>(value: Value): Value => JSON.parse(JSON.stringify(value))

let emails = 0
const newEmail = () => `kisi-${++emails}@example.org`

async function newTeacher() {
  const teacher = device()
  await teacher.registerTeacher(newEmail(), PASSWORD, await server.newInvite(), 'tr')
  return teacher
}

async function newParent(linkCode: string | null = null) {
  const parent = device()
  await parent.registerParent(newEmail(), PASSWORD, 'en', linkCode)
  return parent
}

async function signInWith({ joinCode, studentCode, card }: StudentCard) {
  const child = device()
  await child.signInStudent(joinCode, studentCode, card)
  return child
}

/** A teacher with a class of children who are signed in. */
async function newClass(codes: string[]) {
  const teacher = await newTeacher()
  const { id: classId } = await teacher.createClass('3A', 'kutu', 'tr')
  const students = await teacher.addStudents(classId, codes)
  const cards = await teacher.issueCards(students.map(({ id }) => id))
  return { teacher, classId, cards, children: await Promise.all(cards.map(signInWith)) }
}

beforeAll(async () => {
  server = await startTestServer({ say: (line) => said.push(line) })
})
afterAll(() => server.close())

describe('accounts', () => {
  it('registers, signs in and out, and refuses what is wrong', async () => {
    const email = newEmail()
    const teacher = device()
    await expect(teacher.registerTeacher(email, PASSWORD, 'WRONG', 'tr')).rejects.toEqual(
      refusal('invalid_invite'),
    )
    expect(teacher.getSession()?.role).toBeNull()
    await teacher.acceptInvite(await server.newInvite(), 'tr')
    expect(teacher.stored()).toMatchObject({ role: 'teacher', isAnonymous: false })
    await expect(teacher.joinAsParent('tr', null)).rejects.toEqual(refusal('role_conflict'))
    await teacher.signOut()
    expect([teacher.getSession(), teacher.stored()]).toEqual([null, null])
    await expect(teacher.listClasses()).rejects.toEqual(refusal('unauthorized'))

    await expect(teacher.signIn(email, 'yanlış bir parola')).rejects.toEqual(refusal('invalid'))
    expect((await teacher.signIn(email, PASSWORD)).role).toBe('teacher')
    const other = device()
    for (const [address, password] of [
      [email, PASSWORD],
      [newEmail(), 'kısa'],
    ] as const)
      await expect(other.registerParent(address, password, 'tr', null)).rejects.toEqual(
        refusal('bad_request'),
      )
    await expect(newParent('WRONG')).rejects.toEqual(refusal('invalid_link'))
  })

  it('renews a session that ends, and restores it on the next visit', async () => {
    const first = (await newTeacher()).stored()!
    const later = () => Date.now() + 3_590_000
    const next = device(first, later)
    expect(await next.restore()).toMatchObject({ role: 'teacher', userId: first.userId })
    expect(next.stored()!.refreshToken).not.toBe(first.refreshToken)
    expect(await next.listClasses()).toEqual([])
    const refused = device({ ...first, refreshToken: 'unknown' }, later)
    expect(await refused.restore()).toBeNull()
    expect(refused.stored()).toBeNull()
  })

  it('signs in with the link of an e-mail', async () => {
    const email = newEmail()
    await device().registerParent(email, PASSWORD, 'tr', null)
    const client = device()
    await client.sendMagicLink(newEmail(), `${server.address}/#giris`)
    await client.sendMagicLink(email, `${server.address}/#giris`)
    const link = said.join('\n').match(/https?:\/\/\S*verify\S*/)![0]
    const answer = await fetch(link, { redirect: 'manual' })
    const hash = answer.headers.get('location')!.replace(/^[^#]*/, '')
    expect(await client.adoptSessionFromHash(hash)).toMatchObject({ role: 'parent' })
    expect(await client.adoptSessionFromHash('#access_token=a&refresh_token=b')).toBeNull()
  })
})

describe('a class', () => {
  it('is opened, filled, and put away', async () => {
    const { teacher, classId, cards, children } = await newClass(['a1', 'A1'])
    const [{ studentCode }] = cards as [StudentCard]
    expect(cards.map((card) => card.studentCode).sort()).toEqual(['A1', 'a1'])
    expect(children[0]!.getSession()).toMatchObject({
      role: 'student',
      isAnonymous: true,
      student: { classId, className: '3A', studentCode, level: 'kutu', region: 'tr' },
    })
    const students = await teacher.addStudents(classId, ['a1', 'a10', 'a2'])
    const inOrder = students.map(({ studentCode }) => studentCode.toLowerCase())
    expect(inOrder).toEqual(['a1', 'a1', 'a2', 'a10'])
    expect((await teacher.listClasses()).map(({ id }) => id)).toEqual([classId])
    await teacher.archiveClass(classId)
    expect(await teacher.listClasses()).toEqual([])
    expect((await teacher.listArchivedClasses())[0]!.archivedAt).toBeTruthy()
    await teacher.unarchiveClass(classId)
    expect(await teacher.listArchivedClasses()).toEqual([])

    const stranger = await newTeacher()
    expect(await stranger.listStudents(classId)).toEqual([])
    await expect(stranger.addStudents(classId, ['x'])).rejects.toEqual(refusal('forbidden'))
    await expect(stranger.issueCards([cards[0]!.studentId])).rejects.toEqual(refusal('forbidden'))
    await expect(children[0]!.createClass('4B')).rejects.toEqual(refusal('forbidden'))
  })

  it('is opened once, however often its teacher tries while answers are lost', async () => {
    const teacher = await newTeacher()
    const { client: desk, network } = await shakyDevice(teacher.stored())
    network.losesAnswers = true
    for (let tries = 0; tries < 2; tries++)
      await expect(desk.createClass('2-A')).rejects.toEqual(refusal('offline'))
    network.losesAnswers = false
    const opened = await desk.createClass('2-A')
    expect(await desk.listClasses()).toEqual([opened])
    await desk.createClass('2-A')
    expect(await desk.listClasses()).toHaveLength(2)
  })

  it('tells who tried too many cards, and leaves nobody half signed in', async () => {
    const { cards } = await newClass(['a1'])
    const child = device()
    const wrong = () => child.signInStudent(cards[0]!.joinCode, 'a1', 'AAAAAA')
    await expect(wrong()).rejects.toEqual(refusal('invalid'))
    await server.database.run('update app.tries set fails = 200')
    await expect(wrong()).rejects.toEqual(
      refusal('locked', { retryAfterSeconds: expect.any(Number) }),
    )
    expect([child.getSession(), child.stored()]).toEqual([null, null])
    await server.database.run('delete from app.tries')
  })

  it('keeps pieces with their revisions, each child its own', async () => {
    const { teacher, classId, cards, children } = await newClass(['a1', 'a2'])
    const [child, other] = [children[0]!, children[1]!]
    const first = await child.pushPiece(record('ders-h03'), null)
    if (first.kind !== 'ok') throw new Error('refused')
    expect(await other.pushPiece(record('ders-h03', 'Kar'), null)).toMatchObject({ kind: 'ok' })
    expect(await child.pushPiece(record('ders-h03'), null)).toEqual({
      kind: 'conflict',
      remoteRevision: first.revision,
    })
    const sent = record('ders-h03', `${'a'.repeat(59)}🎈`)
    const second = await child.pushPiece(sent, first.revision)
    expect(second.kind).toBe('ok')
    expect(await child.pushPiece(record('ders-h03'), first.revision)).toMatchObject({
      kind: 'conflict',
    })
    const pulled = await child.pullPiece('ders-h03')
    expect(pulled).toMatchObject({ title: 'a'.repeat(59), studentId: cards[0]!.studentId })
    expect(JSON.stringify(pulled!.record.file)).toBe(JSON.stringify(sent.file))
    expect(await child.listRemotePieces()).toHaveLength(1)
    expect(await teacher.listClassPieces(classId)).toHaveLength(2)
    const own = await teacher.pushPiece(record('p-1'), null)
    expect(own.kind).toBe('ok')
    expect(await teacher.listRemotePieces()).toHaveLength(1)

    await child.deleteRemotePiece('ders-h03')
    expect(await child.pullPiece('ders-h03')).toBeNull()
    await expect(child.pushPiece(record('ders-h03'), first.revision)).rejects.toEqual(
      refusal('conflict'),
    )
    const anew = await child.pushPiece(record('ders-h03'), null)
    expect(anew.kind === 'ok' && anew.revision).toBeGreaterThan(first.revision)
    expect(await other.pullPiece('ders-h03')).toMatchObject({ title: 'Kar' })
  })

  it('gets activities and answers them', async () => {
    const { teacher, classId, children } = await newClass(['a1'])
    const child = children[0]!
    const piece: ActivityDraft = {
      kind: 'piece',
      payload: { title: 'Yağmur', file: asSent(pieceToFile(firstPiece())) },
    }
    await teacher.sendActivity(classId, homeGame(1))
    const { id, sentAt } = await teacher.sendActivity(classId, piece)
    expect(Math.abs(sentAt - Date.now())).toBeLessThan(60_000)
    expect(await child.listOpenActivities(classId)).toMatchObject([piece, homeGame(1)])
    // A damaged row doesn't hide the others.
    await child.submitResult(id, 'a1', [1])
    await server.database.run(
      `update public.activity_results set payload = '{}' where activity_id = '${id}'`,
    )
    await child.submitResult(id, 'a1', [100, null])
    expect(await teacher.listActivityResults(id)).toEqual([
      { studentCode: 'a1', percents: [100, null] },
    ])
    await teacher.closeActivity(id)
    expect(await child.listOpenActivities(classId)).toHaveLength(1)
    await expect(child.submitResult(id, 'a1', [1])).rejects.toEqual(refusal('forbidden'))
    await expect(teacher.submitResult(id, 'a1', [1])).rejects.toEqual(refusal('forbidden'))
    await expect(child.sendActivity(classId, homeGame(1))).rejects.toEqual(refusal('forbidden'))

    // Over night the server closes what is still open, and no answer is lost.
    expect(await teacher.listClosedActivities(classId)).toMatchObject([piece])
    await server.database.run(
      `update public.activities set sent_at = sent_at - interval '12 hours' where class_id = '${classId}'`,
    )
    expect(await teacher.listClosedActivities(classId)).toMatchObject([piece])
    await server.database.run('select public.tidy()')
    expect(await teacher.listClosedActivities(classId)).toMatchObject([piece, homeGame(1)])
    const offered = [
      teacher.listOpenActivities,
      child.listOpenActivities,
      child.listClosedActivities,
    ]
    for (const list of offered) expect(await list(classId)).toEqual([])
  })

  it('holds a live lesson, also over a gap in the network', async () => {
    vi.stubGlobal('window', new EventTarget())
    const { teacher, classId, children } = await newClass(['a1'])
    const sockets: WebSocket[] = []
    const openSocket = (address: string) => {
      const socket = new SocketOfNode(address) as unknown as WebSocket
      sockets.push(socket)
      return socket
    }
    async function join(cloud: CloudClient, role: 'teacher' | 'student') {
      const student = role === 'student' ? { studentCode: 'a1' } : {}
      const transport = new RealtimeTransport({ cloud, classId, role, openSocket, ...student })
      const heard: string[] = []
      await transport.start(
        (message) => {
          const what = 'activity' in message ? message.activity.id : Object.values(message).at(1)
          heard.push(`${message.t} ${what}`)
        },
        (isConnected) => heard.push(isConnected ? 'connected' : 'cut off'),
      )
      const hears = (message: string) =>
        vi.waitFor(() => expect(heard).toContain(message), { timeout: 20_000 })
      return { transport, hears }
    }

    const child = await join(children[0]!, 'student')
    await child.transport.send({ t: 'hello', studentCode: 'a1' })
    await child.hears('hello a1')
    const desk = await join(teacher, 'teacher')
    await desk.hears('hello a1')
    const first = await desk.transport.publishActivity(homeGame(1))
    await child.hears(`activity ${first.id}`)
    const answer = { activityId: first.id, studentCode: 'a1', percents: [100] }
    await child.transport.send({ t: 'result', ...answer })
    await desk.hears(`result ${first.id}`)

    sockets[0]!.close()
    await child.hears('cut off')
    await desk.transport.send({ t: 'close', activityId: first.id })
    const missed = await desk.transport.publishActivity(homeGame(1))
    await child.hears(`activity ${missed.id}`)
    await child.hears(`close ${first.id}`)
    await child.transport.send({ t: 'bye', studentCode: 'a1' })
    await desk.hears('bye a1')
    for (const { transport } of [child, desk]) transport.stop()

    // Nobody has ended the lesson, but on the next day the answers are still there.
    const answered = { ...answer, activityId: missed.id }
    await child.transport.send({ t: 'result', ...answered })
    await server.database.run(
      `update public.activities set sent_at = sent_at - interval '20 hours' where class_id = '${classId}'`,
    )
    await server.database.run('select public.tidy()')
    const nextDay = await join(teacher, 'teacher')
    await nextDay.hears(`result ${missed.id}`)
    await nextDay.hears(`close ${missed.id}`)
    nextDay.transport.stop()
    vi.unstubAllGlobals()
  })

  it('carries a lesson to thirty tablets, and every answer back', async () => {
    vi.stubGlobal('window', { addEventListener() {}, removeEventListener() {} })
    const codes = Array.from({ length: 30 }, (_, index) => `k${index}`)
    const { teacher, classId, children, cards } = await newClass(codes)
    const openSocket = (address: string) => new SocketOfNode(address) as unknown as WebSocket
    const arrivals = new Map<string, number>()
    /** Whoever has no student code is the teacher. */
    async function enter(cloud: CloudClient, studentCode = '') {
      const role = studentCode ? 'student' : 'teacher'
      const transport = new RealtimeTransport({ cloud, classId, role, openSocket, studentCode })
      await transport.start((message) => {
        const from = 'studentCode' in message ? message.studentCode : ''
        const about = message.t === 'activity' ? message.activity.id : message.t
        arrivals.set(`${about} from "${from}" to "${studentCode}"`, performance.now())
      })
      return { transport, studentCode }
    }
    const desk = await enter(teacher)
    const tablets = await Promise.all(
      children.map((child, index) => enter(child, cards[index]!.studentCode)),
    )

    const delays: number[] = []
    /** Notes how long a message is under way. */
    async function deliver(key: string, sentAt: number) {
      await vi.waitFor(() => expect(arrivals.get(key)).toBeGreaterThan(sentAt), 30_000)
      delays.push(arrivals.get(key)! - sentAt)
    }
    await Promise.all(
      tablets.map(async ({ transport, studentCode }) => {
        const sentAt = performance.now()
        await transport.send({ t: 'hello', studentCode })
        await deliver(`hello from "${studentCode}" to ""`, sentAt)
      }),
    )
    for (let round = 0; round < 3; round++) {
      const sentAt = performance.now()
      const { id: activityId } = await desk.transport.publishActivity({
        kind: 'home_game',
        payload: { rounds: 1, level: 'kutu', scaleId: 'major' },
      })
      await Promise.all(
        tablets.map(async ({ transport, studentCode }, index) => {
          await deliver(`${activityId} from "" to "${studentCode}"`, sentAt)
          // Children don't answer in the same instant.
          await new Promise((resolve) => setTimeout(resolve, index * 40))
          const answeredAt = performance.now()
          await transport.send({ t: 'result', activityId, studentCode, percents: [100] })
          await deliver(`result from "${studentCode}" to ""`, answeredAt)
        }),
      )
    }
    delays.sort((a, b) => a - b)
    expect(delays).toHaveLength(30 * 7)
    expect(delays[30 * 3.5]).toBeLessThan(100)
    for (const { transport } of [desk, ...tablets]) transport.stop()
    vi.unstubAllGlobals()
  })

  it('gets homework and attendance, from the desk and by PIN', async () => {
    const { teacher, classId, cards, children } = await newClass(['a1', 'a2'])
    const child = children[0]!
    const { studentId } = cards[0]!
    expect(await child.markAttendancePin('1234')).toEqual({ ok: false, reason: 'no_pin' })
    expect(await teacher.hasTeacherPin()).toBe(false)
    await teacher.setTeacherPin('1234')
    expect(await teacher.hasTeacherPin()).toBe(true)
    await expect(teacher.setTeacherPin('12')).rejects.toEqual(refusal('bad_request'))
    await expect(child.setTeacherPin('1234')).rejects.toEqual(refusal('forbidden'))

    expect(await teacher.assignHomework(classId, null, 3, '  ', '2026-09-30')).toBe(2)
    expect(await child.myHomework()).toMatchObject([
      { studentId, classId, week: 3, note: null, dueOn: '2026-09-30', doneAt: null },
    ])
    await child.completeHomework(3)
    expect(await child.assignHomeworkPin('1234', 4, ' Yavaş çal ')).toEqual({ ok: true })
    const homework = await teacher.listClassHomework(classId)
    expect(homework.find(({ week }) => week === 4)?.note).toBe('Yavaş çal')
    expect(homework.filter(({ doneAt }) => doneAt)).toHaveLength(1)

    await teacher.markAttendance(classId, studentId, '2026-09-01', true)
    expect(await teacher.listAttendance(classId, '2026-09-01')).toEqual([studentId])
    await teacher.markAttendance(classId, studentId, '2026-09-01', false)
    expect(await teacher.listAttendance(classId, '2026-09-01')).toEqual([])
    expect(await child.markAttendancePin('1234')).toEqual({ ok: true })
    expect(await child.markAttendancePin('9999')).toEqual({ ok: false, reason: 'invalid' })
    expect(await teacher.markAttendancePin('1234')).toEqual({ ok: false, reason: 'not_student' })
    const stranger = await newTeacher()
    await expect(stranger.assignHomework(classId, null, 3, '', null)).rejects.toEqual(
      refusal('forbidden'),
    )
  })

  it('knows the progress of a child on every tablet', async () => {
    const { cards, children } = await newClass(['a1'])
    const tablets = [children[0]!, await signInWith(cards[0]!)] as const
    await tablets[0].mergeProgress([1, 2], [2])
    expect(await tablets[1].mergeProgress([1], [])).toEqual({ completed: [1, 2], pending: [2] })
    await tablets[0].mergeProgress([1, 2], [])
    expect(await tablets[1].mergeProgress([1, 2], [2])).toEqual({ completed: [1, 2], pending: [] })
    await tablets[0].sendTune(2, [1, 3, 5, 8])
    await expect((await newTeacher()).mergeProgress([], [])).rejects.toEqual(refusal('forbidden'))
  })
})

describe('a parent', () => {
  it('sees the child, gives consents, and takes everything away', async () => {
    const { teacher, cards, children } = await newClass(['a1', 'a2'])
    const { studentId } = cards[0]!
    const code = await teacher.createParentLink(studentId)
    const parent = await newParent(code)
    await expect(newParent(code)).rejects.toEqual(refusal('invalid_link'))
    await parent.linkChild(await teacher.createParentLink(cards[1]!.studentId))
    expect((await parent.listChildren()).map((child) => child.studentCode)).toEqual(['a1', 'a2'])

    const consents = await parent.setConsent(studentId, 'I3', true)
    expect(consents).toMatchObject({ I3: { granted: true, textVersion: 'yer-tutucu-0' } })
    expect(await children[0]!.myConsents()).toEqual(consents)
    expect(await parent.childPlacements()).toMatchObject([
      { studentId, inClass: true, className: '3A', tuvo: false },
      { inClass: true },
    ])
    expect(await parent.releaseChild(studentId)).toBe(false)
    expect(await teacher.releaseStudent(studentId)).toBe(false)

    await children[0]!.pushPiece(record('p-1'), null)
    expect(await parent.listChildPieces(studentId)).toMatchObject([
      { record: { id: expect.any(String), title: 'Yağmur', file: asSent(record('p-1').file) } },
    ])
    const archive = readZip(await parent.exportChild(studentId))
    expect(archive.ok && archive.value.map(({ name }) => name)).toContain('veriler.json')

    const stranger = await newParent()
    await expect(stranger.setConsent(studentId, 'I3', false)).rejects.toEqual(refusal('forbidden'))
    await expect(stranger.exportChild(studentId)).rejects.toEqual(refusal('forbidden'))
    await expect(stranger.deleteChild(studentId)).rejects.toEqual(refusal('forbidden'))
    await parent.deleteChild(studentId)
    expect(await parent.listChildren()).toHaveLength(1)
    await expect(children[0]!.listRemotePieces()).rejects.toEqual(refusal('unauthorized'))
    expect([await children[0]!.isSignInKnown(), children[0]!.isDeleted()]).toEqual([false, true])
  })
})

it('lets an adult in with a Tuvo account, and the child with its code', async () => {
  const teacher = await newTeacher()
  const { id: classId, joinCode } = await teacher.createClass('3A')
  await teacher.setTeacherPin('1234')
  const page = Object.assign(new URL(`${server.address}/`), {
    assign: vi.fn<(to: string) => void>(),
  })
  const kept = new Map<string, string>()
  vi.stubEnv('VITE_CLOUD_URL', server.address)
  vi.stubEnv('VITE_CLOUD_KEY', server.publicKey)
  vi.stubGlobal('window', {
    location: page,
    history: { replaceState: (_: unknown, __: string, to: string) => open(to) },
    sessionStorage: {
      getItem: (key: string) => kept.get(key) ?? null,
      setItem: (key: string, value: string) => kept.set(key, value),
      removeItem: (key: string) => kept.delete(key),
    },
  })
  const open = (to: string) => {
    page.href = new URL(to, page).href
  }
  const submit = (address: string, fields: Record<string, string>) => {
    const body = new URLSearchParams([...new URL(address).searchParams, ...Object.entries(fields)])
    return fetch(new URL('/tuvo', address), { method: 'POST', body, redirect: 'manual' })
  }
  const tuvo = await import('./tuvo')
  const { cloudClient } = await import('./client')

  await tuvo.startTuvoSignIn()
  const signInPage = page.assign.mock.lastCall![0]
  const account = { email: newEmail(), password: PASSWORD }
  const back = await submit(signInPage, { ...account, action: 'register' })
  open(back.headers.get('location')!)
  expect(await tuvo.finishTuvoSignIn('tr')).toMatchObject({ ok: true, isNew: true })
  expect(page.search).toBe('')
  expect((await cloudClient.joinAsParent('tr', null)).role).toBe('parent')
  expect(await tuvo.finishTuvoSignIn('tr')).toEqual({ ok: false, reason: 'durum_uyusmuyor' })

  const children = await (await submit(signInPage, { ...account, action: 'children' })).text()
  const token = children.match(/name="token" value="([^"]+)"/)![1]!
  const shown = await (await submit(signInPage, { token, action: 'code' })).text()
  const code = shown.match(/class="code">([\d ]+)</)![1]!
  expect(await tuvo.signInWithChildCode('1234-567')).toMatchObject({ ok: false })
  expect(await tuvo.signInWithChildCode('0000 0000')).toMatchObject({ ok: false })
  expect(await tuvo.signInWithChildCode(code)).toMatchObject({
    ok: true,
    session: { role: 'student', student: { className: 'Ravelo' } },
  })
  expect(await cloudClient.markAttendancePin('1234')).toEqual({ ok: false, reason: 'no_teacher' })
  expect(await cloudClient.linkStudentPin(` ${joinCode.toLowerCase()} `, '1234')).toEqual({
    ok: true,
    status: 'added',
  })
  expect(cloudClient.getSession()!.student).toMatchObject({ classId, className: '3A' })
  expect(await teacher.addStudentByTuvoCode(classId, code)).toMatchObject({
    ok: true,
    status: 'already_yours',
  })
  expect(await teacher.addStudentByTuvoCode(classId, '0000-0000')).toEqual({
    ok: false,
    reason: 'not_found',
  })
  const [student] = await teacher.listStudents(classId)
  expect(await teacher.releaseStudent(student!.id)).toBe(true)
  vi.unstubAllGlobals()
  vi.unstubAllEnvs()
})
