/** Words of the phrase from different positions, in the order in which they were drawn. */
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
  /** The words that are asked. */
  items: string[];
  /** Which of the items is asked. */
  currentItemIndex: number;
  /** The last number given for it. */
  result?: { submitted: number; isRight: boolean };
  /** Over the whole quiz, not per word. */
  errorCount: number;
}

const MAX_ERRORS = 2;

export const startQuiz = (words: string[], items: string[]): Quiz => ({
  words,
  items,
  currentItemIndex: 0,
  errorCount: 0,
});

export const rightAnswers = ({ currentItemIndex, result }: Quiz): number =>
  currentItemIndex + (result?.isRight ? 1 : 0);

export const isPassed = (quiz: Quiz): boolean => rightAnswers(quiz) === quiz.items.length;

export const isFailed = ({ errorCount }: Quiz): boolean => errorCount >= MAX_ERRORS;

/** A number counts unless a right answer is still shown, or the quiz is lost. */
export function judge(quiz: Quiz, submitted: number): Quiz {
  if (quiz.result?.isRight || isFailed(quiz)) return quiz;
  // One phrase in thirty holds a word twice, and nobody can tell which of the two is meant.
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
