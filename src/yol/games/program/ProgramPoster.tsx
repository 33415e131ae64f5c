import { stoneColorVar } from '@tuvo/ui'
import { Cut, starPath } from '@tuvo/ui/drawing/cut'
import { boxPath, SHEET_INK, Stroke } from '@tuvo/ui/drawing/games'
import type { TunePoolItem } from '../../kit'
import {
  LOUDNESSES,
  type Loudness,
  type ProgrammeEntry,
  SPEEDS,
  type Speed,
  settingKey,
} from './rules'

const TICKET = 112
const BETWEEN = 8
const EDGE = 12
const HEIGHT = 128
/** What fits beside the number; the dots take the room of a letter. */
const MAX_LETTERS = 9
const TWO_LINES = /^(.{1,9}) (.+)$/u
/** The height of a line of a name. */
const LINE = 14
const PENNANTS = ['var(--g-window)', 'var(--g-sky)', 'var(--g-leaf)']

/** A ticket with a bite at each side, w 112 and h 78. */
const TICKET_SHAPE =
  'M8 0H104A8 8 0 0 1 112 8V31A8 8 0 0 0 112 47V70A8 8 0 0 1 104 78H8A8 8 0 0 1 0 70V47A8 8 0 0 0 0 31V8A8 8 0 0 1 8 0Z'

function QuestionMark() {
  return (
    <text className="poster-mark" x={1} y={13}>
      ?
    </text>
  )
}

/** One arrow for slow, three for fast; 25 × 14. */
export function SpeedGlyph({ speed }: { speed?: Speed }) {
  if (!speed) return <QuestionMark />
  const arrows = Array.from({ length: SPEEDS.indexOf(speed) + 1 }, (_, i) => i * 9)
  return (
    <Stroke
      d={arrows.map((x) => `M${x} 0L${x + 7} 7L${x} 14`).join('')}
      width={3.2}
      color="currentColor"
    />
  )
}

/** A loudspeaker with one wave or three; 30 × 14. */
export function LoudGlyph({ loud }: { loud?: Loudness }) {
  if (!loud) return <QuestionMark />
  const waves = Array.from({ length: LOUDNESSES.indexOf(loud) ? 3 : 1 }, (_, i) => i)
  return (
    <>
      <path d="M0 4H5L10 0V14L5 10H0Z" fill="currentColor" />
      <Stroke
        d={waves
          .map((i) => `M${13 + 5 * i} ${4 - 2 * i}Q${17 + 5 * i} 7 ${13 + 5 * i} ${10 + 2 * i}`)
          .join('')}
        width={2.6}
        color="currentColor"
      />
    </>
  )
}

function shortTitle(title: string): string {
  const letters = [...title]
  return letters.length > MAX_LETTERS ? `${letters.slice(0, MAX_LETTERS - 1).join('')}…` : title
}

/** Only the name of a child's own piece may take two lines. What is still too long is cut. */
function titleLines(title: string, isOwn: boolean): string[] {
  const lines = isOwn && title.length > MAX_LETTERS && title.match(TWO_LINES)?.slice(1)
  return (lines || [title]).map(shortTitle)
}

interface TicketProps {
  n: number
  entry?: ProgrammeEntry
  title: string
  item?: TunePoolItem
}

function Ticket({ n, entry, title, item }: TicketProps) {
  const name = titleLines(title, item?.kind !== 'starter')
  return (
    <g
      className={entry ? 'poster-ticket' : 'poster-ticket is-empty'}
      transform={`translate(${EDGE + (n - 1) * (TICKET + BETWEEN)} 38)`}
      data-testid={`yol-program-ticket-${n - 1}`}
    >
      <path d={TICKET_SHAPE} />
      {entry ? (
        <>
          <circle cx={18} cy={17} r={10} fill={SHEET_INK} />
          <text className="poster-number" x={18} y={22}>
            {n}
          </text>
          {name.map((line, index) => (
            <text
              key={index}
              className="poster-name"
              x={33}
              y={22 + LINE * (index - (name.length - 1) / 2)}
            >
              {line}
            </text>
          ))}
          <g transform="translate(14 38)">
            <SpeedGlyph speed={entry.speed} />
          </g>
          <g transform="translate(62 38)">
            <LoudGlyph loud={entry.loud} />
          </g>
          {item?.notes.map((degree, index) => (
            <rect
              key={index}
              x={13 + 11 * index}
              y={60}
              width={9}
              height={9}
              rx={2.5}
              fill={stoneColorVar(degree)}
            />
          ))}
        </>
      ) : (
        <text className="poster-free" x={TICKET / 2} y={48}>
          {n}
        </text>
      )}
    </g>
  )
}

interface PosterProps {
  heading: string
  entries: ProgrammeEntry[]
  count: number
  titleOf: (entry: ProgrammeEntry) => string
  itemOf: (entry: ProgrammeEntry) => TunePoolItem | undefined
}

/** The concert's poster: a ticket for each piece, with its colours and how it will be played. */
export function ProgramPoster({ heading, entries, count, titleOf, itemOf }: PosterProps) {
  const width = 2 * EDGE + count * TICKET + (count - 1) * BETWEEN
  const pennants = count * 4
  const pennant = (width - 16) / pennants
  return (
    <svg
      className="poster"
      viewBox={`0 0 ${width} ${HEIGHT}`}
      role="img"
      aria-label={heading}
      data-testid="yol-program-poster"
      data-entries={entries.map((entry) => `${entry.id}:${settingKey(entry)}`).join()}
    >
      <Cut d={boxPath(2, 2, width - 4, HEIGHT - 4, 14)} paint="var(--g-sheet)" height={4} />
      {Array.from({ length: pennants }, (_, i) => (
        <path
          key={i}
          d={`M${8 + i * pennant} 5h${pennant}l${-pennant / 2} 9z`}
          fill={PENNANTS[i % PENNANTS.length]}
        />
      ))}
      <text className="poster-title" x={width / 2} y={31}>
        {heading}
      </text>
      {[-76, 76].map((x) => (
        <path
          key={x}
          d={starPath(7)}
          fill="var(--g-honey)"
          transform={`translate(${width / 2 + x} 31)`}
        />
      ))}
      {Array.from({ length: count }, (_, index) => (
        <Ticket
          key={index}
          n={index + 1}
          entry={entries[index]}
          title={entries[index] ? titleOf(entries[index]) : ''}
          item={entries[index] && itemOf(entries[index])}
        />
      ))}
    </svg>
  )
}
