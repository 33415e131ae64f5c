/** Keys under which a child's name might be kept; nothing that carries one is taken in. */
export const CHILD_NAME_KEYS = [
  'name',
  'firstName',
  'lastName',
  'fullName',
  'first_name',
  'last_name',
  'full_name',
  'child_name',
  'student_name',
] as const

export function childNameKeysIn(...records: object[]): string[] {
  return CHILD_NAME_KEYS.filter((key) => records.some((record) => key in record))
}
