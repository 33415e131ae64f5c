// Speaks the Turkish text of every task, and Zunu's greeting, into the sound files that the lessons
// ask for, where a file is missing or its text has changed. Recordings dropped in under the same
// names are never overwritten. "npm run narration -- all" speaks everything anew.
import { spawn } from 'node:child_process'
import { mkdirSync, mkdtempSync, readFileSync, rmSync } from 'node:fs'
import { availableParallelism, tmpdir } from 'node:os'
import { dirname, join } from 'node:path'
import { type LessonPack, packUrl, WEEK_COUNT } from '@tuvo/lessons'
import {
  greeting,
  readNotes,
  type Speech,
  soundIn,
  speechOf,
  stateOf,
  writeNotes,
} from './speeches'

/** Another voice: a program that reads a sentence and writes it into the file it is given. */
const ownVoice = process.env.RAVELO_VOICE

// A clear voice for small listeners: about four syllables a second. Adults speak half as fast again.
const espeak = ['-v', 'tr+f2', '-s', '150', '-p', '58', '--stdin', '-w']

// Between the sentences there is time to think, equally long with every voice.
const rate = 22050
const untilSound = 'silenceremove=start_periods=1:start_threshold=-50dB:start_silence=0.02'
const trim = `aresample=${rate},aformat=channel_layouts=mono,${untilSound},areverse,${untilSound},areverse`
const sentencePause = 'apad=pad_dur=0.35'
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
  return pack.steps.flatMap((_, position) => speechOf(pack, position) ?? [])
}

/** The voice takes a breath at these marks, which would part a word from its ending. */
const marksBeforeEndings = /['’”](?=\p{L})/gu

const sentencesOf = (text: string) =>
  text.replace(marksBeforeEndings, '').split(/(?<=[.!?:…]["”’]?) +/)

/** Runs a program without a shell, so that no text is ever taken for a command. */
function run(program: string, options: string[], input = ''): Promise<void> {
  return new Promise((resolve, reject) => {
    const child = spawn(program, options, { stdio: ['pipe', 'ignore', 'inherit'] })
    child.once('error', () => reject(new Error(`${program} can't be started: is it installed?`)))
    child.once('close', (code) =>
      code === 0 ? resolve() : reject(new Error(`${program} failed (${code}).`)),
    )
    // A program that ends before it has read everything says why by its code.
    child.stdin.on('error', () => {})
    child.stdin.end(input)
  })
}

const say = (sentence: string, file: string) =>
  ownVoice ? run(ownVoice, [file], sentence) : run('espeak-ng', [...espeak, file], sentence)

const workshop = mkdtempSync(join(tmpdir(), 'ravelo-narration-'))
process.on('exit', () => rmSync(workshop, { recursive: true, force: true }))

async function speak({ file, text }: Speech, worker: number): Promise<void> {
  const sentences = sentencesOf(text)
  const parts = sentences.map((_, i) => join(workshop, `${worker}-${i}.wav`))
  for (const [i, sentence] of sentences.entries()) await say(sentence, parts[i])
  const last = parts.length - 1
  const filters = [
    ...parts.map((_, i) => `[${i}]${trim}${i < last ? `,${sentencePause}` : ''}[part${i}]`),
    `${parts.map((_, i) => `[part${i}]`).join('')}concat=n=${parts.length}:v=0:a=1,${polish}`,
  ]
  mkdirSync(dirname(file), { recursive: true })
  await run('ffmpeg', [
    ...['-v', 'error', '-y', ...parts.flatMap((part) => ['-i', part])],
    ...['-filter_complex', filters.join(';'), '-ac', '1', '-ar', String(rate), ...quality],
    ...['-map_metadata', '-1', '-fflags', '+bitexact', '-flags:a', '+bitexact', file],
  ])
}

const isAnew = process.argv[2] === 'all'
const notes = readNotes()
const all = [greeting, ...Array.from({ length: WEEK_COUNT }, (_, i) => speechesOf(i + 1)).flat()]
const states = all.map((speech) => ({ speech, state: stateOf(speech, notes) }))
const speechesThat = (...wanted: ReturnType<typeof stateOf>[]) =>
  states.filter(({ state }) => wanted.includes(state)).map(({ speech }) => speech)
const speeches = isAnew ? all : speechesThat('missing', 'changed')

const queue = speeches[Symbol.iterator]()
async function work(worker: number): Promise<void> {
  for (const speech of queue) await speak(speech, worker)
}
await Promise.all(Array.from({ length: availableParallelism() }, (_, worker) => work(worker)))

const note = ({ file, text }: Speech) => ({ text, sound: soundIn(file) ?? '' })
for (const speech of speeches) notes[speech.file] = note(speech)
const recordings = isAnew ? [] : speechesThat('recording')
for (const speech of recordings) notes[speech.file] = { ...note(speech), isRecording: true }
const files = new Set(all.map(({ file }) => file))
writeNotes(Object.fromEntries(Object.entries(notes).filter(([file]) => files.has(file))))

console.log(`${speeches.length} files spoken, ${recordings.length} new recordings noted.`)
const old = isAnew ? [] : speechesThat('changed recording')
for (const { file } of old)
  console.log(`${file}: record it anew or delete it, its text has changed.`)
