/** A class list from the names that apply: joinClasses('card', isOpen && 'is-open'). */
export function joinClasses(...names: (string | false | null | undefined)[]): string {
  return names.filter(Boolean).join(' ')
}
