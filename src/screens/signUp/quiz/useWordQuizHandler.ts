/*
 * Keeps the quiz in React state: after a right answer, a timer moves on to the next word or, after
 * the last one, calls `onComplete`.
 */
import { useEffect, useState } from 'react';
import { useEvent } from '@/hooks/useEvent';
import { drawWords, isPassed, nextWord, startQuiz, submitAnswer } from './quiz';

const WORDS_ASKED = 3;
/** A right answer is shown for this time, and the last one for a shorter time. */
const PAUSE_MS = 2000;
const LAST_PAUSE_MS = 1000;

export function useWordQuizHandler(phrase: string, onComplete: () => void) {
  const words = phrase.split(' ');
  const start = () => startQuiz(words, drawWords(words, WORDS_ASKED));
  const [quiz, setQuiz] = useState(start);
  const complete = useEvent(onComplete);

  useEffect(() => {
    if (!quiz.result?.isRight) return;
    const timer = isPassed(quiz)
      ? setTimeout(complete, LAST_PAUSE_MS)
      : setTimeout(() => setQuiz(nextWord), PAUSE_MS);
    // Leaving the screen during the pause also cancels the pending step.
    return () => clearTimeout(timer);
  }, [quiz, complete]);

  return {
    quiz,
    // An ignored answer returns the same object, so it does not restart the pause.
    submit: (number: number) => setQuiz((latest) => submitAnswer(latest, number)),
    restart: () => setQuiz(start()),
  };
}
