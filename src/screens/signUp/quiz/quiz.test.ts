import { expect, test } from 'vitest';
import {
  countRightAnswers,
  drawWords,
  isFailed,
  isPassed,
  nextWord,
  startQuiz,
  submitAnswer,
} from './quiz';

test('each position is drawn only once, and the words keep the order in which they were drawn', () => {
  const draws = [0.99, 0.25, 0.3, 0];
  expect(drawWords([...'abcd'], 3, () => draws.shift() ?? 0)).toEqual(['d', 'b', 'a']);
  expect(drawWords([...'ab'], 3)).toHaveLength(2);
});

// The quiz asks for three words. The first one is at position 9, the second one at 2 and 12, and
// the third one at 5. "next" is the end of the pause after a right answer.
test.each([
  [[9, 'next', 2, 'next', 5], 3, 'passed'],
  [[1, 9, 'next', 2, 'next', 5, 1, 1], 3, 'passed'],
  [[9, 'next', 12], 2, 'open'],
  [[9, 2, 1, 1], 1, 'open'],
  [[1, 1, 9], 0, 'failed'],
  [[1, 9, 'next', 9], 1, 'failed'],
] as const)('after %j, %i words are confirmed and the quiz is %s', (events, right, outcome) => {
  let quiz = startQuiz([...'abcdefghijkb'], [...'ibe']);
  for (const event of events) quiz = event === 'next' ? nextWord(quiz) : submitAnswer(quiz, event);
  expect([countRightAnswers(quiz), isPassed(quiz), isFailed(quiz)]).toEqual([
    right,
    outcome === 'passed',
    outcome === 'failed',
  ]);
});
