import { glyphOutlines } from './glyphs.generated'
import { SVGContext } from './library'

export const GLYPH_FONT_SIZE = 40
const SIGN_SCALE = GLYPH_FONT_SIZE / 1000

/** The library's drawing surface, without its invisible rectangles for a pointer. */
export class StaffContext extends SVGContext {
  /** Signs are drawn as shapes: most programs ignore a font that a picture carries. */
  override fillText(text: string, x: number, y: number): this {
    let left = x
    for (const sign of text) {
      const [width, path] = glyphOutlines[sign]
      const transform = `translate(${this.round(left)} ${this.round(y)}) scale(${SIGN_SCALE})`
      addSvgElement(this.parent, 'path', { d: path, transform, stroke: 'none' })
      left += width * SIGN_SCALE
    }
    return this
  }

  // The library copies the settings deeply, which takes ten times as long; they are flat.
  override save(): this {
    this.stateStack.push({ state: { ...this.state }, attributes: { ...this.attributes } })
    return this
  }

  override restore(): this {
    Object.assign(this, this.stateStack.pop())
    return this
  }

  override pointerRect(): this {
    return this
  }
}

export function openStaffContext(container: HTMLElement): StaffContext {
  const context = new StaffContext(container)
  if (!(context.svg instanceof SVGSVGElement)) throw new Error('Nota yazım kitaplığı SVG üretmedi.')
  return context
}

type Attributes = Record<string, string | number>

export function addSvgElement(
  parent: Element,
  name: string,
  attributes: Attributes,
  text?: string,
): SVGElement {
  const element = document.createElementNS('http://www.w3.org/2000/svg', name)
  for (const [attribute, value] of Object.entries(attributes))
    element.setAttribute(attribute, String(value))
  if (text !== undefined) element.textContent = text
  parent.append(element)
  return element
}

/** `top` is the height at which the picture begins. */
export function setPictureSize(svg: SVGElement, width: number, height: number, top = 0): void {
  svg.setAttribute('width', String(width))
  svg.setAttribute('height', String(height))
  svg.setAttribute('viewBox', `0 ${top} ${width} ${height}`)
}
