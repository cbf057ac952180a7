/** Picks words at random from different positions of the phrase. */
export function drawWords(words: string[], count: number, random = Math.random): string[] {
  const positions = new Set<number>();
  while (positions.size < Math.min(count, words.length)) {
    positions.add(Math.floor(random() * words.length));
  }
  return [...positions].map((position) => words[position] ?? '');
}

export interface Quiz {
  /** The whole phrase. */
  words: string[];
  /** The words whose positions are asked for. */
  items: string[];
  /** The index of the current item. */
  currentItemIndex: number;
  /** The last answer for the current item. */
  result?: { submitted: number; isRight: boolean };
  /** The number of wrong answers in the whole quiz. */
  errorCount: number;
}

const MAX_ERRORS = 2;

export const startQuiz = (words: string[], items: string[]): Quiz => ({
  words,
  items,
  currentItemIndex: 0,
  errorCount: 0,
});

export const countRightAnswers = ({ currentItemIndex, result }: Quiz): number =>
  currentItemIndex + (result?.isRight ? 1 : 0);

export const isPassed = (quiz: Quiz): boolean => countRightAnswers(quiz) === quiz.items.length;

export const isFailed = ({ errorCount }: Quiz): boolean => errorCount >= MAX_ERRORS;

/**
 * Returns the quiz after an answer. The answer is ignored while a right answer is still shown, and
 * after the quiz has failed.
 */
export function submitAnswer(quiz: Quiz, submitted: number): Quiz {
  if (quiz.result?.isRight || isFailed(quiz)) return quiz;
  // One phrase in thirty contains a word twice. Both positions are right then.
  const isRight = quiz.words[submitted - 1] === quiz.items[quiz.currentItemIndex];
  return {
    ...quiz,
    result: { submitted, isRight },
    errorCount: quiz.errorCount + (isRight ? 0 : 1),
  };
}

export const nextWord = ({ result, ...quiz }: Quiz): Quiz => ({
  ...quiz,
  currentItemIndex: quiz.currentItemIndex + 1,
});
