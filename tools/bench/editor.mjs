import { withBuiltApp } from '../builtApp.mjs'

const SLOWER = 4
const TOUCHES = 40
const PLAYING_MS = 8000
const STEPS = 16
const LETTERS = ['A', 'B', 'C', 'D']

/** The largest piece of the editor: every step of four sections sounds two notes, played eight times. */
function largestPiece() {
  const pitches = [60, 62, 64, 65, 67, 69, 71, 72]
  const melody = Array.from({ length: STEPS }, (_, step) =>
    [step % 4, 4 + ((step * 3) % 4)].map((row) => ({ p: pitches[row], step, len: 1, vel: 96 })),
  ).flat()
  return {
    id: 'largest',
    title: 'Largest',
    authorCode: null,
    level: 'ravelo',
    pitchSystem: 'edo12',
    scaleId: 'major',
    tonic: 60,
    time: {
      stepValue: '1/16',
      cycleSteps: STEPS,
      grouping: [4, 4, 4, 4],
      tempo: { bpm: 120, per: '1/4' },
      swing: 0,
    },
    sections: Object.fromEntries(LETTERS.map((letter) => [letter, { melody, bass: [] }])),
    order: [...LETTERS, ...LETTERS],
    current: 'A',
    extras: {},
  }
}

/**
 * Runs in the page: notes when each touch sounds and shows, and which sounds of the piece are late.
 */
function watch() {
  const seen = { touches: [], lateSounds: 0, frames: [] }
  window.seen = seen
  const { start } = OscillatorNode.prototype
  OscillatorNode.prototype.start = function (time) {
    // Playback schedules its sounds ahead of their time; only a touch sounds at once.
    if (time <= this.context.currentTime) {
      const touch = seen.touches[seen.touches.length - 1]
      if (touch && touch.sound === undefined) touch.sound = performance.now() - touch.at
      else if (!touch || performance.now() - touch.at > 100) seen.lateSounds += 1
    }
    return start.call(this, time)
  }
  const countStones = () => document.querySelectorAll('.board-note').length
  const onTouch = ({ timeStamp }) => {
    const stones = countStones()
    const touch = { at: timeStamp }
    seen.touches.push(touch)
    requestAnimationFrame(() => {
      touch.isInNextFrame = countStones() !== stones
      // This task comes once the frame has been handed over.
      const { port1, port2 } = new MessageChannel()
      port1.onmessage = () => {
        touch.paint = performance.now() - timeStamp
      }
      port2.postMessage(null)
    })
  }
  window.addEventListener('pointerdown', onTouch, true)
  const onFrame = (time) => {
    seen.frames.push(time)
    requestAnimationFrame(onFrame)
  }
  requestAnimationFrame(onFrame)
}

/** Leaves the piece where the editor looks for its last one. */
function storeDraft(piece) {
  return new Promise((resolve, reject) => {
    const opening = indexedDB.open('tuvo-ravelo')
    opening.onerror = reject
    opening.onsuccess = () => {
      const change = opening.result.transaction('draft', 'readwrite')
      change.objectStore('draft').put({ id: 'current', piece, savedSig: '', updatedAt: 0 })
      change.oncomplete = resolve
    }
  })
}

/** Touches cells here and there: each first touch places a stone, the next takes it away. */
async function touchCells(page, touches) {
  const cells = await page.locator('.board-steps').boundingBox()
  for (let count = 0; count < touches; count += 1) {
    const step = (Math.floor(count / 2) * 5) % STEPS
    const row = 4 + (step % 3)
    const x = cells.x + ((step + 0.5) * cells.width) / STEPS
    await page.mouse.click(x, cells.y + ((row + 0.5) * cells.height) / 8)
    await page.waitForTimeout(150)
  }
}

function spread(numbers) {
  const sorted = numbers.sort((a, b) => a - b)
  const median = sorted[Math.floor(sorted.length / 2)]
  return `${median.toFixed(1)} ms, at most ${sorted[sorted.length - 1].toFixed(1)} ms`
}

async function measure(browser, address) {
  const page = await browser.newPage({ viewport: { width: 1024, height: 768 } })
  await page.addInitScript(watch)
  await page.goto(`${address}#editor`)
  await page.getByRole('grid').waitFor()
  await page.evaluate(storeDraft, largestPiece())
  await page.reload()
  const devtools = await page.context().newCDPSession(page)
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: SLOWER })

  await page.waitForTimeout(1000)
  await touchCells(page, 2)
  const [first] = await page.evaluate(() => window.seen.touches)

  await page.locator('.section-play').click()
  await page.waitForTimeout(1000)
  const before = await page.evaluate(() => window.seen.frames.length)
  await page.waitForTimeout(PLAYING_MS)
  const { frames, lateSounds } = await page.evaluate(() => window.seen)
  const gaps = frames.slice(before + 1).map((time, index) => time - frames[before + index])

  await page.evaluate(() => {
    window.seen.touches = []
  })
  await touchCells(page, TOUCHES)
  const { touches } = await page.evaluate(() => window.seen)
  await page.close()
  const sounded = touches.filter(({ sound }) => sound !== undefined)
  const shown = touches.filter(({ isInNextFrame }) => isInNextFrame)
  return [
    ['The first touch to sound', `${first.sound.toFixed(1)} ms`],
    ['Touch to sound', spread(sounded.map(({ sound }) => sound))],
    ['Touch to paint', spread(touches.map(({ paint }) => paint))],
    ['Touches that show in the next frame', `${shown.length} of ${touches.length}`],
    ['Frames while playing', spread(gaps)],
    ['Frames over 33 ms', `${gaps.filter((gap) => gap > 34).length} of ${gaps.length}`],
    ['Sounds that came late', `${lateSounds}`],
  ].map(([what, result]) => [`Largest piece, ${SLOWER} times slower: ${what}`, result])
}

export default function editor(browser) {
  return withBuiltApp((address) => measure(browser, address))
}
