import { type AnnouncedTable, type Channels, tellReady } from './channels'
import type { Row } from './database'
import type { Backend } from './request'
import type { Catalogue } from './rest'

const MAX_BATCH = 100

type Change = [table: AnnouncedTable, type: string, id: string]
type EndedSession = [table: 'sessions', type: string, id: string]

/** Takes the changes at the front that are about one table. */
function takeBatch(waiting: Change[]): Change[] {
  const other = waiting.findIndex(([table]) => table !== waiting[0]?.[0])
  return waiting.splice(0, Math.min(other === -1 ? waiting.length : other, MAX_BATCH))
}

/** Tells every connected account of the changed rows that it may see. */
export async function tellChanges(
  { database, say }: Backend,
  channels: Channels,
  { tables }: Catalogue,
): Promise<void> {
  const waiting: Change[] = []
  let isTelling = false

  /** The changed rows, each with those of the listeners who may see it. */
  function rowsOf(table: AnnouncedTable, ids: string[]): Promise<Row[]> {
    const student = table === 'activity_results' ? 'row.student_id' : 'null'
    return database.transaction((query) =>
      query(
        `select row.id, row.class_id, to_json(row)::text as record,
            app.readers(row.class_id, ${student}, $2) as readers
          from public.${table} row where row.id = any ($1)`,
        [ids, channels.users()],
      ),
    )
  }

  function deliver([table, type]: Change, row: Row): void {
    const columns = [...(tables.get(table) ?? [])].map(([name, type]) => ({ name, type }))
    const about = { schema: 'public', table, type, commit_timestamp: new Date(), columns }
    // The database has written the record as JSON already; it is put in as it is.
    const data = `${JSON.stringify({ ...about, errors: null }).slice(0, -1)},"record":${row.record}}`
    for (const channel of (row.readers as string[]).flatMap(channels.of)) {
      const ids = channel.subscriptions
        .filter((wanted) => wanted.table === table && wanted.event === type)
        .filter(({ filter }) => filter === undefined || filter === `class_id=eq.${row.class_id}`)
        .map(({ id }) => id)
      if (ids.length === 0) continue
      const payload = `{"ids":${JSON.stringify(ids)},"data":${data}}`
      channel.socket.send(
        `{"topic":${JSON.stringify(channel.topic)},"event":"postgres_changes","payload":${payload},"ref":null}`,
      )
    }
  }

  async function tellWaiting(): Promise<void> {
    if (isTelling) return
    isTelling = true
    while (waiting.length > 0) {
      const changes = takeBatch(waiting)
      try {
        const rows = await rowsOf(changes[0]![0], [...new Set(changes.map(([, , id]) => id))])
        const byId = new Map(rows.map((row) => [row.id, row]))
        for (const change of changes) {
          const row = byId.get(change[2])
          if (row) deliver(change, row)
        }
      } catch {
        say('Some changes could not be told.')
        channels.all().forEach(tellReady)
      }
    }
    isTelling = false
  }

  await database.listen('changes', (message) => {
    // An empty one stands for all that may have been missed.
    if (message === '') return channels.all().forEach(tellReady)
    const change = JSON.parse(message) as Change | EndedSession
    if (change[0] === 'sessions') channels.endSession(change[2])
    else if (waiting.push(change) === 1) tellWaiting()
  })
}
