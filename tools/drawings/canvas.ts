/*
 * Turns SVG drawings into picture files with the help of a real browser. The page holds the app's
 * colour variables, which paint writes into a drawing before it is rendered, since an SVG loaded
 * as an image can't see the page's styles. Single pictures and whole sprite sheets are drawn on
 * canvas elements inside the page and come back as data addresses, which are decoded to bytes
 * here. An instance comes from open and has to be closed, as it owns its browser.
 */
import { readFileSync } from 'node:fs'
import { type Browser, chromium, type Page } from 'playwright'
import { requireBrowser } from '../browser.mjs'

const PHOTO_QUALITY = 0.75

const tokens = 'packages/ui/src/styles/tokens.css'

/**
 * The first four numbers mark the frame within the sheet; x and y tell where to draw it.
 */
export interface SpriteFrame {
  left: number
  top: number
  width: number
  height: number
  /** The frame's top left corner, seen from his feet. */
  x: number
  /**
   * Negative when the frame begins above the feet: a top edge at 40 with the feet at 300 gives
   * -260.
   */
  y: number
}

interface Sheet {
  picture: Buffer
  width: number
  height: number
  frames: SpriteFrame[]
}

type PictureType = 'image/webp' | 'image/png'

/** A browser page that turns drawings into pictures. */
export class Canvas {
  private readonly browser: Browser
  private readonly page: Page

  /**
   * Private because a constructor can't wait for the browser; open hands over a page whose styles
   * are already loaded.
   */
  private constructor(browser: Browser, page: Page) {
    this.browser = browser
    this.page = page
  }

  static async open(): Promise<Canvas> {
    const browser = await chromium.launch({ executablePath: requireBrowser() })
    const page = await browser.newPage()
    // The theme classes sit on the root element, because paint reads the variables' values from
    // there.
    await page.setContent('<html class="tema tema-gunduz"></html>')
    await page.addStyleTag({ content: readFileSync(tokens, 'utf8') })
    return new Canvas(browser, page)
  }

  close(): Promise<void> {
    return this.browser.close()
  }

  /** Writes the colours of the day into a drawing, in place of the stylesheet's variables. */
  async paint(drawing: string): Promise<string> {
    // Without duplicates, a name's index is also the index of its colour. A drawing without
    // variables gives an empty list and stays as it is.
    const names = [...new Set(drawing.match(/--g-[a-z0-9-]+/g))]
    const colors = await this.page.evaluate((wanted) => {
      const style = getComputedStyle(document.documentElement)
      return wanted.map((name) => style.getPropertyValue(name).trim())
    }, names)
    // If --g-sky is #8cf, var(--g-sky) becomes #8cf. A form with spaces or a fallback value
    // doesn't match and would stay in the drawing.
    return drawing.replace(/var\((--g-[a-z0-9-]+)\)/g, (_, name) => {
      const color = colors[names.indexOf(name)]
      // A variable that isn't set reads as empty text, so a misspelt name stops the run here
      // instead of giving a picture with a wrong colour.
      if (!color) throw new Error(`The stylesheet has no colour ${name}`)
      return color
    })
  }

  async render(drawing: string, type: PictureType, width: number, height: number) {
    // Encoded because a bare # in a colour would end the data address and cut off the drawing.
    const painted = encodeURIComponent(await this.paint(drawing))
    // The quality counts for WebP; PNG is lossless and ignores it.
    return this.draw(`data:image/svg+xml;utf8,${painted}`, type, 0.9, width, height)
  }

  /** Makes a small file of a photograph. */
  pack(photo: Buffer): Promise<Buffer> {
    const address = `data:image/png;base64,${photo.toString('base64')}`
    return this.draw(address, 'image/webp', PHOTO_QUALITY)
  }

  /** Draws the picture in its own size, unless another one is given. */
  private async draw(
    address: string,
    type: PictureType,
    quality: number,
    width?: number,
    height?: number,
  ) {
    // This function runs in the browser, so it sees just what is passed as its argument and must
    // answer with plain data such as text.
    const data = await this.page.evaluate(
      async (wanted) => {
        const image = new Image()
        image.src = wanted.address
        // Drawing before the image is decoded could leave the canvas empty.
        await image.decode()
        const canvas = document.createElement('canvas')
        canvas.width = wanted.width ?? image.width
        canvas.height = wanted.height ?? image.height
        canvas.getContext('2d')!.drawImage(image, 0, 0, canvas.width, canvas.height)
        return canvas.toDataURL(wanted.type, wanted.quality)
      },
      { address, type, quality, width, height },
    )
    return fromDataAddress(data)
  }

  /** Cuts the empty room off the drawings and lays them side by side in one picture. */
  async sheet(drawings: string[], foot: { x: number; y: number }, maxWidth: number) {
    const painted = await Promise.all(drawings.map((drawing) => this.paint(drawing)))
    const sheet = await this.page.evaluate(
      async (wanted) => {
        const GAP = 2
        const context = (width: number, height: number) => {
          const canvas = document.createElement('canvas')
          canvas.width = width
          canvas.height = height
          return canvas.getContext('2d', { willReadFrequently: true })!
        }

        // Finds the smallest rectangle that holds all pixels that aren't fully transparent.
        const cut = async (drawing: string) => {
          const image = new Image()
          image.src = `data:image/svg+xml;utf8,${encodeURIComponent(drawing)}`
          await image.decode()
          const { width, height } = image
          const whole = context(width, height)
          whole.drawImage(image, 0, 0)
          const { data } = whole.getImageData(0, 0, width, height)
          const columns: number[] = []
          const rows: number[] = []
          // Each pixel has four bytes and the fourth is its opacity. Index 4003 is pixel 1000,
          // which at a width of 400 lies in column 200 of row 2.
          for (let index = 3; index < data.length; index += 4) {
            if (data[index] === 0) continue
            const pixel = (index - 3) / 4
            columns.push(pixel % width)
            rows.push(Math.floor(pixel / width))
          }
          // Reduced step by step, as spreading so many numbers into Math.min could exceed the
          // limit on arguments. An empty list throws, so a fully transparent drawing fails here.
          const min = (list: number[]) => list.reduce((a, b) => Math.min(a, b))
          const max = (list: number[]) => list.reduce((a, b) => Math.max(a, b))
          const x = min(columns)
          const y = min(rows)
          // Both edges belong to the piece, hence the 1: columns 10 to 19 are 10 wide.
          return { image, x, y, width: max(columns) - x + 1, height: max(rows) - y + 1 }
        }

        const pieces = await Promise.all(wanted.painted.map(cut))
        let left = 0
        let top = 0
        let rowHeight = 0
        let sheetWidth = 0
        // Fills rows from left to right. With a limit of 100, widths 40 and 50 start at 0 and 42;
        // a third of 30 would reach 124, so it opens a new row below the tallest piece and the
        // gap.
        const places = pieces.map(({ width, height }) => {
          if (left + width > wanted.maxWidth) {
            left = 0
            top += rowHeight + GAP
            rowHeight = 0
          }
          const place = { left, top }
          left += width + GAP
          // left already includes the gap after the piece, which the sheet doesn't need at its
          // edge.
          sheetWidth = Math.max(sheetWidth, left - GAP)
          rowHeight = Math.max(rowHeight, height)
          return place
        })
        const all = context(sheetWidth, top + rowHeight)
        const frames = pieces.map(({ image, x, y, width, height }, index) => {
          const place = places[index]
          // Source and target have the same size, so the piece is copied without scaling.
          all.drawImage(image, x, y, width, height, place.left, place.top, width, height)
          const { foot } = wanted
          return { ...place, width, height, x: Math.round(x - foot.x), y: Math.round(y - foot.y) }
        })
        const picture = all.canvas.toDataURL('image/webp', 0.82)
        return { picture, width: sheetWidth, height: top + rowHeight, frames }
      },
      { painted, foot, maxWidth },
    )
    return { ...sheet, picture: fromDataAddress(sheet.picture) } satisfies Sheet
  }
}

function fromDataAddress(address: string): Buffer {
  // The bytes follow the first comma; before it stand the type and the encoding.
  return Buffer.from(address.slice(address.indexOf(',') + 1), 'base64')
}
