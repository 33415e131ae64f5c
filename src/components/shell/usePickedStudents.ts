import { useState } from 'react'

/** The students of a class that the teacher has picked for what comes next. */
export function usePickedStudents<Student extends { id: string }>(students: readonly Student[]) {
  const [ids, setIds] = useState<ReadonlySet<string>>(new Set())
  return {
    // Some of the picked students may have left the class since.
    picked: students.filter(({ id }) => ids.has(id)),
    toggle(id: string) {
      const next = new Set(ids)
      if (!next.delete(id)) next.add(id)
      setIds(next)
    },
    /** Picks the students that were just added, as they need cards next. */
    pickAdded(listed: readonly Student[]) {
      const added = listed.filter(({ id }) => !students.some((known) => known.id === id))
      setIds(new Set([...ids, ...added.map(({ id }) => id)]))
    },
    clear: () => setIds(new Set()),
  }
}
