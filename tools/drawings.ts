// Renders every picture file of the app from its drawing functions: npm run drawings
import { mkdirSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { Canvas, type SpriteFrame } from './drawings/canvas'
import { type MoveName, moves } from './drawings/moves'
import {
  iconPicture,
  shadowPicture,
  spriteFoot,
  spritePicture,
  zunuPictures,
} from './drawings/pictures'

const SHEET_WIDTH = 2250
const published = 'public'
/**
 * Like the folder above, relative to the working directory, so the command has to start at the
 * root of the repository.
 */
const frameTable = 'packages/ui/src/drawing/zunu/sprites.json'

function write(name: string, content: string | Buffer): void {
  writeFileSync(join(published, name), content)
}

async function writeZunu(canvas: Canvas): Promise<void> {
  // The idle picture is rendered to pixels, while the others stay SVG files with their colours
  // filled in.
  const { idle, ...others } = zunuPictures
  write('zunu-3d.webp', await canvas.render(idle, 'image/webp', 850, 900))
  for (const [name, drawing] of Object.entries(others))
    write(`zunu3d/${name}.svg`, await canvas.paint(drawing))
  write('zunu3d/zunu-shadow.webp', await canvas.render(shadowPicture, 'image/webp', 256, 142))
}

async function writeSprites(canvas: Canvas, side: 'r' | 'l') {
  // One flat list in the order of the moves. The sheet returns its frames in the same order, so
  // the index links a frame to its move.
  const order = (Object.keys(moves) as MoveName[]).flatMap((move) =>
    moves[move].map((frame) => ({ move, frame })),
  )
  const drawings = order.map(({ frame }) => spritePicture(frame, side))
  const { picture, width, height, frames } = await canvas.sheet(drawings, spriteFoot, SHEET_WIDTH)
  write(`zunu3d/zunu-poses-${side}.webp`, picture)
  // Sorts the frames back under their moves: if the first move has 2 frames and the second 3, they
  // get indexes 0 to 1 and 2 to 4.
  const byMove = Object.fromEntries(
    Object.keys(moves).map((move): [string, SpriteFrame[]] => [
      move,
      frames.filter((_, index) => order[index].move === move),
    ]),
  )
  return { width, height, moves: byMove }
}

async function writeIcons(canvas: Canvas): Promise<void> {
  const block = iconPicture({ corner: 112 })
  const whole = iconPicture({ inset: 8 })
  // Launchers may crop a maskable icon to a shape of their own, so it has a drawing with a
  // different inset.
  const maskable = iconPicture({ inset: 34 })
  write('icon.svg', await canvas.paint(block))
  write('icons/icon-192.png', await canvas.render(block, 'image/png', 192, 192))
  write('icons/icon-512.png', await canvas.render(block, 'image/png', 512, 512))
  write('icons/icon-maskable-512.png', await canvas.render(maskable, 'image/png', 512, 512))
  write('icons/apple-touch-icon.png', await canvas.render(whole, 'image/png', 180, 180))
}

// Writing a file doesn't create its folder; recursive also accepts one that is already there.
for (const folder of ['zunu3d', 'icons']) mkdirSync(join(published, folder), { recursive: true })
const canvas = await Canvas.open()
try {
  await writeZunu(canvas)
  await writeIcons(canvas)
  const sprites = { r: await writeSprites(canvas, 'r'), l: await writeSprites(canvas, 'l') }
  // Written after both sheets, because its positions are valid just for the pictures of the same
  // run.
  writeFileSync(frameTable, `${JSON.stringify(sprites, null, 2)}\n`)
} finally {
  // Closes the browser after a failure too, so that no process is left behind.
  await canvas.close()
}
