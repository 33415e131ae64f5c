import { request } from 'node:http'
import { afterAll, beforeAll, beforeEach, describe, expect, it } from 'vitest'
import {
  type Card,
  openClass,
  PASSWORD,
  type Person,
  signInWithCard,
  signUp,
  signUpTeacher,
} from './testClient'
import { startTestServer, type TestServer } from './testServer'

const [HERE, ELSEWHERE] = ['127.0.0.1', '127.0.0.2']
let server: TestServer
let teacher: Person
let classId: string
let cards: Card[]
let childCodes: string[]
let child: Person
let guest: Person

const letPass = (interval: string) =>
  server.database.run(`update app.tries set last_at = last_at - interval '${interval}'`)

beforeAll(async () => {
  server = await startTestServer()
  teacher = await signUpTeacher(server, 'ogretmen@example.org')
  const students = Array.from({ length: 30 }, (_, index) => `a${index}`)
  const opened = await openClass(teacher, 'ABCDEF', students)
  classId = opened.id
  cards = opened.cards
  child = await signInWithCard(server, cards[0]!)
  guest = await signUp(server)
  const made = await server.database.transaction((query) =>
    query('select public.new_tuvo_child($1) as code from generate_series(1, 30)', [teacher.id]),
  )
  childCodes = made.map(({ code }) => code as string)
  const other = await signUpTeacher(server, 'diger@example.org')
  await openClass(other, 'GHJKLM', [])
  await call(teacher, 'set_teacher_pin', { p_pin: '4321' })
  await call(other, 'set_teacher_pin', { p_pin: '1234' })
})
afterAll(() => server.close())

type Outcome = 'in' | 'wrong' | 'locked'
const outcomeOf = (text: string): Outcome =>
  /locked|Çok fazla/.test(text)
    ? 'locked'
    : /invalid|not_found|doğrulanamadı/.test(text)
      ? 'wrong'
      : 'in'

/** What a device keeps of those who signed in on it. */
interface Device {
  cookie?: string
}

/** Asks from one of this machine's addresses, as another device does. */
const send = (
  localAddress: string,
  path: string,
  sent: object,
  kept: Device = {},
  { token }: Person = guest,
) =>
  new Promise<Outcome>((resolve, reject) => {
    const headers = { apikey: server.publicKey, authorization: `Bearer ${token}`, ...kept }
    const options = { method: 'POST', localAddress, headers }
    const asked = request(server.address + path, options, async (answer) => {
      const [given] = answer.headers['set-cookie'] ?? []
      if (given) kept.cookie = given.split(';')[0]!
      let text = ''
      for await (const part of answer.setEncoding('utf8')) text += part
      resolve(outcomeOf(text))
    })
    asked.on('error', reject)
    asked.end(JSON.stringify(sent))
  })

const call = async (who: Person, name: string, sent: object) =>
  outcomeOf(JSON.stringify((await who.ask('POST', `/rest/v1/rpc/${name}`, sent)).body))
const enterCard = (from: string, { join_code, student_code }: Card, card: string, kept = {}) =>
  send(
    from,
    '/functions/v1/student-login',
    { joinCode: join_code, studentCode: student_code, card },
    kept,
  )
const enterChildCode = (from: string, kod: string, kept = {}) =>
  send(from, '/functions/v1/tuvo-cocuk-al', { kod }, kept)
const enterPassword = (from: string, name: string, password: string, kept = {}) =>
  send(from, '/auth/v1/token?grant_type=password', { email: `${name}@example.org`, password }, kept)
const addChild = (p_code: string) =>
  call(teacher, 'add_student_by_tuvo_code', { p_class: classId, p_code })
const enterPin = (p_join_code: string, p_pin: string) =>
  call(child, 'link_student_pin', { p_join_code, p_pin })

/** How many wrong tries somebody has who also signs in correctly now and then. */
async function guessesUntilLocked(guess: () => Promise<Outcome>, own: () => Promise<Outcome>) {
  for (let guesses = 0; guesses < 300; guesses++) {
    if (guesses % 4 === 3 && (await own()) !== 'in') return guesses
    if ((await guess()) === 'locked') return guesses
  }
  return Number.POSITIVE_INFINITY
}

// Not every system gives a machine a second address of its own.
describe.skipIf(process.platform === 'darwin')('whoever tries codes', () => {
  const ways = [
    {
      by: 'card',
      guess: () => enterCard(ELSEWHERE, cards[1]!, 'AAAAAA'),
      own: () => enterCard(ELSEWHERE, cards[0]!, cards[0]!.card),
      victim: (from: string) => enterCard(from, cards[1]!, cards[1]!.card),
      ...{ allowed: 200, pause: '5 seconds' },
    },
    {
      by: 'child code',
      guess: () => enterChildCode(ELSEWHERE, '00000000'),
      own: () => enterChildCode(ELSEWHERE, childCodes[0]!),
      victim: (from: string) => enterChildCode(from, childCodes[1]!),
      ...{ allowed: 100, pause: '10 minutes' },
    },
    {
      by: 'password',
      guess: () => enterPassword(ELSEWHERE, 'ogretmen', 'yanlış bir parola'),
      own: () => enterPassword(ELSEWHERE, 'diger', PASSWORD),
      victim: (from: string) => enterPassword(from, 'ogretmen', PASSWORD),
      ...{ allowed: 20, pause: '5 minutes' },
    },
  ]

  it.each(ways)('by $by is slowed down, and keeps nobody else out', async (way) => {
    const guesses = await guessesUntilLocked(way.guess, way.own)
    expect(guesses).toBeGreaterThanOrEqual(way.allowed)
    expect(guesses).toBeLessThan(way.allowed * 1.2) // Time passes meanwhile.
    await server.database.run('update app.tries set fails = ceil(fails), last_at = now()')
    expect(await way.victim(ELSEWHERE)).toBe('locked')
    expect(await way.victim(HERE)).toBe('in')
    expect(await way.guess()).toBe('locked')
    await letPass(way.pause)
    expect([await way.guess(), await way.guess()]).toEqual(['wrong', 'locked'])
    await letPass(way.pause)
    expect(await way.victim(ELSEWHERE)).toBe('in')
  })
})

it('lets devices in on which somebody signed in before, whoever tries codes behind the same address', async () => {
  await letPass('2 days')
  const enter = (card: Card, kept = {}) => enterCard(HERE, card, card.card, kept)
  const enterDesk = (kept = {}) => enterPassword(HERE, 'ogretmen', PASSWORD, kept)
  const [tablet, laptop] = [{}, {}]
  expect([await enter(cards[2]!, tablet), await enterDesk(laptop)]).toEqual(['in', 'in'])
  const marks = [{ ...tablet }, { ...laptop }]
  // Whoever signs in again is counted as before.
  expect([await enter(cards[2]!, tablet), await enterDesk(laptop)]).toEqual(['in', 'in'])
  expect([tablet, laptop]).toEqual(marks)

  await enterCard(HERE, cards[2]!, 'AAAAAA')
  await enterPassword(HERE, 'ogretmen', 'yanlış bir parola')
  await server.database.run(
    `update app.tries set fails = 250, last_at = now() where key like '%@${HERE}'`,
  )
  expect([await enter(cards[3]!), await enterDesk()]).toEqual(['locked', 'locked'])
  expect([await enter(cards[3]!, tablet), await enterDesk(laptop)]).toEqual(['in', 'in'])
  const forged = { cookie: `${(marks[0] as { cookie: string }).cookie}x` }
  expect(await enter(cards[3]!, forged)).toBe('locked')
})

it('lets a class in behind one address in which everybody mistypes twice', async () => {
  await letPass('2 days')
  const enter = (way: (code: string) => Promise<Outcome>, right: string) =>
    Promise.all([way('00000000'), way('11111111')]).then(async (wrong) => [
      ...wrong,
      await way(right),
    ])
  const found = await Promise.all([
    ...cards.map((card) => enter((code) => enterCard(HERE, card, code), card.card)),
    ...childCodes.map((right) => enter((code) => enterChildCode(HERE, code), right)),
  ])
  expect(found).toEqual(found.map(() => ['wrong', 'wrong', 'in']))
})

it('locks nobody out when the clock of the server is set back', async () => {
  const enter = () => enterCard(HERE, cards[4]!, cards[4]!.card)
  await enterCard(HERE, cards[4]!, 'AAAAAA')
  await letPass('-400 days')
  expect(await enter()).toBe('in')
  await server.database.run(`update app.tries set fails = 200 where key = 'card@${HERE}'`)
  await letPass('-400 days')
  expect(await enter()).toBe('locked')
  await letPass('5 seconds')
  expect(await enter()).toBe('in')
})

it('lets no teacher find children by trying codes, and no child a PIN', async () => {
  const add = (code: string) => () => addChild(code)
  expect(await guessesUntilLocked(add('00000000'), add(childCodes[0]!))).toBe(30)
  const tryPin = (joinCode: string, pin: string) => () => enterPin(joinCode, pin)
  expect(await guessesUntilLocked(tryPin('ABCDEF', '0000'), tryPin('GHJKLM', '1234'))).toBe(10)
})

// Not every system gives a machine further addresses of its own.
describe.skipIf(process.platform === 'darwin')('of somebody who comes from many places', () => {
  const places = Array.from({ length: 11 }, (_, index) => `127.0.0.${index + 1}`)
  const NEW_PLACE = '127.0.0.99'
  beforeEach(() => server.database.run('delete from app.tries'))

  async function newChildCode(adult = guest.id) {
    const [made] = await server.database.transaction((query) =>
      query('select public.new_tuvo_child($1) as code', [adult]),
    )
    return made!.code as string
  }
  /** The account of a child, which anybody can make. */
  async function newChild(kept: Device = {}, adult = guest.id) {
    const stranger = await signUp(server)
    const sent = { kod: await newChildCode(adult) }
    await send(HERE, '/functions/v1/tuvo-cocuk-al', sent, kept, stranger)
    return stranger
  }
  const joinClass = (from: string, p_pin: string, who: Person, kept = {}) =>
    send(from, '/rest/v1/rpc/link_student_pin', { p_join_code: 'ABCDEF', p_pin }, kept, who)

  /**
   * Tries from each of these places until it is locked there, and counts the tries that were
   * checked.
   */
  async function tryAll(guess: (from: string) => Promise<Outcome>, from = places) {
    const counts = await Promise.all(
      from.map(async (place) => {
        let looked = 0
        while ((await guess(place)) === 'wrong') looked += 1
        return looked
      }),
    )
    return counts.reduce((sum, count) => sum + count, 0)
  }

  it('wrong passwords lock nobody else out, neither at home nor on a new device', async () => {
    const enter = (from: string, kept = {}) => enterPassword(from, 'ogretmen', PASSWORD, kept)
    const laptop = {}
    expect(await enter(HERE, laptop)).toBe('in')
    await tryAll((from) => enterPassword(from, 'ogretmen', 'yanlış bir parola'))
    expect(await enter(HERE)).toBe('locked')
    expect([await enter(HERE, laptop), await enter(NEW_PLACE)]).toEqual(['in', 'in'])
    // Somebody guesses on another device on which she has signed in.
    const classTablet = {}
    await enter(NEW_PLACE, classTablet)
    await tryAll(
      (from) => enterPassword(from, 'ogretmen', 'yanlış bir parola', classTablet),
      [HERE],
    )
    expect([await enter(HERE, classTablet), await enter(HERE, laptop)]).toEqual(['locked', 'in'])
  })

  it('wrong child codes lock no family out', async () => {
    const [code, sibling] = [await newChildCode(teacher.id), await newChildCode(teacher.id)]
    const tablet = {}
    expect(await enterChildCode(HERE, code, tablet)).toBe('in')
    const known = { ...tablet }
    await tryAll((from) => enterChildCode(from, '00000000'))
    expect(await enterChildCode(HERE, code)).toBe('locked')
    const entered = [
      await enterChildCode(HERE, code, tablet),
      await enterChildCode(HERE, sibling, tablet),
      await enterChildCode(NEW_PLACE, code),
    ]
    expect(entered).toEqual(['in', 'in', 'in'])
    // The tablet is known for this family only, so it doesn't help to guess other codes.
    expect(await enterChildCode(HERE, await newChildCode(), known)).toBe('locked')
    expect(await tryAll((from) => enterChildCode(from, '00000000', known), [HERE])).toBe(0)
    await server.database.run(`update app.tries set fails = 100 where key like 'family-code:%'`)
    expect(await enterChildCode(HERE, code, known)).toBe('locked')
  })

  it("children can't find a PIN by trying, and lock no teacher out", async () => {
    const classTablet = {}
    await enterCard(HERE, cards[5]!, cards[5]!.card, classTablet)
    const guess = async (from: string) => joinClass(from, '0000', await newChild())
    await tryAll(guess)
    const mark = { p_pin: '4321' }
    const pupil = await signInWithCard(server, cards[5]!)
    const typed = [
      await send(HERE, '/rest/v1/rpc/mark_attendance_pin', mark, {}, pupil),
      await joinClass(HERE, '4321', await newChild(classTablet), classTablet),
      await joinClass(NEW_PLACE, '4321', await newChild()),
    ]
    expect(typed).toEqual(['in', 'in', 'in'])
    // On a tablet that nobody of the class has used before, the teacher has to sign in once.
    const newTablet = {}
    expect(await joinClass(HERE, '4321', await newChild(newTablet), newTablet)).toBe('locked')
    await enterPassword(HERE, 'ogretmen', PASSWORD, newTablet)
    expect(await joinClass(HERE, '4321', await newChild(newTablet), newTablet)).toBe('in')

    const others = Array.from({ length: 40 }, (_, index) => `127.0.1.${index + 1}`)
    expect(await tryAll(guess, others)).toBeLessThan(20)
  })

  it("families that guess lock out only those who joined in the same week, and can't find a PIN together", async () => {
    const families = (days: number, count: number) =>
      server.database.transaction((query) =>
        query(
          `insert into auth.users (created_at)
            select now() - $1 * interval '1 day' from generate_series(1, $2) returning id`,
          [days, count],
        ),
      )
    const childrenOf = async (days: number, count: number) =>
      Promise.all((await families(days, count)).map(({ id }) => newChild({}, id as string)))
    await tryAll(async (from) => joinClass(from, '0000', await newChild()))
    const [child, late] = await childrenOf(1, 2)
    expect(await joinClass(HERE, '0000', child!)).toBe('wrong')
    expect(await joinClass(HERE, '4321', child!)).toBe('in')

    const prepared = await childrenOf(30, 20)
    let looked = 0
    for (const one of prepared) while ((await joinClass(HERE, '0000', one)) === 'wrong') looked += 1
    expect(looked).toBe(60)
    expect(await joinClass(HERE, '4321', late!)).toBe('in')

    expect(await joinClass(HERE, '4321', await newChild())).toBe('locked')
    await call(teacher, 'set_teacher_pin', { p_pin: '5678' })
    expect(await joinClass(HERE, '5678', await newChild())).toBe('in')
    await call(teacher, 'set_teacher_pin', { p_pin: '4321' })
  })
})
