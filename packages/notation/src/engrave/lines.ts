function sum(numbers: readonly number[]): number {
  return numbers.reduce((total, number) => total + number, 0)
}

/**
 * Spreads measures over lines, each stretched to the whole room, and answers their widths by line.
 * A single measure that is left for the last line is stretched only as far as those above it.
 */
export function breakStaffLines(
  widths: readonly number[],
  room: number,
  startRoom: number,
): number[][] {
  const lines: number[][] = []
  for (const width of widths) {
    const line = lines[lines.length - 1]
    if (line && startRoom + sum(line) + width <= room) line.push(width)
    else lines.push([width])
  }
  const stretches = lines.map((line) => Math.max(1, (room - startRoom) / sum(line)))
  const last = lines.length - 1
  if (last > 0 && lines[last].length === 1)
    stretches[last] = Math.min(stretches[last], stretches[last - 1])
  return lines.map((line, i) => line.map((width) => width * stretches[i]))
}
