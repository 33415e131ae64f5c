import type { Random } from '@tuvo/lessons'
import type { GameConfig } from '../../kit'

export type DuetConfig = GameConfig<'duet'>

const QUESTION_LENGTH = 3
const MOST_REDRAWS = 20

const pick = (list: readonly number[], random: Random) => list[Math.floor(random() * list.length)]

/** A question never stays on a stone, and never ends at home: the answer has something to solve. */
function drawQuestion({ degrees, questionLen, endOn: home = 1 }: DuetConfig, random: Random) {
  const length = questionLen ?? QUESTION_LENGTH
  const question: number[] = []
  while (question.length < length) {
    const isLast = question.length === length - 1
    const fits = degrees.filter(
      (degree) => degree !== question[question.length - 1] && !(isLast && degree === home),
    )
    question.push(
      pick(fits.length > 0 ? fits : degrees.filter((degree) => degree !== home), random),
    )
  }
  return question
}

export function makeDuetQuestions(config: DuetConfig, random: Random): number[][] {
  if (config.questions) return config.questions
  const questions: number[][] = []
  const isKnown = (question: number[]) => questions.some((one) => one.join() === question.join())
  while (questions.length < config.rounds) {
    let question = drawQuestion(config, random)
    for (let tries = 0; isKnown(question) && tries < MOST_REDRAWS; tries++)
      question = drawQuestion(config, random)
    questions.push(question)
  }
  return questions
}

/** Whether an answer can be judged: it has come home, or is as long as it may be. */
export function judgeDuetAnswer(
  question: readonly number[],
  answer: readonly number[],
  { endOn: home = 1, tolerance = 0 }: DuetConfig,
): 'open' | 'ok' | 'notHome' {
  const isHome = answer[answer.length - 1] === home
  if (isHome && answer.length >= question.length - tolerance) return 'ok'
  return answer.length >= question.length + tolerance ? 'notHome' : 'open'
}
