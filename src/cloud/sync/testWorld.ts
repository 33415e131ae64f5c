import {
  createPiece,
  firstPiece,
  type LibraryRecord,
  pickRandom,
  placeNote,
  type Random,
  seededRandom,
} from '@tuvo/kiremo'
import type { SettingsEntry, Stores } from '../../db'
import { KEPT } from '../../drawer/keys'
import {
  type Drawer,
  hasEnded,
  type Leaving,
  type OpenPiece,
  type Owner,
  type Tablet as TabletContent,
} from '../../drawer/rules'
import { type HandOver, handOver, syncStateKey, writeValue } from '../../drawer/stored'
import { putPiece, removePiece } from '../../library/changePiece'
import { createBackendClient } from '../api'
import type { CloudClient } from '../operations'
import type { CloudSession } from '../session'
import { SyncEngine, type SyncView } from './engine'
import { syncStateOf } from './queue'
import { EMPTY_SYNC_STATE } from './state'

// A small world for tests: children share two tablets. They open what they find and change it, write
// the lesson's piece, save and delete, sign in and out, and play on without an account, in two windows.
// Pages reload, sign-ins end by themselves, the network fails at any moment, and the server goes back
// to a copy: all from one seed. The client, the sync and the drawers are the real ones; only the backend
// and the devices are played.

const CHILDREN = ['child-1', 'child-2']
/** The piece of a lesson, which every child has, and one of the child's own. */
const piecesOf = (child = '') => ['ders-h03', `p-${child}`]
const TOKEN_SECONDS = 60
/** More than these are never needed until everything is at rest. */
const MOST_REQUESTS = 300
const LESSON = `${KEPT.lessonPiece}h03`
const STARTER = firstPiece().title

/** Something that was made. Its text is a title or a tune, so that it can be found anywhere. */
interface Work {
  text: string
  /** Undefined for work done without an account, until it becomes a child's. */
  child: string | undefined
  tablet: Tablet
  /** Only what was saved with an account goes to the backend, or after one that ended by itself. */
  pieceId?: string
  /** What became of it on the tablet, when it isn't there any more. */
  end?: 'replaced' | 'deleted' | 'discarded'
  /** Another state of the piece took its place in the backend. */
  isOutdated?: boolean
  /** It had arrived before the backend went back to a copy. */
  isForgotten?: boolean
  /** Of work done without an account: the id under which it was saved, if it was. */
  early?: { pieceId: string | undefined }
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
const PATIENCE_MS = 15_000
const headers = new Headers()

/** Only what the client reads of an answer, as real ones would take most of the time. */
function reply(value: unknown, status = 200): Response {
  const text = value === null ? '' : JSON.stringify(value)
  const json = async () => JSON.parse(text)
  return { ok: status < 300, status, headers, text: async () => text, json } as Response
}

export class World {
  readonly faults: string[] = []
  readonly works = new Map<string, Work>()
  /** The rows that their own child has deleted somewhere. */
  readonly deleted = new Set<string>()
  readonly random: Random
  now = 1_000_000
  isReliable = false
  readonly isCalm: boolean
  private rows = new Map<string, Row>()
  /** The child of each account, and how often its sign-in was renewed. */
  private accounts = new Map<string, { child?: string; renewals: number }>()
  private copy = { rows: this.rows, accounts: this.accounts }
  private readonly waiting: { page: Page; settle: () => void }[] = []
  private count = 0
  private revision = 0
  readonly tablets: Tablet[]

  constructor(seed: number) {
    this.random = seededRandom(seed)
    this.isCalm = seed % 3 === 0
    this.tablets = [new Tablet(this, 0), new Tablet(this, 1)]
  }

  next(prefix: string): string {
    this.count += 1
    return `${prefix}${this.count}`
  }

  makeCopy(): void {
    // A sign-in takes two requests: nothing is copied between them.
    const accounts = new Map([...this.accounts].filter(([, { child }]) => child))
    this.copy = { rows: new Map(this.rows), accounts }
  }

  goBackToCopy(): void {
    for (const { title } of this.rows.values()) this.works.get(title)!.isForgotten = true
    this.rows = new Map(this.copy.rows)
    // Who was signed in when the copy was made still is: real tokens last longer than these.
    const isKnown = ([account]: [string, unknown]) => this.copy.accounts.has(account)
    this.accounts = new Map([...this.accounts].filter(isKnown))
    // What was deleted since the copy is there again: only the child can tell that.
    for (const work of this.works.values())
      if (work.end === 'deleted' && this.isInBackend(work)) work.end = 'replaced'
  }

  /** Puts a request on its way: it may get lost there, or its answer on the way back. */
  send(page: Page, address: string, request: RequestInit = {}): Promise<Response> {
    return new Promise((resolve, reject) => {
      const sentAt = this.now
      const settle = () => {
        // The client has given up by then. With real tokens, which last long, a renewal never
        // arrives after the next one.
        const isTooLate = address.includes('/token') && this.now - sentAt > PATIENCE_MS
        const luck = isTooLate ? 0 : this.isReliable ? 1 : this.random()
        const answer = luck < 0.15 ? undefined : this.answer(page.tablet, new URL(address), request)
        if (answer && luck > 0.3) resolve(answer)
        else reject(new TypeError('network'))
      }
      this.waiting.push({ page, settle })
    })
  }

  /** The start of a page doesn't wait for ever for an answer. */
  async losePatience(): Promise<void> {
    for (let left = this.random() * 8; left > 0; left--) await breathe()
  }

  /** Lets one of the waiting requests arrive: the latest, or one that was stuck since long ago. */
  deliver(): boolean {
    const isLatest = this.random() < 0.7
    const [request] = isLatest ? this.waiting.splice(-1) : this.waiting.splice(0, 1)
    request?.settle()
    return request !== undefined
  }

  /** A page is gone: what it had sent has arrived by now, or never will. */
  cut(page: Page): void {
    const sent = this.waiting.filter((request) => request.page === page)
    for (const request of sent) {
      this.waiting.splice(this.waiting.indexOf(request), 1)
      if (this.random() < 0.5) request.settle()
    }
  }

  rowOf(child: string, id: string): Row | undefined {
    return this.rows.get(`${child}/${id}`)
  }

  private isInBackend({ child, text }: Work): boolean {
    return [...this.rows.values()].some((row) => row.student_id === child && row.title === text)
  }

  private answer(tablet: Tablet, { pathname, searchParams }: URL, request: RequestInit): Response {
    const body = request.body ? JSON.parse(String(request.body)) : undefined
    const { authorization = '' } = request.headers as Record<string, string>
    const [, token = ''] = authorization.split(' ')
    const [account = ''] = token.split('.')
    if (pathname === '/auth/v1/signup') {
      const newcomer = this.next('account-')
      this.accounts.set(newcomer, { renewals: 0 })
      return this.session(newcomer, 0)
    }
    if (pathname === '/auth/v1/token') return this.renew(body.refresh_token)
    if (pathname === '/functions/v1/student-login') {
      const known = this.accounts.get(account)
      if (!known) return reply({}, 401)
      this.accounts.set(account, { ...known, child: body.studentCode })
      const student = { student_id: body.studentCode, student_code: body.studentCode }
      return reply({ ...student, class_id: 'c', class_name: 'C', level: '', region: '' })
    }
    const child = this.accounts.get(account)?.child
    if (Number(token.split('.')[1]) <= this.now) return reply({}, 401)
    if (pathname === '/auth/v1/user') return reply({ id: account }, child ? 200 : 401)
    if (pathname !== '/rest/v1/pieces') return reply([])
    // An account that the copy doesn't know has no rights.
    if (!child) return request.method === 'POST' ? reply({}, 403) : reply([])
    const id = body?.id ?? searchParams.get('id')?.slice(3)
    if (id) return this.changePiece(tablet, child, id, request.method ?? 'GET', body, searchParams)
    return reply([...this.rows.values()].filter(({ student_id }) => student_id === child))
  }

  /** Each token renews a sign-in once, or again where the answer got lost. An older one ends it. */
  private renew(token: string): Response {
    const [account = '', count] = token.split('.')
    const known = this.accounts.get(account)
    if (!known) return reply({}, 400)
    const isUsed = Number(count) === known.renewals - 1
    if (!isUsed && Number(count) !== known.renewals) {
      // Of requests that were under way together, one may arrive after the other was answered.
      if (Number(count) < known.renewals - 2) this.faults.push(`an old window has ended ${account}`)
      this.accounts.delete(account)
      return reply({}, 400)
    }
    const renewals = isUsed ? known.renewals : known.renewals + 1
    this.accounts.set(account, { ...known, renewals })
    return this.session(account, renewals)
  }

  knows(account: string): boolean {
    return this.accounts.get(account)?.child !== undefined
  }

  /** A lost card is replaced: whoever has come in with the old one is out. */
  endSignIns(child: string): void {
    for (const [account, known] of this.accounts)
      if (known.child === child) this.accounts.delete(account)
  }

  private session(account: string, renewals: number): Response {
    return reply({
      access_token: `${account}.${this.now + TOKEN_SECONDS * 1000}`,
      refresh_token: `${account}.${renewals}`,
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
    const replaced = row && this.works.get(row.title)!
    if (method === 'GET') return reply(row ? [row] : [])
    if (method === 'DELETE') {
      if (replaced && !this.deleted.has(key))
        this.faults.push(`${replaced.text} was deleted by another child`)
      if (replaced) replaced.isOutdated = true
      this.rows.delete(key)
      return reply(null, 204)
    }
    if (method === 'POST') {
      if (body?.student_id !== child) return reply({}, 403)
      if (row) return reply({}, 409)
    } else if (!row || `eq.${row.revision}` !== query.get('revision')) return reply([])
    const work = this.works.get(body!.title!)!
    if (work.child !== child) this.faults.push(`${work.text} reached another child`)
    if (replaced && !replaced.isOutdated && !tablet.seen.has(replaced.text))
      this.faults.push(`${replaced.text} was overwritten unseen`)
    if (replaced && replaced !== work) replaced.isOutdated = true
    // A tablet that comes later can't know that the backend had its state before it went back to
    // the copy.
    for (const other of this.works.values())
      if (other.isForgotten && other !== work && other.child === child && other.pieceId === id)
        other.isOutdated = true
    // A piece that is deleted and made anew must not have a revision again.
    this.revision += 1
    const { revision } = this
    const written = { ...row, ...body, id, revision, updated_at: '2026-01-01T00:00:00Z' } as Row
    this.rows.set(key, written)
    return reply([written])
  }

  /** What a child would complain about in the end. */
  findLosses(): string[] {
    return [...this.works.values()].flatMap((work) => {
      const { text, tablet, pieceId, end, isOutdated } = work
      if (!end && !tablet.holds(text)) return [`${text} is gone from its tablet`]
      const isThere = this.isInBackend(work)
      if (pieceId && !end && !isOutdated && !isThere) return [`${text} is not in the backend`]
      const isNowhere = this.tablets.every((other) => !other.holds(text))
      return end === 'deleted' && isThere && isNowhere ? [`${text} came back`] : []
    })
  }
}

const textsIn = (drawer: Pick<Drawer, 'kept' | 'pieces' | 'open'>): string[] => {
  const lesson = drawer.kept[LESSON]
  return [
    ...drawer.pieces.map((piece) => (piece as LibraryRecord).title),
    ...(drawer.open ? [drawer.open.piece.title] : []),
    ...(lesson ? [(JSON.parse(lesson) as OpenPiece).piece.title] : []),
    ...(JSON.parse(drawer.kept[KEPT.tunes] ?? '[]') as string[]),
  ]
}

/** A window of a tablet, until it is closed or loaded anew. */
class Page {
  readonly tablet: Tablet
  readonly engine: SyncEngine
  readonly client: CloudClient
  readonly view: SyncView = {
    session: null,
    hasEnded: false,
    isFleeting: false,
    sync: EMPTY_SYNC_STATE,
    status: 'idle',
    busy: false,
  }
  isOpen = true
  isSigningIn = false
  /** The sign-in screen shows nothing until it is known who is signed in. */
  isReady = false

  constructor(tablet: Tablet, { world, records }: Pick<Tablet, 'world' | 'records'>) {
    this.tablet = tablet
    const settingOf = (key: string) =>
      (records.settings.get(key) as SettingsEntry | undefined)?.value
    this.client = createBackendClient({
      config: { url: 'http://localhost', anonKey: 'public-key' },
      store: {
        load: () => this.whileOpen(() => tablet.session),
        save: (session) =>
          this.whileOpen(() => {
            tablet.session = session
          }),
      },
      fetchImpl: (address, request) =>
        this.whileOpen(() => world.send(this, String(address), request)),
      now: () => world.now,
    })
    this.engine = new SyncEngine({
      client: this.client,
      settings: {
        get: (key) => this.whileOpen(() => settingOf(key)),
        change: (key, change) =>
          tablet
            .together(this, async (stores) => {
              const entry = (await stores.get('settings', key)) as SettingsEntry | undefined
              stores.put('settings', { id: key, value: change(entry?.value) } as SettingsEntry)
            })
            .then(() => true),
      },
      handOver: (next, how) => tablet.handOver(this, next, how),
      library: {
        read: (id) => this.whileOpen(() => (records.pieces.get(id) as LibraryRecord) ?? null),
        replace: (record) =>
          this.whileOpen(() => {
            tablet.replace(record)
            return true
          }),
      },
      now: () => world.now,
      show: (change) => {
        if (!this.isOpen) return
        const { session } = this.view
        if (change.hasEnded && session && world.knows(session.userId))
          world.faults.push(`${session.userId} was signed out by itself`)
        const before = this.view.sync.conflicts.map(({ pieceId }) => pieceId)
        Object.assign(this.view, change)
        tablet.checkConflicts(
          this.view.sync.conflicts.filter(({ pieceId }) => !before.includes(pieceId)),
        )
      },
    })
    void this.engine
      .start(async () => {
        await Promise.race([this.engine.restoreLastVisit(), world.losePatience()])
        return this.client.getSession() ?? tablet.session
      })
      .then(() => {
        this.isReady = true
      })
  }

  /** What a page has not finished when it goes has no effect. */
  async whileOpen<Result>(act: () => Result | Promise<Result>): Promise<Result> {
    return this.isOpen ? act() : new Promise<never>(() => {})
  }
}

export class Tablet {
  /** The works whose content this tablet has had or was asked about. */
  readonly seen = new Set<string>()
  readonly world: World
  readonly records = {
    pieces: new Map<string, { id: string }>(),
    settings: new Map<string, { id: string }>(),
    draft: new Map<string, { id: string }>(),
    sets: new Map<string, { id: string }>(),
  }
  session: CloudSession | null = null
  private readonly index: number
  /** The first is the one in front. */
  private pages: Page[] = []
  private kept: Drawer['kept'] = {}
  private openPiece: OpenPiece | undefined
  /** Transactions come one after the other. */
  private transaction: Promise<unknown> = Promise.resolve()
  /** What somebody without an account has deleted or replaced. */
  private readonly leftOut: Work[] = []

  constructor(world: World, index: number) {
    this.world = world
    this.index = index
    this.open(1)
  }

  get view(): SyncView {
    return this.pages[0]!.view
  }

  get engine(): SyncEngine {
    return this.pages[0]!.engine
  }

  together(page: Page, change: (stores: Stores) => Promise<void>): Promise<void> {
    const done = this.transaction.then(async () => {
      if (!page.isOpen) return
      const writes: (() => void)[] = []
      await change({
        get: async (store, key) => this.records[store].get(key),
        getAll: async (store) => [...this.records[store].values()],
        put: (store, record) => writes.push(() => void this.records[store].set(record.id, record)),
        remove: (store, key) => writes.push(() => void this.records[store].delete(key)),
        clear: (store) => writes.push(() => this.records[store].clear()),
      })
      if (page.isOpen) for (const write of writes) write()
    })
    this.transaction = done
    return done.then(() => page.whileOpen(() => {}))
  }

  async handOver(
    page: Page,
    next: Owner | undefined,
    how: Leaving,
  ): Promise<TabletContent['holder']> {
    let change: HandOver | undefined
    await this.together(page, async (stores) => {
      if (how === 'gone' && hasEnded(this.holder)) this.giveAway(this.holder!.ownerId)
      change = await handOver(stores, next, how, () => ({ kept: this.kept, open: this.openPiece }))
      if (!change.drawer || !next || !page.isOpen) return
      writeValue(stores, syncStateKey(next.userId), syncStateOf(change.drawer))
      this.kept = change.drawer.kept
      this.openPiece = change.drawer.open
    })
    // Windows in which the last one's things are still open begin anew.
    if (change?.hasChanged) for (const other of this.pages) if (other !== page) this.load(other)
    return change?.holder
  }

  /** Loads a page anew. What it still does no longer has an effect. */
  private load(page: Page): void {
    this.close(page)
    this.pages[this.pages.indexOf(page)] = new Page(this, this)
  }

  private close(page: Page): void {
    page.isOpen = false
    this.world.cut(page)
  }

  /** Opens the browser, which may bring back two windows at once. */
  open(windows: number): void {
    for (const page of this.pages) this.close(page)
    this.pages = Array.from({ length: windows }, () => new Page(this, this))
  }

  /** Whoever looks signed in has to be. */
  checkSignIns(): void {
    for (const { view, client } of this.pages)
      if (view.session?.userId !== client.getSession()?.userId)
        this.world.faults.push(`${view.session?.userId} looks signed in, and is not`)
  }

  /** Goes on in the other window, if there is one. */
  turnToOther(): void {
    this.pages.reverse()
    void this.engine.runNow()
  }

  /** Takes the backend's copy of a piece. */
  replace(record: LibraryRecord): void {
    this.seen.add(record.title)
    this.end(this.titleOf(record.id), 'discarded')
    this.records.pieces.set(record.id, record)
  }

  /** Who sits before the tablet. Until a page knows, it is whoever has the drawer. */
  get child(): string | undefined {
    const { view, isReady } = this.pages[0]!
    if (isReady || view.session) return view.session?.student?.studentId
    return this.holder?.left ? undefined : this.holder?.ownerId
  }

  /** What is open in the editor, and in the lesson. */
  private get inPlace(): string {
    return textsIn({ kept: this.kept, open: this.openPiece, pieces: [] }).join()
  }

  /** What can be seen on the tablet. */
  private get texts(): string[] {
    const pieces = [...this.records.pieces.values()]
    return textsIn({ kept: this.kept, open: this.openPiece, pieces })
  }

  /** Whether the work is on the tablet, be it in the drawer of another child. */
  holds(text: string): boolean {
    const asides = [...this.records.settings.values()].flatMap((entry) =>
      entry.id.startsWith('drawer:') ? textsIn((entry as SettingsEntry).value as Drawer) : [],
    )
    return [...this.texts, ...asides].includes(text)
  }

  async signIn(child: string): Promise<void> {
    const page = this.pages[0]!
    if (page.isSigningIn || !page.isReady) return
    page.isSigningIn = true
    try {
      // Whoever follows a link comes while the last one is still signed in.
      if (this.child && this.world.random() < 0.8) await page.engine.signOut()
      const session = await page.client.signInStudent('CLASS1', child, 'CARD11')
      const isBack = hasEnded(this.holder) && this.holder?.ownerId === child
      const { inPlace } = this
      this.giveAway(child)
      await page.engine.adoptSession(session)
      if (page.isOpen) this.checkFound(child)
      if (page.isOpen && isBack && inPlace !== this.inPlace)
        this.world.faults.push(`${child} found ${this.inPlace} in the place of ${inPlace}`)
    } catch {
      // The child tries again later.
    }
    page.isSigningIn = false
  }

  private get isSigningIn(): boolean {
    return this.pages[0]!.isSigningIn
  }

  leave(): void {
    if (!this.pages[0]!.isReady || !this.child) return
    if (this.world.random() < 0.7) void this.engine.signOut()
    else this.world.endSignIns(this.child)
  }

  /** Saves a new state of a piece. */
  save(pieceId: string): void {
    if (this.isSigningIn) return
    const replaced = this.world.works.get(this.titleOf(pieceId) ?? '')
    const isOwn = replaced?.child === this.child
    const text = this.make(replaced?.text, pieceId)
    const record = {
      id: pieceId,
      title: text,
      authorCode: null,
      updatedAt: this.world.now,
      file: {} as LibraryRecord['file'],
      editor: { level: 'kutu', current: 'A', order: ['A'], sections: {} },
    } satisfies LibraryRecord
    void this.together(this.pages[0]!, (stores) => putPiece(stores, record)).then(() => {
      if (replaced && !isOwn && !this.texts.includes(replaced.text))
        this.world.faults.push(`${replaced.text} was written over`)
    })
    void this.engine.queuePiece(pieceId, 'put')
  }

  /** Opens whatever is there, changes and saves it. */
  changeFound(): void {
    const ids = [...this.records.pieces.keys()]
    if (ids.length > 0) this.save(pickRandom(this.world.random, ids))
  }

  /** Writes in the editor, in a lesson, or plays a tune, without saving anything. */
  play(): void {
    if (this.isSigningIn) return
    const luck = this.world.random()
    const tunes: string[] = JSON.parse(this.kept[KEPT.tunes] ?? '[]')
    if (luck < 0.3) {
      this.kept = { ...this.kept, [KEPT.tunes]: JSON.stringify([...tunes, this.make()]) }
      return
    }
    const { openPiece, kept } = this
    const lesson = kept[LESSON] ? (JSON.parse(kept[LESSON]) as OpenPiece) : undefined
    const title = this.make((luck < 0.6 ? openPiece : lesson)?.piece.title)
    const piece = placeNote(createPiece({ title }), { p: 60, step: 0, len: 1 })
    if (luck < 0.6) this.openPiece = { piece, savedSig: '' }
    else this.kept = { ...kept, [LESSON]: JSON.stringify({ v: 1, chain: 'h03', piece }) }
  }

  delete(pieceId: string): void {
    if (this.isSigningIn || !this.records.pieces.has(pieceId)) return
    const text = this.titleOf(pieceId)
    this.end(text, 'deleted')
    if (!this.child) this.leftOut.push(this.world.works.get(text ?? '')!)
    if (this.child) this.world.deleted.add(`${this.child}/${pieceId}`)
    void this.together(this.pages[0]!, (stores) => removePiece(stores, pieceId, this.world.now))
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

  private titleOf(pieceId: string): string | undefined {
    return (this.records.pieces.get(pieceId) as LibraryRecord | undefined)?.title
  }

  /** Makes something new in the place of what was there; answers its text. */
  private make(replaced?: string, pieceId?: string): string {
    const { child, world } = this
    this.end(replaced, 'replaced')
    const text = world.next(`${child ?? 'somebody'} on ${this.index}: `)
    this.seen.add(text)
    const known = world.works.get(replaced ?? '')
    if (known && !child && !pieceId) this.leftOut.push(known)
    world.works.set(text, {
      text,
      child,
      tablet: this,
      ...(child ? { pieceId } : { early: { pieceId } }),
    })
    return text
  }

  /** Notes how a work has ended. Only the child who made it can end it. */
  private end(text: string | undefined, end: NonNullable<Work['end']>): void {
    const work = this.world.works.get(text ?? '')
    if (work?.tablet === this && work.child === this.child) work.end = end
  }

  private get worksHere(): Work[] {
    return [...this.world.works.values()].filter(({ tablet }) => tablet === this)
  }

  private get holder(): TabletContent['holder'] {
    return (this.records.settings.get('drawerHolder') as SettingsEntry | undefined)
      ?.value as TabletContent['holder']
  }

  /** What was made without an account becomes somebody's as soon as the next child comes. */
  private giveAway(next: string): void {
    const { holder } = this
    const heir = holder?.left === 'ended' ? holder.ownerId : next
    const isBack = hasEnded(holder) && holder?.ownerId === heir
    for (const work of this.worksHere) {
      if (work.child) continue
      work.child = heir
      if (!isBack) continue
      work.pieceId = work.early?.pieceId
    }
    // By now it is known that this child has replaced its own.
    for (const work of this.leftOut.splice(0))
      if (isBack && work.early && work.child === heir) work.end ??= 'replaced'
  }

  /** A child finds all that it has made here, and nothing of another one. */
  private checkFound(child: string): void {
    const { texts, world } = this
    for (const text of texts)
      if (text !== STARTER && world.works.get(text)?.child !== child)
        world.faults.push(`${child} found ${text}`)
    for (const { text, end, ...work } of this.worksHere)
      if (work.child === child && !end && !texts.includes(text))
        world.faults.push(`${child} did not find ${text}`)
  }

  /**
   * A conflict must come from the other tablet, also after the backend went back to a copy; but what
   * was deleted since then has come back with it.
   */
  checkConflicts(conflicts: SyncView['sync']['conflicts']): void {
    const { child, world } = this
    for (const { pieceId } of conflicts) {
      const row = child && world.rowOf(child, pieceId)
      const work = row && world.works.get(row.title)
      if (work && work.tablet === this && !world.deleted.has(`${child}/${pieceId}`))
        world.faults.push(`${work.text} conflicts with itself`)
    }
  }
}

/** Lets everything happen that waits for nothing but its turn. */
const breathe = () => new Promise<void>((resolve) => setImmediate(resolve))

/** What happens to the server, whoever plays. */
function changeServer(world: World, luck: number): void {
  if (luck < 0.3) world.makeCopy()
  else if (luck < 0.8) world.goBackToCopy()
  else world.endSignIns(pickRandom(world.random, CHILDREN))
}

function act(world: World): void {
  const { random } = world
  if (random() < 0.03) {
    changeServer(world, random())
    return
  }
  const tablet = pickRandom(random, world.tablets)
  const piece = pickRandom(random, piecesOf(tablet.child))
  // On some mornings children mostly stay where they are, and save again and again.
  const luck = random() * (world.isCalm && random() < 0.8 ? 0.4 : 1)
  world.now += Math.floor(random() * 20_000)
  if (luck < 0.2) tablet.save(piece)
  else if (luck < 0.3) tablet.changeFound()
  else if (luck < 0.4) tablet.play()
  else if (luck < 0.47) tablet.delete(piece)
  else if (luck < 0.62) void tablet.signIn(pickRandom(random, CHILDREN))
  else if (luck < 0.68) tablet.leave()
  else if (luck < 0.73) tablet.open(random() < 0.5 ? 1 : 2)
  else if (luck < 0.77) tablet.turnToOther()
  else if (luck < 0.8) void tablet.engine.runNow()
  else void tablet.resolve(random)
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
  world.makeCopy()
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
  for (const tablet of world.tablets) tablet.checkSignIns()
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
