import { signIn, signUp } from '../auth'
import { remembering } from '../known'
import { type Answer, asServer, type Backend, Refusal, type Request } from '../request'
import { readToken } from '../tokens'
import { escaped, page, styles } from './html'
import { type Texts, textsFor } from './texts'

type Fields = URLSearchParams
type PageTexts = Texts & { language: string }

/** The way back to the application, kept in the page while somebody signs in. */
const wayBack = ['donus', 'durum', 'meydan']

const hidden = (fields: Fields, names: string[]) =>
  names
    .filter((name) => fields.get(name))
    .map((name) => `<input type="hidden" name="${name}" value="${escaped(fields.get(name)!)}">`)
    .join('')

const notice = (text: string | undefined) =>
  text ? `<p class="rv-notice rv-notice--error" role="alert">${escaped(text)}</p>` : ''

const button = (action: string, text: string, look = '') =>
  `<button class="rv-btn ${look}" name="action" value="${action}">${escaped(text)}</button>`

function signInPage(texts: PageTexts, fields: Fields, problem?: string): Answer {
  const email = escaped(fields.get('email') ?? '')
  return page(
    texts,
    `<p>${escaped(texts.intro)}</p>
${notice(problem)}
<form class="g-form" method="post" action="/tuvo">
${hidden(fields, wayBack)}
<label class="g-field"><span>${escaped(texts.email)}</span>
<input type="email" name="email" value="${email}" autocomplete="username" required></label>
<label class="g-field"><span>${escaped(texts.password)}</span>
<input type="password" name="password" autocomplete="current-password" minlength="10" required></label>
<div class="g-form-actions">
${button('enter', texts.signIn, 'pri')}
${button('register', texts.signUp)}
${button('children', texts.children, 'rv-btn--quiet')}
</div>
</form>`,
    problem ? 400 : 200,
  )
}

/** The adult's children, and the code that was just made for one of them. */
async function childrenPage(
  { database }: Backend,
  texts: PageTexts,
  fields: Fields,
  adult: string,
): Promise<Answer> {
  const isAsked = fields.get('action') === 'code'
  const student = fields.get('student') || null
  const { code, children } = await asServer(database, async (query) => {
    const [made] = isAsked
      ? await query('select public.new_tuvo_child($1, $2) as code', [adult, student])
      : []
    const children = await query('select * from public.tuvo_children_of($1)', [adult])
    return { code: made?.code as string | undefined, children }
  })
  const kept = hidden(fields, [...wayBack, 'token'])
  const shown = code
    ? `<section class="g-card" role="status"><h2>${escaped(texts.codeFor)}</h2>
<p class="code">${code.slice(0, 4)} ${code.slice(4)}</p><p>${escaped(texts.codeOnce)}</p></section>`
    : ''
  const rows = children.map(
    ({ student_id, student_code }) =>
      `<li><form method="post" action="/tuvo">${kept}
<input type="hidden" name="student" value="${escaped(String(student_id))}">
<code>${escaped(String(student_code))}</code>${button('code', texts.newCode, 'rv-btn--small')}</form></li>`,
  )
  return page(
    texts,
    `<p>${escaped(texts.childrenIntro)}</p>
${shown}
<form class="g-form" method="post" action="/tuvo">${kept}
<div class="g-form-actions">${button('code', texts.newChild, 'pri')}${button('return', texts.back)}</div></form>
<ul class="children">${rows.join('\n')}</ul>`,
  )
}

/** Sends the person back to the application with a code that it exchanges for a session. */
async function goBack(
  { database, isOwnAddress }: Backend,
  fields: Fields,
  user: string,
  isNew: boolean,
): Promise<Answer> {
  const [address, state, challenge] = wayBack.map((name) => fields.get(name) ?? '')
  if (!address) return { status: 303, headers: { location: '/' } }
  if (!isOwnAddress(address)) throw new Refusal(400, 'address')
  const [row] = await asServer(database, (query) =>
    query('select public.new_tuvo_code($1, $2, $3, $4) as code', [user, isNew, challenge, address]),
  )
  const location = new URL(address)
  location.search = String(new URLSearchParams({ kod: String(row?.code), durum: state ?? '' }))
  return { status: 303, headers: { location: location.href } }
}

async function submit(
  backend: Backend,
  request: Request,
  texts: PageTexts,
  fields: Fields,
): Promise<Answer> {
  const action = fields.get('action')
  const token = fields.get('token')
  if (token) {
    const claims = readToken(token, backend.keys.secret)
    if (!claims || claims.is_anonymous) throw new Refusal(401, 'ended')
    if (action === 'return') return goBack(backend, fields, claims.sub, false)
    return childrenPage(backend, texts, fields, claims.sub)
  }
  const details = [fields.get('email'), fields.get('password')] as const
  const { access_token, user } =
    action === 'register'
      ? await signUp(backend, ...details)
      : await signIn(backend, request, ...details)
  fields.set('token', access_token)
  const answer =
    action === 'children'
      ? await childrenPage(backend, texts, fields, user.id)
      : await goBack(backend, fields, user.id, action === 'register')
  return remembering(answer, user.id, request, backend)
}

const problems: Record<string, keyof Texts> = {
  invalid_grant: 'invalid',
  unprocessable: 'unprocessable',
  locked: 'locked',
  address: 'address',
  ended: 'ended',
}

/**
 * The sign-in page of Tuvo accounts, for installations that don't use the maker's own service.
 * Adults come back from it signed in, and get the codes with which their children sign in.
 */
export async function answerTuvo(backend: Backend, request: Request): Promise<Answer> {
  const { method, name, query, body, languages } = request
  if (method === 'GET' && name === '/style.css') return styles()
  if (name !== '' && name !== '/') throw new Refusal(404, 'not_found')
  const texts = textsFor(languages)
  if (method === 'GET') return signInPage(texts, query)
  if (method !== 'POST') throw new Refusal(405, 'method')
  const fields = new URLSearchParams(body.toString())
  try {
    return await submit(backend, request, texts, fields)
  } catch (error) {
    const problem = error instanceof Refusal && problems[error.code]
    if (!problem) throw error
    return signInPage(texts, fields, texts[problem])
  }
}
