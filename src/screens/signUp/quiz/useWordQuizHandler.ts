import { useEffect, useState } from 'react';
import { useEvent } from '@/hooks/useEvent';
import { drawWords, isPassed, judge, nextWord, startQuiz } from './quiz';

const WORDS_ASKED = 3;
/** The time for which a right answer is shown. The last answer has a shorter one. */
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
    return () => clearTimeout(timer);
  }, [quiz, complete]);

  return {
    quiz,
    submit: (number: number) => setQuiz((latest) => judge(latest, number)),
    restart: () => setQuiz(start()),
  };
}
