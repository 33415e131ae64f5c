import { DEFAULT_CATALOG } from './catalog'
import type { CatalogColor } from './types'

export function colorOfDegree(
  degree: number | null,
  colors: readonly CatalogColor[] = DEFAULT_CATALOG.colors,
): CatalogColor {
  const color = colors.find((row) => row.degree === degree)
  if (!color) throw new RangeError(`renk tablosunda derece yok: ${degree}`)
  return color
}

/** From 0 (black) to 1 (white), as the eye weighs red, green and blue. */
function relativeLuminance(hex: string): number {
  const [red, green, blue] = [1, 3, 5].map((at) => {
    const part = Number.parseInt(hex.slice(at, at + 2), 16) / 255
    return part <= 0.04045 ? part / 12.92 : ((part + 0.055) / 1.055) ** 2.4
  })
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue
}

export function hasDarkText(color: CatalogColor): boolean {
  return relativeLuminance(color.textColor) < 0.18
}

/** Lets styles use the seven degree colours as `--rv-d1`, `--rv-d1-text` and so on. */
export function applyDegreeColorVars(element: HTMLElement = document.documentElement): void {
  for (const { degree, hex, textColor } of DEFAULT_CATALOG.colors) {
    if (degree === null) continue
    element.style.setProperty(`--rv-d${degree}`, hex)
    element.style.setProperty(`--rv-d${degree}-text`, textColor)
  }
}
