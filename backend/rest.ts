import type { Query, Row } from './database'
import { type Answer, asCaller, type Backend, Refusal, type Request, recordIn } from './request'

/** The types of a table's columns, by their names. */
export type Columns = Map<string, string>

interface Procedure {
  args: Map<string, string>
  /** How many of them, counted from the first, have no default. */
  needed: number
  answers: 'nothing' | 'value' | 'rows'
}

/** The tables and procedures that requests can reach. Names in a request are looked up here. */
export interface Catalogue {
  tables: Map<string, Columns>
  procedures: Map<string, Procedure>
}

export async function readCatalogue(query: Query): Promise<Catalogue> {
  const columns = await query(`
    select c.relname as table_name,
      json_object_agg(a.attname, format_type(a.atttypid, null) order by a.attnum)::text as columns
    from pg_class c join pg_attribute a on a.attrelid = c.oid
    where c.relnamespace = 'public'::regnamespace and c.relkind in ('r', 'v') and a.attnum > 0 and not a.attisdropped
    group by c.relname`)
  const procedures = await query(`
    select p.proname as name, p.proretset as is_set, p.prorettype = 'void'::regtype as is_void,
      p.pronargs - p.pronargdefaults as needed,
      (select coalesce(json_object_agg(p.proargnames[i], format_type(p.proargtypes[i - 1], null)), '{}')
        from generate_series(1, p.pronargs) i)::text as args
    from pg_proc p where p.pronamespace = 'public'::regnamespace and p.prokind = 'f'`)
  const types = (text: unknown) =>
    new Map(Object.entries(JSON.parse(text as string) as Record<string, string>))
  const answers = ({ is_void, is_set }: Row) => (is_void ? 'nothing' : is_set ? 'rows' : 'value')
  return {
    tables: new Map(columns.map((row) => [row.table_name as string, types(row.columns)])),
    procedures: new Map(
      procedures.map((row) => [
        row.name as string,
        {
          args: types(row.args),
          needed: row.needed as number,
          answers: answers(row),
        },
      ]),
    ),
  }
}

const badRequest = (message: string) => new Refusal(400, 'bad_request', message)
const MAX_PARAMETERS = 20
const MAX_ROWS = 500
const notFilters = ['select', 'order', 'limit', 'on_conflict']
const quoted = (name: string) => `"${name}"`

class Statement {
  readonly values: unknown[] = []
  private readonly columns: Columns

  constructor(columns: Columns) {
    this.columns = columns
  }

  column(name: string): string {
    if (!this.columns.has(name)) throw new Refusal(400, '42703', 'unknown column')
    return quoted(name)
  }

  list(names: string): string {
    const listed = names.split(',').map((name) => this.column(name))
    if (listed.length > this.columns.size) throw badRequest('a column comes twice')
    return listed.join(', ')
  }

  value(value: unknown): string {
    this.values.push(value)
    return `$${this.values.length}`
  }

  private condition(name: string, test: string): string {
    const column = this.column(name)
    if (test === 'is.null') return `${column} is null`
    if (test === 'not.is.null') return `${column} is not null`
    if (test.startsWith('eq.')) return `${column} = ${this.value(test.slice(3))}`
    const several = test.match(/^in\.\((.*)\)$/s)?.[1]
    if (several === undefined) throw badRequest('unknown filter')
    if (several === '') return 'false'
    return `${column} in (${several
      .split(',')
      .map((value) => this.value(value))
      .join(', ')})`
  }

  where(query: URLSearchParams): string {
    if (query.size > MAX_PARAMETERS) throw badRequest('too many filters')
    const conditions = [...query]
      .filter(([name]) => !notFilters.includes(name))
      .map(([name, test]) => this.condition(name, test))
    return conditions.length > 0 ? ` where ${conditions.join(' and ')}` : ''
  }

  order(text: string | null): string {
    if (!text) return ''
    const [, column = '', direction] = text.match(/^(\w+)\.(asc|desc)$/) ?? []
    if (!direction) throw badRequest('unknown order')
    return ` order by ${this.column(column)} ${direction}`
  }

  limit(text: string | null): string {
    if (text === null) return ''
    if (!/^\d{1,6}$/.test(text)) throw badRequest('unknown limit')
    return ` limit ${text}`
  }
}

/** The columns that a body names. It is one row or a list of rows. */
function columnsIn(body: Buffer): string[] {
  let rows: unknown
  try {
    rows = JSON.parse(body.toString())
  } catch {
    throw badRequest('the body is not JSON')
  }
  const names = new Set<string>()
  if (Array.isArray(rows) && rows.length > MAX_ROWS) throw new Refusal(413, 'too_large')
  for (const row of Array.isArray(rows) ? rows : [rows]) {
    if (typeof row !== 'object' || row === null || Array.isArray(row))
      throw badRequest('the body is not made of rows')
    for (const name of Object.keys(row)) names.add(name)
  }
  if (names.size === 0) throw badRequest('the body is empty')
  return [...names]
}

/** The database reads the body itself, so that a piece is kept letter for letter. */
function sentRows(table: string, body: Buffer, statement: Statement): string {
  const text = body.toString()
  const rows = statement.value(text.trimStart().startsWith('[') ? text : `[${text}]`)
  return `json_populate_recordset(null::public.${quoted(table)}, ${rows}::text::json)`
}

function writing(table: string, { method, query, body }: Request, statement: Statement): string {
  const target = `public.${quoted(table)}`
  if (method === 'POST') {
    const columns = columnsIn(body)
      .map((name) => statement.column(name))
      .join(', ')
    const onConflict = query.get('on_conflict')
    const skip = onConflict ? ` on conflict (${statement.list(onConflict)}) do nothing` : ''
    return `insert into ${target} (${columns}) select ${columns} from ${sentRows(table, body, statement)}${skip}`
  }
  const where = statement.where(query)
  if (!where) throw badRequest('a change needs a filter')
  if (method === 'DELETE') return `delete from ${target}${where}`
  const columns = columnsIn(body)
    .map((name) => statement.column(name))
    .join(', ')
  const sent = sentRows(table, body, statement)
  return `update ${target} set (${columns}) = (select ${columns} from ${sent} limit 1)${where}`
}

const asList = (rows: string) => `select coalesce(json_agg(found), '[]')::text as body from ${rows}`

async function answerTable(
  columns: Columns,
  { database }: Backend,
  request: Request,
): Promise<Answer> {
  const { method, query, name, prefer } = request
  const statement = new Statement(columns)
  const ask = async (text: string) => {
    const [row] = await asCaller(database, request, (run) => run(text, statement.values))
    return row?.body as string
  }
  if (method === 'GET') {
    const wanted = query.get('select') ?? '*'
    const selected = wanted === '*' ? '*' : statement.list(wanted)
    const rows = `select ${selected} from public.${quoted(name)}${statement.where(query)}`
    const order = statement.order(query.get('order')) + statement.limit(query.get('limit'))
    return { status: 200, body: await ask(asList(`(${rows}${order}) found`)) }
  }
  const change = writing(name, request, statement)
  const isCreated = method === 'POST'
  if (!prefer.includes('return=representation')) {
    await ask(change)
    return { status: isCreated ? 201 : 204 }
  }
  const body = await ask(`with found as (${change} returning *) ${asList('found')}`)
  return { status: isCreated ? 201 : 200, body }
}

async function answerProcedure(
  { args, needed, answers }: Procedure,
  { database }: Backend,
  request: Request,
): Promise<Answer> {
  const { name, body } = request
  const sent = recordIn({ body })
  const given = [...args].filter(([key]) => key in sent)
  const hasAll = [...args.keys()].slice(0, needed).every((key) => key in sent)
  if (!hasAll || given.length !== Object.keys(sent).length)
    throw new Refusal(404, 'PGRST202', 'no procedure takes these arguments')
  const declared = given.map(([key, type]) => `${quoted(key)} ${type}`).join(', ')
  const passed = given.map(([key]) => `${quoted(key)} => sent.${quoted(key)}`).join(', ')
  const source = given.length > 0 ? `json_to_record($1::text::json) sent(${declared}), ` : ''
  const call = `${source}lateral public.${quoted(name)}(${passed}) found`
  const text =
    answers === 'rows' ? asList(call) : `select to_json(found)::text as body from ${call}`
  const values = given.length > 0 ? [body.toString()] : []
  const [row] = await asCaller(database, request, (run) => run(text, values))
  if (answers === 'nothing') return { status: 204 }
  return { status: 200, body: (row?.body as string | null) ?? 'null' }
}

/** Requests under "/rest/v1/": tables, and the procedures under "rpc/". */
export function answerRest(
  catalogue: Catalogue,
  backend: Backend,
  request: Request,
): Promise<Answer> {
  const { method, name } = request
  if (name.startsWith('rpc/')) {
    const procedure = catalogue.procedures.get(name.slice(4))
    if (!procedure) throw new Refusal(404, 'PGRST202', 'no such procedure')
    if (method !== 'POST') throw new Refusal(405, 'method')
    return answerProcedure(procedure, backend, { ...request, name: name.slice(4) })
  }
  const columns = catalogue.tables.get(name)
  if (!columns) throw new Refusal(404, 'PGRST205', 'no such table')
  if (!['GET', 'POST', 'PATCH', 'DELETE'].includes(method)) throw new Refusal(405, 'method')
  return answerTable(columns, backend, request)
}
