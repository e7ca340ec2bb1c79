/*
 * Checks which JSON is made from a star's questions, the ticks and the text. The comparison is
 * between strings, so the order of the keys counts too.
 */
import { expect, test } from "vitest";
import { reviewData, tickQuestion } from "./rating_answers.ts";

/**
 * The rows swap these two questions or leave one out: an answer must follow its question's id and
 * not its place, and is dropped when its question is missing. A single space still counts as a
 * text.
 */
const ticks = { id: 5, type: "checkbox", answers: [{ id: 31 }, { id: 33 }] };
const words = { id: 6, type: "text" };

test.each([
  [[ticks, words], [31, 33], "late", { quesAns: [{ answer: [31, 33], question: 5 }], quesAnsText: [{ answer: "late", question: 6 }] }],
  [[words, ticks], [31], " ", { quesAns: [{ answer: [31], question: 5 }], quesAnsText: [{ answer: " ", question: 6 }] }],
  [[ticks, words], [], "late", { quesAnsText: [{ answer: "late", question: 6 }] }],
  [[ticks], [31], "late", { quesAns: [{ answer: [31], question: 5 }] }],
  [[], [], "late", undefined],
  [[ticks, words], [], "", undefined],
])("to the questions %o, the ticks %o and the text %o are sent so", (questions, ids, text, expected) => {
  const setting = { questions };
  const ticked = tickQuestion(setting)?.answers?.filter(({ id }) => (ids as (number | undefined)[]).includes(id)) ?? [];
  expect(reviewData(setting, ticked, text)).toBe(expected && JSON.stringify(expected));
});
