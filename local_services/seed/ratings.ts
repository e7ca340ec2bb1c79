/**
 * Builds the settings for one to five stars, deriving the ids of questions and answers from the
 * star's value so that they stay apart: five stars have questions 50 and 51 and answers from 500.
 */
const answers = (first: number, ...texts: string[]) => texts.map((answer, at) => ({ id: first + at, answer, asset: null, badge: null }));

/**
 * Above three stars the choices count as compliments. The text question has no answers field at
 * all.
 */
function star(value: number, name: string, question: string, texts: string[]) {
  return {
    id: value,
    name,
    icon: null,
    icon_off: null,
    value,
    asset: null,
    height: 30,
    questions: [
      { id: value * 10, question, type: "checkbox", is_compliment: value > 3 ? 1 : 0, answers: answers(value * 100, ...texts) },
      { id: value * 10 + 1, question: "Anything else you would like to tell us?", type: "text", is_compliment: 0 },
    ],
  };
}

const complaints = ["Came late", "Poor work", "Unfriendly", "Asked for more money"];
const praise = ["On time", "Careful work", "Friendly", "Left everything clean"];

/** What each star is called and asks, from one to five. */
export const starSettings = [
  star(1, "Terrible", "What went wrong?", complaints),
  star(2, "Bad", "What went wrong?", complaints),
  star(3, "Okay", "What could be better?", complaints),
  star(4, "Good", "What did you like?", praise),
  star(5, "Excellent", "What did you like most?", praise),
];
