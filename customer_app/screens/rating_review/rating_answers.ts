import type { Answers, Questions, Settings } from "../../models/rating_response.ts";

/** A star asks for ticks in one of its first two questions. */
export function tickQuestion({ questions = [] }: Settings): Questions | undefined {
  return questions.slice(0, 2).find(({ type }) => type === "checkbox");
}

/** What the customer writes answers this one. A star without it has no place for a text. */
export function textQuestion({ questions: [first, second] = [] }: Settings): Questions | undefined {
  return first?.type === "text" ? first : second;
}

/** What was ticked and written, as the services read it: JSON in a text. Nothing when there is neither. */
export function reviewData(setting: Settings, ticked: readonly Answers[], text: string): string | undefined {
  const asked = textQuestion(setting);
  const answer = ticked.map(({ id }) => id);
  const data = {
    quesAns: answer.length ? [{ answer, question: tickQuestion(setting)?.id }] : undefined,
    quesAnsText: text && asked ? [{ answer: text, question: asked.id }] : undefined,
  };
  return data.quesAns || data.quesAnsText ? JSON.stringify(data) : undefined;
}
