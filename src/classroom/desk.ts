import { type LessonPack, loadWeekPack, type PackLoadResult, WEEK_COUNT } from '@tuvo/lessons'
import { create } from 'zustand'
import { getSetting, putSetting } from '../db'

export const TEACHER_TABS = ['classes', 'sets', 'pack', 'live', 'pieces', 'homework'] as const
export type TeacherTab = (typeof TEACHER_TABS)[number]

const WEEK_SETTING = 'teacherWeek'

type PackFailure = Extract<PackLoadResult, { ok: false }>['reason']

interface DeskState {
  tab: TeacherTab
  selectedClassId: string | null
  /** The week whose steps the teacher and the board show. */
  week: number
  pack: LessonPack | null
  packStatus: 'idle' | 'loading' | 'ready' | PackFailure
  stepIndex: number
  /** The classroom board stands in the place of the desk. */
  board: boolean
  /** The classes whose homework has failed after the teacher had turned to something else. */
  unservedClassIds: readonly string[]

  setTab(tab: TeacherTab): void
  selectClass(classId: string | null): void
  setBoard(board: boolean): void
  addUnservedClass(classId: string): void
  forgetUnservedClass(classId: string): void
  /** Does nothing without a pack. */
  setStep(index: number): void
  /** Loads the remembered week, the first time it is called. */
  init(): Promise<void>
  chooseWeek(week: number): Promise<void>
  /** Loads the same week again. Until it is there, the screen goes on showing why it failed. */
  loadAgain(): Promise<void>
}

const clamp = (value: number, low: number, high: number) => Math.min(high, Math.max(low, value))

const clampWeek = (week: unknown) =>
  typeof week === 'number' ? clamp(Math.trunc(week) || 1, 1, WEEK_COUNT) : 1

/** What the parts of the teacher's desk share. Only the week outlives the visit. */
export const useDesk = create<DeskState>()((set, get) => {
  /** Only the pack that was asked for last is shown. */
  let asked = 0

  async function loadPack(): Promise<void> {
    asked += 1
    const mine = asked
    const load = await loadWeekPack(get().week)
    if (mine !== asked) return
    if (load.ok) set({ pack: load.pack, packStatus: 'ready', stepIndex: 0 })
    else set({ pack: null, packStatus: load.reason })
  }

  function turnTo(week: number): Promise<void> {
    set({ week, pack: null, packStatus: 'loading', stepIndex: 0 })
    return loadPack()
  }

  return {
    tab: 'classes',
    selectedClassId: null,
    week: 1,
    pack: null,
    packStatus: 'idle',
    stepIndex: 0,
    board: false,
    unservedClassIds: [],

    setTab: (tab) => set({ tab }),
    selectClass: (selectedClassId) => set({ selectedClassId }),
    setBoard: (board) => set({ board }),
    addUnservedClass: (classId) =>
      set(({ unservedClassIds }) => ({ unservedClassIds: [...unservedClassIds, classId] })),
    forgetUnservedClass: (classId) =>
      set(({ unservedClassIds }) => ({
        unservedClassIds: unservedClassIds.filter((id) => id !== classId),
      })),
    setStep: (index) =>
      set(({ pack }) =>
        pack?.steps.length ? { stepIndex: clamp(index, 0, pack.steps.length - 1) } : {},
      ),

    init: async () => {
      if (get().packStatus !== 'idle') return
      set({ packStatus: 'loading' })
      const stored = await getSetting(WEEK_SETTING)
      // Unless the teacher has chosen a week meanwhile.
      if (asked === 0) await turnTo(clampWeek(stored))
    },

    chooseWeek: async (chosen) => {
      const week = clampWeek(chosen)
      await Promise.all([putSetting(WEEK_SETTING, week), turnTo(week)])
    },

    loadAgain: loadPack,
  }
})
