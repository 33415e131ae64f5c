/** Takes one finding about a step; what it says is for the author of the pack. */
export type Report = (message: string) => void

/** Checks a list one by one; findings begin with the label and the number of their entry. */
export function checkEach<Entry>(
  entries: Entry[],
  label: string,
  report: Report,
  check: (entry: Entry, report: Report) => void,
): void {
  entries.forEach((entry, i) => {
    check(entry, (message) => report(`${label} ${i + 1}: ${message}`))
  })
}
