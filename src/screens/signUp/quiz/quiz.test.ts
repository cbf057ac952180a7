import { expect, test } from 'vitest';
import { drawWords, isFailed, isPassed, judge, nextWord, rightAnswers, startQuiz } from './quiz';

test('a position that is picked twice is picked again, and the words keep the order of the picks', () => {
  const draws = [0.99, 0.25, 0.3, 0];
  expect(drawWords([...'abcd'], 3, () => draws.shift() ?? 0)).toEqual(['d', 'b', 'a']);
  expect(drawWords([...'ab'], 3)).toHaveLength(2);
});

// The words asked for are at 9, at 2 and 12, and at 5. "next" is the end of the pause after a right
// answer.
test.each([
  [[9, 'next', 2, 'next', 5], 3, 'passed'],
  [[1, 9, 'next', 2, 'next', 5, 1, 1], 3, 'passed'],
  [[9, 'next', 12], 2, 'open'],
  [[9, 2, 1, 1], 1, 'open'],
  [[1, 1, 9], 0, 'failed'],
  [[1, 9, 'next', 9], 1, 'failed'],
] as const)('%j: %i right, %s', (events, right, outcome) => {
  let quiz = startQuiz([...'abcdefghijkb'], [...'ibe']);
  for (const event of events) quiz = event === 'next' ? nextWord(quiz) : judge(quiz, event);
  expect([rightAnswers(quiz), isPassed(quiz), isFailed(quiz)]).toEqual([
    right,
    outcome === 'passed',
    outcome === 'failed',
  ]);
});
