import { readFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import { dirname, join } from 'node:path'
import type { Answer } from '../request'
import type { Texts } from './texts'

const escapes: Record<string, string> = {
  '&': '&amp;',
  '<': '&lt;',
  '>': '&gt;',
  '"': '&quot;',
  "'": '&#39;',
}
export const escaped = (text: string) => text.replace(/[&<>"']/g, (letter) => escapes[letter]!)

const policy = [
  "default-src 'none'",
  "style-src 'self'",
  "script-src 'self'",
  "font-src 'self'",
  "img-src 'self'",
  "form-action 'self'",
  "base-uri 'none'",
  "frame-ancestors 'none'",
].join('; ')

export function page(texts: Texts & { language: string }, content: string, status = 200): Answer {
  const body = `<!doctype html>
<html lang="${texts.language}">
<head>
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>${escaped(texts.title)}</title>
<link rel="icon" href="/icon.svg" type="image/svg+xml">
<link rel="stylesheet" href="/tuvo/style.css">
<script src="/tema-boot.js"></script>
</head>
<body class="tema--yetiskin"><div id="root"><main class="rv-page">
<header class="rv-nav"><h1 class="rv-nav-title">${escaped(texts.title)}</h1></header>
${content}
</main></div></body>
</html>`
  const headers = { 'content-type': 'text/html; charset=utf-8', 'content-security-policy': policy }
  return { status, body, headers: { ...headers, 'referrer-policy': 'no-referrer' } }
}

const own = `
body::before { display: none; }
.tema--yetiskin .rv-page { --page-width: 560px; }
.g-form, .children { margin-block: var(--g-5); }
.rv-notice, .g-card { margin-top: var(--g-4); }
.rv-btn--quiet { padding-inline: 0; }
.code { font: 700 2.5rem/1.2 var(--g-text); letter-spacing: 0.08em; }
.children { display: grid; gap: var(--g-3); padding: 0; list-style: none; }
.children form { display: flex; align-items: center; justify-content: space-between; }
`

/** The look that the app's own screens have. */
function stylesheet(): string {
  const index = createRequire(import.meta.url).resolve('@tuvo/ui/styles.css')
  const parts = readFileSync(index, 'utf8').matchAll(/^@import "(.+)";$/gm)
  const texts = [...parts].map(([, name = '']) => readFileSync(join(dirname(index), name), 'utf8'))
  return [...texts, own].join('\n')
}

export const styles = (): Answer => ({
  status: 200,
  body: stylesheet(),
  headers: { 'content-type': 'text/css; charset=utf-8' },
})
