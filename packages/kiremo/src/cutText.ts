/** The beginning of a text, never ending in half an emoji: a backend refuses such a title. */
export function cutText(text: string, length: number): string {
  return text.slice(0, length).replace(/[\ud800-\udbff]$/, '')
}
