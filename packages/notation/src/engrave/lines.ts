function sum(numbers: readonly number[]): number {
  return numbers.reduce((total, number) => total + number, 0)
}

/** Spreads measures over lines, each stretched to the whole room; answers their widths by line. */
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
  return lines.map((line) => {
    const stretch = Math.max(1, (room - startRoom) / sum(line))
    return line.map((width) => width * stretch)
  })
}
