import * as z from '@tuvo/theory/zod'
import { readQuery, safeSession } from '../platform'
import { answerLimit } from './answerLimit'
import { readBinding } from './api/account'
import { cloudClient } from './client'
import { builtInCloudConfig, type CloudConfig } from './config'
import type { CloudSession } from './session'

// Two ways in belong to Tuvo, the maker's own account service: adults sign in on its page and come
// back with a code, children type the eight digits that an adult's account shows.

const TUVO_APP_ID = 'ravelo'
const STATE_KEY = 'rv.tuvo.durum'
const VERIFIER_KEY = 'rv.tuvo.dogrulayici'
/** Why the last return from the sign-in page failed. */
export const TUVO_ERROR_KEY = 'rv.tuvo.hata'

const CHILD_CODE_PATTERN = /^\d{8}$/

export type TuvoSignInResult =
  { ok: true; session: CloudSession; isNew: boolean } | { ok: false; reason: string }

/** Its messages are Turkish in both languages. */
export type ChildCodeSignInResult =
  { ok: true; session: CloudSession } | { ok: false; message: string }

const tokensSchema = z.object({
  access_token: z.string().check(z.minLength(1)),
  refresh_token: z.string().check(z.minLength(1)),
  expires_in: z._default(z.number(), 3600),
})
const exchangeSchema = z.object({
  durum: z.literal('tamam'),
  veri: z.object({ oturum: tokensSchema, yeni: z.optional(z.unknown()) }),
})
const refusalSchema = z.object({ neden: z.string() })
const childSchema = z.object({ durum: z.literal('tamam'), veri: z.unknown() })
const messageSchema = z.object({ mesaj: z.string().check(z.minLength(1)) })

function bytesToBase64Url(bytes: Uint8Array): string {
  const base64 = btoa(String.fromCharCode(...bytes))
  return base64.replaceAll('+', '-').replaceAll('/', '_').replace(/=+$/, '')
}

const randomBase64Url = (length: number) =>
  bytesToBase64Url(crypto.getRandomValues(new Uint8Array(length)))

async function sha256Base64Url(text: string): Promise<string> {
  const digest = await crypto.subtle.digest('SHA-256', new TextEncoder().encode(text))
  return bytesToBase64Url(new Uint8Array(digest))
}

/** Where the application is served: people come back here from outside. */
export function appBaseUrl(origin = window.location.origin): string {
  const { pathname } = window.location
  const folder = ['/ravelo/app', '/app'].find((start) => pathname.startsWith(start)) ?? ''
  return `${origin.replace(/\/+$/, '')}${folder}/`
}

/** The backend has a small page of its own for installations without the maker's service. */
function signInPage(): string {
  return import.meta.env.VITE_TUVO_ADDRESS || `${builtInCloudConfig()?.url ?? ''}/tuvo`
}

/**
 * Opens the sign-in page. Fails if the browser can't store what is needed to recognise the return.
 */
export async function startTuvoSignIn(origin = window.location.origin): Promise<void> {
  const state = randomBase64Url(32)
  const verifier = randomBase64Url(32)
  const query = new URLSearchParams({
    uyg: TUVO_APP_ID,
    donus: appBaseUrl(origin),
    durum: state,
    meydan: await sha256Base64Url(verifier),
  })
  const isKept = safeSession.write(STATE_KEY, state) && safeSession.write(VERIFIER_KEY, verifier)
  if (!isKept) throw new Error('storage')
  window.location.assign(`${signInPage()}?${query}`)
}

function clearTuvoRedirectKeys(): void {
  safeSession.remove(STATE_KEY)
  safeSession.remove(VERIFIER_KEY)
}

/** The JSON of an answer, whatever its status; undefined when there is none. */
async function post(
  { url, anonKey }: CloudConfig,
  path: string,
  body: object,
  token?: string,
): Promise<{ isOk: boolean; value: unknown } | undefined> {
  const headers: Record<string, string> = { 'content-type': 'application/json', apikey: anonKey }
  if (token) headers.authorization = `Bearer ${token}`
  try {
    const request = { method: 'POST', headers, body: JSON.stringify(body), signal: answerLimit() }
    const answer = await fetch(`${url}${path}`, request)
    return { isOk: answer.ok, value: await answer.json().catch(() => undefined) }
  } catch {
    return undefined
  }
}

/** The tokens as the fragment with which links sign people in. */
function tokenHash({ access_token, refresh_token, expires_in }: z.infer<typeof tokensSchema>) {
  const expiresIn = String(expires_in)
  return `#${new URLSearchParams({ access_token, refresh_token, expires_in: expiresIn })}`
}

/** Takes in the return from the sign-in page. */
export async function finishTuvoSignIn(language: string): Promise<TuvoSignInResult> {
  const code = readQuery('kod') ?? ''
  const returnedState = readQuery('durum') ?? ''
  const { pathname, hash } = window.location
  // The code can be used only once: it must not stay in the address.
  window.history.replaceState(window.history.state, '', `${pathname}${hash}`)
  const state = safeSession.read(STATE_KEY)
  const verifier = safeSession.read(VERIFIER_KEY)
  clearTuvoRedirectKeys()

  const config = builtInCloudConfig()
  if (!config || !state || !verifier || state !== returnedState)
    return { ok: false, reason: 'durum_uyusmuyor' }
  const answer = await post(
    config,
    '/functions/v1/tuvo-giris-al',
    {
      uyg: TUVO_APP_ID,
      kod: code,
      dogrulayici: verifier,
      donus: appBaseUrl(),
      dil: language,
    },
    config.anonKey,
  )
  const exchange = exchangeSchema.safeParse(answer?.value).data
  if (!exchange) {
    const reason = refusalSchema.safeParse(answer?.value).data?.neden ?? 'ic_hata'
    return { ok: false, reason }
  }
  const tokens = tokenHash(exchange.veri.oturum)
  const session = await cloudClient.adoptSessionFromHash(tokens).catch(() => null)
  if (!session) return { ok: false, reason: 'ic_hata' }
  return { ok: true, session, isNew: exchange.veri.yeni === true }
}

const refuse = (message: string) => ({ ok: false, message }) as const

/** Signs a child in with the eight digits of an adult's Tuvo account. */
export async function signInWithChildCode(typed: string): Promise<ChildCodeSignInResult> {
  const config = builtInCloudConfig()
  if (!config) return refuse('Bulut bağlantısı yok.')
  const code = typed.replace(/[\s-]/g, '')
  if (!CHILD_CODE_PATTERN.test(code)) return refuse('8 haneli öğrenci kodunu eksiksiz yaz.')

  const signUp = await post(config, '/auth/v1/signup', { data: {} })
  if (!signUp) return refuse('Bağlantı kurulamadı.')
  const tokens = signUp.isOk ? tokensSchema.safeParse(signUp.value).data : undefined
  if (!tokens) return refuse('Öğrenci oturumu başlatılamadı.')

  const path = '/functions/v1/tuvo-cocuk-al'
  const answer = await post(config, path, { kod: code }, tokens.access_token)
  if (!answer) return refuse('Sunucuya ulaşılamadı.')
  const child = childSchema.safeParse(answer.value).data
  if (!child) {
    const { data } = messageSchema.safeParse(answer.value)
    return refuse(data?.mesaj ?? 'Öğrenci kodu doğrulanamadı.')
  }
  const session = await cloudClient.adoptSessionFromHash(tokenHash(tokens), readBinding(child.veri))
  return session ? { ok: true, session } : refuse('Oturum açılamadı.')
}
