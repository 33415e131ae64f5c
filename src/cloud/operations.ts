import type { LibraryRecord } from '@tuvo/kiremo'
import type { ActivityDraft, LiveActivity, Percents } from '@tuvo/lessons'
import type {
  ChildPlacement,
  ChildRow,
  ClassRow,
  CodeAddResult,
  ConsentId,
  ConsentMap,
  HomeworkRow,
  PinLinkResult,
  PinResult,
  ProgressMergeResult,
  PushResult,
  RemotePiece,
  RemotePieceSummary,
  StudentCard,
  StudentRow,
} from './records'
import type { CloudSession, StudentBinding } from './session'

export type CloudLocale = 'tr' | 'en'

/** The ways to sign in. Each answers with the session that it has made. */
export interface SignInOperations {
  signIn(email: string, password: string): Promise<CloudSession>
  registerTeacher(
    email: string,
    password: string,
    inviteCode: string,
    locale: CloudLocale,
  ): Promise<CloudSession>
  registerParent(
    email: string,
    password: string,
    locale: CloudLocale,
    linkCode: string | null,
  ): Promise<CloudSession>
  /** Makes a teacher of the signed-in account. */
  acceptInvite(code: string, locale: CloudLocale): Promise<CloudSession>
  /** Makes a parent of the signed-in account. */
  joinAsParent(locale: CloudLocale, linkCode: string | null): Promise<CloudSession>
  sendMagicLink(email: string, redirectTo: string): Promise<void>
  /** With the three codes of a student's card. */
  signInStudent(joinCode: string, studentCode: string, card: string): Promise<CloudSession>
  /**
   * Whether the backend still knows the sign-in. An empty answer to another request doesn't tell
   * that.
   */
  isSignInKnown(): Promise<boolean>
}

export interface PieceOperations {
  /** Without a base revision the piece has never been uploaded. */
  pushPiece(record: LibraryRecord, baseRevision: number | null): Promise<PushResult>
  pullPiece(id: string): Promise<RemotePiece | null>
  listRemotePieces(): Promise<RemotePieceSummary[]>
  deleteRemotePiece(id: string): Promise<void>
  listClassPieces(classId: string): Promise<RemotePieceSummary[]>
  listChildPieces(studentId: string): Promise<RemotePiece[]>
}

export interface ClassOperations {
  listClasses(): Promise<ClassRow[]>
  listArchivedClasses(): Promise<ClassRow[]>
  createClass(name: string, level?: string, region?: string): Promise<ClassRow>
  archiveClass(classId: string): Promise<void>
  unarchiveClass(classId: string): Promise<void>
  listStudents(classId: string): Promise<StudentRow[]>
  /** Answers with all students of the class; codes it already has are passed over. */
  addStudents(classId: string, codes: readonly string[]): Promise<StudentRow[]>
  issueCards(studentIds: readonly string[]): Promise<StudentCard[]>
  /** Answers with the code for the parent. */
  createParentLink(studentId: string): Promise<string>
  /** Blanks and dashes in the code don't matter. */
  addStudentByTuvoCode(classId: string, code: string): Promise<CodeAddResult>
  /** Answers whether the student has left the class. */
  releaseStudent(studentId: string): Promise<boolean>
}

export interface LiveOperations {
  sendActivity(classId: string, activity: ActivityDraft): Promise<LiveActivity>
  closeActivity(activityId: string): Promise<void>
  /** The newest first, at most 20. */
  listOpenActivities(classId: string): Promise<LiveActivity[]>
  /** Those of this day, the newest first, at most 20. */
  listClosedActivities(classId: string): Promise<LiveActivity[]>
  submitResult(activityId: string, studentCode: string, percents: Percents): Promise<void>
  /** The oldest first. */
  listActivityResults(activityId: string): Promise<{ studentCode: string; percents: Percents }[]>
}

export interface ParentOperations {
  listChildren(): Promise<ChildRow[]>
  linkChild(code: string): Promise<void>
  /** Answers with all consents of the child. */
  setConsent(studentId: string, consentId: ConsentId, granted: boolean): Promise<ConsentMap>
  /** Answers with a ZIP archive. */
  exportChild(studentId: string): Promise<Uint8Array<ArrayBuffer>>
  deleteChild(studentId: string): Promise<void>
  childPlacements(): Promise<ChildPlacement[]>
  /** Answers whether the child has left the class. */
  releaseChild(studentId: string): Promise<boolean>
}

/** Homework, attendance and what else surrounds a lesson. Days are written as in 2026-09-30. */
export interface LessonOperations {
  hasTeacherPin(): Promise<boolean>
  setTeacherPin(pin: string): Promise<void>
  /** To the whole class without student ids. Answers how many students got it. */
  assignHomework(
    classId: string,
    studentIds: readonly string[] | null,
    week: number,
    note: string,
    due: string | null,
  ): Promise<number>
  listClassHomework(classId: string): Promise<HomeworkRow[]>
  markAttendance(
    classId: string,
    studentId: string,
    date: string,
    isPresent: boolean,
  ): Promise<void>
  /** The ids of the students who were there. */
  listAttendance(classId: string, date: string): Promise<string[]>
  assignHomeworkPin(pin: string, week: number, note: string): Promise<PinResult>
  markAttendancePin(pin: string): Promise<PinResult>
  linkStudentPin(joinCode: string, pin: string): Promise<PinLinkResult>
  myHomework(): Promise<HomeworkRow[]>
  completeHomework(week: number): Promise<void>
  mergeProgress(
    completed: readonly number[],
    pending: readonly number[],
  ): Promise<ProgressMergeResult>
  /** The signed-in student's consents, as the parents have given them. */
  myConsents(): Promise<ConsentMap>
  /** Keeps the tune with which the signed-in student closed a week. */
  sendTune(week: number, notes: readonly number[]): Promise<void>
}

export interface CloudOperations
  extends SignInOperations,
    PieceOperations,
    ClassOperations,
    LiveOperations,
    ParentOperations,
    LessonOperations {}

/** What the socket of a live lesson needs. */
export interface RealtimeAuth {
  socketUrl: string
  anonKey: string
  accessToken: string
}

export interface CloudClient extends CloudOperations {
  /** Whether a backend is configured at all. */
  enabled: boolean
  /** The session in memory; it never asks the backend. */
  getSession(): CloudSession | null
  /** Whether the sign-in has ended because the child was deleted. */
  isDeleted(): boolean
  /** The session of the last visit, if it can still be used. */
  restore(): Promise<CloudSession | null>
  /** Signs in with the tokens of an address fragment; a student's come with the class. */
  adoptSessionFromHash(hash: string, binding?: StudentBinding): Promise<CloudSession | null>
  /** Takes the class of the signed-in student anew from the backend. */
  refreshStudentClass(): Promise<void>
  realtimeAuth(): Promise<RealtimeAuth | null>
  signOut(): Promise<void>
}
