import { type LibraryRecord, pickRandom, type Random, seededRandom } from '@tuvo/kiremo'
import { createBackendClient } from '../api'
import type { CloudClient } from '../operations'
import type { CloudSession } from '../session'
import { SyncEngine, type SyncView } from './engine'
import { EMPTY_SYNC_STATE } from './state'

// A small world for tests: two children share two tablets, save and delete pieces, sign in and out,
// reload the page and lose the network at any moment, all from one seed. The client and the sync are
// the real ones; only the backend and the devices are played.

const CHILDREN = ['child-1', 'child-2']
/** The piece of a lesson, which every child has, and one of the child's own. */
const piecesOf = (child = '') => ['ders-h03', `p-${child}`]
const TOKEN_SECONDS = 60
/** More than these are never needed until everything is at rest. */
const MOST_REQUESTS = 300

/** One save of a child. Its text is the piece's title, so that it can be found anywhere. */
interface Save {
  text: string
  child: string
  tablet: Tablet
  pieceId: string
  /** What became of it on the tablet, when it isn't the child's newest there any more. */
  end?: 'replaced' | 'deleted' | 'discarded'
  hasArrived?: boolean
}

interface Row {
  id: string
  student_id: string
  title: string
  file: unknown
  editor: unknown
  revision: number
  updated_at: string
}

const MINUTE = 60_000

/** As much of an answer as the client reads: whole ones would take most of the time. */
function reply(value: unknown, status = 200): Response {
  const text = value === null ? '' : JSON.stringify(value)
  const json = async () => JSON.parse(text)
  return { ok: status < 300, status, text: async () => text, json } as Response
}

export class World {
  readonly faults: string[] = []
  readonly saves = new Map<string, Save>()
  /** The rows that their own child has deleted somewhere. */
  readonly deleted = new Set<string>()
  readonly random: Random
  now = 1_000_000
  isReliable = false
  private readonly rows = new Map<string, Row>()
  private readonly students = new Map<string, string>()
  private readonly waiting: { tablet: Tablet; settle: () => void }[] = []
  private count = 0
  private revision = 0
  readonly tablets: Tablet[]

  constructor(seed: number) {
    this.random = seededRandom(seed)
    this.tablets = [new Tablet(this, 0), new Tablet(this, 1)]
  }

  next(prefix: string): string {
    this.count += 1
    return `${prefix}${this.count}`
  }

  /** Puts a request on its way: it may get lost there, or its answer on the way back. */
  send(tablet: Tablet, address: string, request: RequestInit = {}): Promise<Response> {
    return new Promise((resolve, reject) => {
      const settle = () => {
        const luck = this.isReliable ? 1 : this.random()
        const answer = luck < 0.15 ? undefined : this.answer(tablet, new URL(address), request)
        if (answer && luck > 0.3) resolve(answer)
        else reject(new TypeError('network'))
      }
      this.waiting.push({ tablet, settle })
    })
  }

  /** Lets one of the waiting requests arrive: the latest, or one that was stuck since long ago. */
  deliver(): boolean {
    const isLatest = this.random() < 0.7
    const [request] = isLatest ? this.waiting.splice(-1) : this.waiting.splice(0, 1)
    request?.settle()
    return request !== undefined
  }

  /** The page of a tablet is gone: what it had sent has arrived by now, or never will. */
  cut(tablet: Tablet): void {
    const sent = this.waiting.filter((request) => request.tablet === tablet)
    for (const request of sent) {
      this.waiting.splice(this.waiting.indexOf(request), 1)
      if (this.random() < 0.5) request.settle()
    }
  }

  rowOf(child: string, id: string): Row | undefined {
    return this.rows.get(`${child}/${id}`)
  }

  private answer(tablet: Tablet, { pathname, searchParams }: URL, request: RequestInit): Response {
    const body = request.body ? JSON.parse(String(request.body)) : undefined
    const { authorization = '' } = request.headers as Record<string, string>
    const [, token = ''] = authorization.split(' ')
    const [account = ''] = token.split('.')
    if (pathname === '/auth/v1/signup') return this.session(this.next('account-'))
    if (pathname === '/auth/v1/token') return this.session(body.refresh_token.split('.')[0])
    if (pathname === '/functions/v1/student-login') {
      this.students.set(account, body.studentCode)
      const student = { student_id: body.studentCode, student_code: body.studentCode }
      return reply({ ...student, class_id: 'c', class_name: 'C', level: '', region: '' })
    }
    const child = this.students.get(account)
    if (!child || Number(token.split('.')[1]) <= this.now) return reply({}, 401)
    if (pathname !== '/rest/v1/pieces') return reply([])
    const id = body?.id ?? searchParams.get('id')?.slice(3)
    return this.changePiece(tablet, child, id, request.method ?? 'GET', body, searchParams)
  }

  private session(account: string): Response {
    return reply({
      access_token: `${account}.${this.now + TOKEN_SECONDS * 1000}`,
      refresh_token: `${account}.refresh`,
      expires_in: TOKEN_SECONDS,
      user: { id: account, is_anonymous: true },
    })
  }

  private changePiece(
    tablet: Tablet,
    child: string,
    id: string,
    method: string,
    body: Partial<Row> | undefined,
    query: URLSearchParams,
  ): Response {
    const key = `${child}/${id}`
    const row = this.rows.get(key)
    if (method === 'GET') return reply(row ? [row] : [])
    if (method === 'DELETE') {
      if (row && !this.deleted.has(key))
        this.faults.push(`${row.title} was deleted by another child`)
      this.rows.delete(key)
      return reply(null, 204)
    }
    if (method === 'POST') {
      if (body?.student_id !== child) return reply({}, 403)
      if (row) return reply({}, 409)
    } else if (!row || `eq.${row.revision}` !== query.get('revision')) return reply([])
    const save = this.saves.get(body!.title!)!
    if (save.child !== child) this.faults.push(`${save.text} reached another child`)
    if (row && !tablet.seen.has(row.title)) this.faults.push(`${row.title} was overwritten unseen`)
    save.hasArrived = true
    // A piece that is deleted and made anew must not have a revision again.
    this.revision += 1
    const { revision } = this
    const written = { ...row, ...body, id, revision, updated_at: '2026-01-01T00:00:00Z' } as Row
    this.rows.set(key, written)
    return reply([written])
  }

  /** What a child would complain about in the end. */
  findLosses(): string[] {
    return [...this.saves.values()].flatMap((save) => {
      const isThere = this.rowOf(save.child, save.pieceId)?.title === save.text
      if (!save.end && !save.hasArrived) return [`${save.text} never arrived`]
      return save.end === 'deleted' && isThere ? [`${save.text} came back`] : []
    })
  }
}

export class Tablet {
  /** The saves whose content this tablet has had or was asked about. */
  readonly seen = new Set<string>()
  view!: SyncView
  engine!: SyncEngine
  private client!: CloudClient
  private readonly world: World
  private readonly index: number
  private readonly settings = new Map<string, string>()
  private readonly library = new Map<string, LibraryRecord>()
  private visit = 0
  private isSigningIn = false
  private isReady = false

  constructor(world: World, index: number) {
    this.world = world
    this.index = index
    this.open()
  }

  /** Loads the page anew. What the last visit still does no longer has an effect. */
  open(): void {
    this.world.cut(this)
    this.visit += 1
    const { visit, world, settings, library } = this
    const onlyNow = async <Result>(act: () => Result | Promise<Result>): Promise<Result> =>
      visit === this.visit ? act() : new Promise<never>(() => {})
    const read = (key: string): unknown => JSON.parse(settings.get(key) ?? 'null') ?? undefined
    const put = (key: string, value: unknown) =>
      onlyNow(() => void settings.set(key, JSON.stringify(value)))

    this.isSigningIn = false
    this.view = { session: null, sync: EMPTY_SYNC_STATE, status: 'idle', busy: false }
    this.client = createBackendClient({
      config: { url: 'http://localhost', anonKey: 'public-key' },
      store: {
        load: () => onlyNow(() => (read('session') ?? null) as CloudSession | null),
        save: (session) => put('session', session),
      },
      fetchImpl: (address, request) => onlyNow(() => world.send(this, String(address), request)),
      now: () => world.now,
    })
    this.engine = new SyncEngine({
      client: this.client,
      settings: {
        get: (key) => onlyNow(() => read(key)),
        put,
        remove: (key) => onlyNow(() => settings.delete(key)),
      },
      library: {
        read: (id) => onlyNow(() => library.get(id) ?? null),
        replace: (record) =>
          onlyNow(() => {
            this.seen.add(record.title)
            this.endSaves(record.id, 'discarded')
            library.set(record.id, record)
            return true
          }),
      },
      now: () => world.now,
      show: (change) => {
        if (visit !== this.visit) return
        Object.assign(this.view, change)
        this.checkConflicts()
      },
    })
    // The sign-in screen shows nothing until it is known who is signed in.
    this.isReady = false
    void this.engine
      .start(() => this.client.restore())
      .then(() => {
        if (visit === this.visit) this.isReady = true
      })
  }

  /** Who sits before the tablet. After a reload that is known before the session is restored. */
  get child(): string | undefined {
    const session = this.view.session ?? JSON.parse(this.settings.get('session') ?? 'null')
    return session?.student?.studentId
  }

  async signIn(child: string): Promise<void> {
    if (this.isSigningIn || !this.isReady) return
    this.isSigningIn = true
    const { visit } = this
    try {
      if (this.child) await this.engine.signOut()
      const session = await this.client.signInStudent('CLASS1', child, 'CARD11')
      await this.engine.adoptSession(session)
    } catch {
      // The child tries again later.
    }
    if (visit === this.visit) this.isSigningIn = false
  }

  signOut(): void {
    if (this.isReady) void this.engine.signOut()
  }

  save(pieceId: string): void {
    const { child, world } = this
    if (!child || this.isSigningIn) return
    const text = world.next(`${child} on ${this.index}: `)
    this.endSaves(pieceId, 'replaced')
    this.seen.add(text)
    world.saves.set(text, { text, child, tablet: this, pieceId })
    this.library.set(pieceId, {
      id: pieceId,
      title: text,
      authorCode: null,
      updatedAt: world.now,
      file: {} as LibraryRecord['file'],
      editor: { level: 'kutu', current: 'A', order: ['A'], sections: {} },
    })
    void this.engine.queuePiece(pieceId, 'put')
  }

  delete(pieceId: string): void {
    if (!this.child || this.isSigningIn || !this.library.has(pieceId)) return
    this.endSaves(pieceId, 'deleted')
    this.world.deleted.add(`${this.child}/${pieceId}`)
    this.library.delete(pieceId)
    void this.engine.queuePiece(pieceId, 'delete')
  }

  async resolve(random: Random): Promise<void> {
    const conflict = this.view.sync.conflicts[0]
    const row = conflict && this.child && this.world.rowOf(this.child, conflict.pieceId)
    if (!conflict) return
    if (row) this.seen.add(row.title)
    if (random() < 0.5) await this.engine.resolveKeepMine(conflict.pieceId)
    else await this.engine.resolveTakeTheirs(conflict.pieceId).catch(() => {})
  }

  /** The child's newest save of a piece on this tablet has an end. */
  private endSaves(pieceId: string, end: NonNullable<Save['end']>): void {
    for (const save of this.world.saves.values()) {
      const isMeant = save.tablet === this && save.child === this.child
      if (isMeant && save.pieceId === pieceId && save.end !== 'deleted') save.end = end
    }
  }

  /** A conflict must come from the other tablet. */
  private checkConflicts(): void {
    for (const { pieceId } of this.view.sync.conflicts) {
      const row = this.child && this.world.rowOf(this.child, pieceId)
      const isOwn = row && this.world.saves.get(row.title)?.tablet === this
      if (isOwn && !this.seen.has(`conflict ${pieceId}`))
        this.world.faults.push(`${row.title} conflicts with itself`)
    }
  }
}

/** Lets everything happen that waits for nothing but its turn. */
const breathe = () => new Promise<void>((resolve) => setImmediate(resolve))

function act(world: World): void {
  const tablet = pickRandom(world.random, world.tablets)
  const piece = pickRandom(world.random, piecesOf(tablet.child))
  const luck = world.random()
  world.now += Math.floor(world.random() * 20_000)
  if (luck < 0.35) tablet.save(piece)
  else if (luck < 0.45) tablet.delete(piece)
  else if (luck < 0.6) void tablet.signIn(pickRandom(world.random, CHILDREN))
  else if (luck < 0.65) tablet.signOut()
  else if (luck < 0.7) tablet.open()
  else if (luck < 0.8) void tablet.engine.runNow()
  else void tablet.resolve(world.random)
}

async function settle(world: World): Promise<void> {
  for (let requests = 0; requests < MOST_REQUESTS; requests++) {
    await breathe()
    if (!world.deliver()) return
  }
  throw new Error('the requests never end')
}

/** Both children have worked on the first tablet before, and the last one is still there. */
async function lastWeek(world: World): Promise<void> {
  const [tablet] = world.tablets
  for (const child of CHILDREN) {
    await settle(world)
    void tablet!.signIn(child)
    await settle(world)
    for (const piece of piecesOf(child)) tablet!.save(piece)
  }
  await settle(world)
}

/** Runs a world to its end, with a good network at last, and answers all that went wrong. */
export async function runWorld(seed: number, steps = 60): Promise<string[]> {
  const world = new World(seed)
  world.isReliable = true
  await lastWeek(world)
  world.isReliable = false
  for (let step = 0; step < steps; step++) {
    act(world)
    await breathe()
    if (world.random() < 0.6) world.deliver()
    await breathe()
  }
  world.isReliable = true
  await settle(world)
  for (const tablet of [...world.tablets, ...world.tablets])
    for (const child of CHILDREN) {
      void tablet.signIn(child)
      await settle(world)
      world.now += MINUTE
      for (let tries = 0; tries < 9 && tablet.view.sync.conflicts.length > 0; tries++) {
        void tablet.resolve(world.random)
        await settle(world)
      }
      const { sync, status } = tablet.view
      if (tablet.child !== child) world.faults.push(`${child} could not sign in`)
      if (sync.queue.length > 0) world.faults.push(`${child} has unsent pieces: ${status}`)
    }
  return [...world.faults, ...world.findLosses()]
}
