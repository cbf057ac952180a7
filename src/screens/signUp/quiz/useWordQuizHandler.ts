import { useEffect, useState } from 'react';
import { useEvent } from '@/hooks/useEvent';
import { drawWords, isPassed, judge, nextWord, startQuiz } from './quiz';

const WORDS_ASKED = 3;
/** Milliseconds for which a right answer is shown, and the last one. */
const PAUSE = 2000;
const LAST_PAUSE = 1000;

export function useWordQuizHandler(phrase: string, onComplete: () => void) {
  const words = phrase.split(' ');
  const start = () => startQuiz(words, drawWords(words, WORDS_ASKED));
  const [quiz, setQuiz] = useState(start);
  const complete = useEvent(onComplete);

  useEffect(() => {
    if (!quiz.result?.isRight) return;
    const timer = isPassed(quiz)
      ? setTimeout(complete, LAST_PAUSE)
      : setTimeout(() => setQuiz(nextWord), PAUSE);
    return () => clearTimeout(timer);
  }, [quiz, complete]);

  return {
    quiz,
    submit: (number: number) => setQuiz((latest) => judge(latest, number)),
    restart: () => setQuiz(start()),
  };
}
