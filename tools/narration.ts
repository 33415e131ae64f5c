// Speaks the Turkish text of every task, and Zunu's greeting, into the sound files that the lessons
// ask for. What exists stays: recordings dropped in under the same names are never overwritten, and
// a changed text is spoken anew once its old file is gone.
import { execFileSync, spawn } from 'node:child_process'
import { existsSync, mkdirSync, readFileSync } from 'node:fs'
import { availableParallelism } from 'node:os'
import { dirname } from 'node:path'
import { COURSE_ID, type LessonPack, packUrl, WEEK_COUNT } from '@tuvo/lessons'
import { narrationIndex, narrationUrl } from '../src/yol/kit/steps'

interface Speech {
  file: string
  text: string
}

// A clear voice for small listeners: about four syllables a second, with time to think between
// the sentences. Adults speak half as fast again.
const voice = ['-v', 'tr+f2', '-s', '150', '-p', '58', '-m']
const sentencePause = '<break time="350ms"/>'
const polish = [
  'highpass=f=100',
  'treble=g=3:f=3000',
  'loudnorm=I=-18:TP=-2:LRA=7',
  'adelay=60',
  'apad=pad_dur=0.15',
].join(',')

// Left to itself, the encoder drops the highs that tell s, ş and f apart.
const quality = ['-b:a', '32k', '-cutoff', '9000']

function speechesOf(week: number): Speech[] {
  const pack: LessonPack = JSON.parse(readFileSync(`public/${packUrl(week)}`, 'utf8'))
  return pack.steps.flatMap((step, position) => {
    if (step.kind !== 'task') return []
    const url = narrationUrl(week, narrationIndex(step, position), true, step.ses === false)
    return url ? [{ file: `public/${url}`, text: step.text.tr }] : []
  })
}

/** The voice takes a breath at these marks, which would part a word from its ending. */
const marksBeforeEndings = /['’”](?=\p{L})/gu

function markup(text: string): string {
  const escaped = text.replace(marksBeforeEndings, '').replace(/&/g, '&amp;').replace(/</g, '&lt;')
  return `<speak>${escaped.replace(/([.!?:…]["”’]?) +/g, `$1 ${sentencePause} `)}</speak>`
}

function speak({ file, text }: Speech): Promise<void> {
  mkdirSync(dirname(file), { recursive: true })
  const speaker = spawn('espeak-ng', [...voice, '--stdout', markup(text)])
  const encoding = ['-ac', '1', '-ar', '22050', ...quality, '-map_metadata', '-1']
  const encoder = spawn('ffmpeg', [
    ...['-v', 'error', '-y', '-i', 'pipe:0', '-af', polish],
    ...[...encoding, '-fflags', '+bitexact', '-flags:a', '+bitexact', file],
  ])
  speaker.stdout.pipe(encoder.stdin)
  encoder.stderr.pipe(process.stderr)
  return new Promise((resolve, reject) => {
    encoder.once('close', (code) => (code ? reject(new Error(`${file}: ${code}`)) : resolve()))
  })
}

function requireTools(): void {
  try {
    for (const [tool, ask] of [
      ['espeak-ng', '--version'],
      ['ffmpeg', '-version'],
    ])
      execFileSync(tool, [ask], { stdio: 'ignore' })
  } catch {
    throw new Error('The narration needs espeak-ng and ffmpeg: install both packages.')
  }
}

const greeting = {
  file: `public/packs/${COURSE_ID}/ses/acilis.tr.mp3`,
  text: 'Merhaba! Ben Zunu. Haydi başlayalım!',
}
const weeks = Array.from({ length: WEEK_COUNT }, (_, i) => speechesOf(i + 1))
const missing = [greeting, ...weeks.flat()].filter(({ file }) => !existsSync(file))

if (missing.length > 0) requireTools()
const queue = missing[Symbol.iterator]()
async function work(): Promise<void> {
  for (const speech of queue) await speak(speech)
}
await Promise.all(Array.from({ length: availableParallelism() }, work))
console.log(`${missing.length} files spoken.`)
