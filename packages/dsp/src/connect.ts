/** Safari 14 answers nothing from `connect`, so its calls cannot be chained. */
export function connectInRow(...nodes: AudioNode[]): void {
  nodes.reduce((from, to) => {
    from.connect(to)
    return to
  })
}
