import { isPadCheck, type TaskStep } from '@tuvo/lessons'
import { useEffect, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import type { TextMessage } from '../../../i18n'
import { homeOrDegreeMessage } from '../../compose/rules'
import { useEchoes } from '../../kit/doubleTap'
import { advanceTargetIndex, rowForDegree } from '../../kit/stones'
import type { GameEnv } from '../../kit/types'
import { readPadLevel, writePadLevel } from './padLevel'
import { adaptPadTarget, canBeEasier, checkPadTaps } from './target'

const FREE_PAD_TAPS = 4
const WRONG_TAPS_TO_EASE = 2
/** A run without faults that is slower than this doesn't make the next step harder. */
const CLEAN_MS_PER_STONE = 2500

/** How the child's run through a target goes. */
interface Run {
  position: number
  wrongTaps: number
}

const newRun: Run = { position: 0, wrongTaps: 0 }

/** The pads of a step: a target to follow, a little tune with rules, or free play. */
export function usePadStep(env: GameEnv, task: TaskStep | undefined) {
  const { t } = useTranslation()
  const { ctl, audio, rows, system, help, isDone, onOk, onNo } = env
  const check = task?.check && isPadCheck(task.check) ? task.check : undefined
  const [level, setLevel] = useState(readPadLevel)
  const [run, setRun] = useState(newRun)
  const [taps, setTaps] = useState<number[]>([])
  const firstTapAt = useRef<number>(undefined)
  const wasEased = useRef(false)
  const wasHelped = useRef(false)
  useEffect(() => {
    if (help > 0) wasHelped.current = true
  }, [help])
  const echoes = useEchoes()
  const adapted = task?.target && adaptPadTarget(level, task.target, task.play)

  const ease = () => {
    setLevel(level - 1)
    writePadLevel(level - 1)
    wasEased.current = true
    setRun(newRun)
    ctl.say(t('ek.adapt.easier'), 'happy')
  }

  /** Wins the step. A higher level is only written down, for the next one. */
  const endRun = (length: number) => {
    const time = performance.now() - (firstTapAt.current ?? 0)
    const wasClean = run.wrongTaps === 0 && !wasEased.current && !wasHelped.current
    if (wasClean && time <= length * CLEAN_MS_PER_STONE) writePadLevel(level + 1)
    onOk()
  }

  const followTarget = (target: number[], degree: number) => {
    if (run.position >= target.length) return
    firstTapAt.current ??= performance.now()
    const position = advanceTargetIndex(target, run.position, degree)
    if (position > run.position) {
      echoes.answered(degree)
      setRun({ ...run, position })
      ctl.feedback('good')
      if (position === target.length) endRun(target.length)
      return
    }
    if (echoes.isEcho(degree)) return
    ctl.feedback('retry')
    const wrongTaps = run.wrongTaps + 1
    if (wrongTaps >= WRONG_TAPS_TO_EASE && canBeEasier(level)) ease()
    else setRun({ ...run, wrongTaps })
  }

  const judgeTune = (played: number[]) => {
    if (!check) return
    const { ok, missing } = checkPadTaps(played, check)
    if (ok) return onOk()
    // Zunu speaks only after each full tune: in between the child may still be finding it.
    if (!missing || played.length % check.count !== 0) return
    const message: TextMessage =
      missing === 'first'
        ? homeOrDegreeMessage('start', check.first ?? 1)
        : homeOrDegreeMessage('end', check.last ?? 1)
    onNo(t(message.key, message.values))
  }

  const tap = (degree: number) => {
    ctl.activity()
    const row = rowForDegree(rows, degree)
    if (row) audio.preview(row.p, system)
    if (adapted) return followTarget(adapted.target, degree)
    if (check && isDone) return
    const played = [...taps, degree]
    setTaps(played)
    if (check) judgeTune(played)
    else if (played.length >= FREE_PAD_TAPS) ctl.done()
  }

  const tuneLength = check?.count ?? FREE_PAD_TAPS
  const showsNext = adapted && (help > 0 || (run.wrongTaps > 0 && adapted.wrongGlow))
  return {
    tap,
    target: adapted?.target,
    melody: adapted ? adapted.melody : task?.play,
    tempoScale: adapted?.tempoScale ?? 1,
    position: run.position,
    /** Something was played already. */
    isTouched: taps.length > 0 || run.position > 0,
    tapsLeft: tuneLength - (check ? taps.length % tuneLength : Math.min(taps.length, tuneLength)),
    glow: showsNext ? adapted.target[run.position] : undefined,
  }
}
