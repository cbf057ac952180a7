/*
 * Checks both outcomes of the advice for a mistyped phrase or key: an explanation alone when the
 * input cannot be repaired, or an explanation together with the repaired phrase. The faulty
 * phrases are made from one sandbox phrase, so the expected positions and counts depend on its
 * words.
 */
import { expect, test } from 'vitest';
import { seeds } from '../../../sandbox/seeds';
import { adviceFor } from './typedKeyAdvice';

const { phrase, privateKey, publicKey } = seeds.alice;
const rule = 'Only use lowercase letters and a single space between words.';

// The phrase has twelve words with "vapor" as the fifth, hence "Word 5" for a fault there and "has
// 11" once "speak" is gone.
test.each([
  ['a word that does not exist', phrase.replace('vapor', 'vapour'), /^Word 5 is not/],
  ['two words in one', phrase.replace('vapor token', 'vaportoken'), /^Word 5 is not/],
  ['a missing word', phrase.replace('speak ', ''), /has 11\.$/],
  ['two words in the wrong order', phrase.replace('exact estate', 'estate exact'), /their order/],
  ['a public key', publicKey, /public key/],
  ['an address', `0x${'a1'.repeat(20)}`, /address/],
  ['a key without its end', privateKey.slice(0, -3), /not a whole private key/],
])('explains what is wrong with %s', (_fault, text, advice) => {
  const { text: shown, corrected } = adviceFor(text) ?? {};
  expect(shown).toMatch(advice);
  expect(corrected).toBeUndefined();
});

test.each([
  ['two spaces', phrase.replace(' ', '  ')],
  ['line breaks', phrase.replaceAll(' ', '\n')],
  ['commas', phrase.replaceAll(' ', ',')],
  ['capitals', phrase.toUpperCase()],
  ['capitals of a Turkish keyboard', phrase.toLocaleUpperCase('tr')],
  ['letters from a PDF', phrase.replace('st', '\ufb06')],
  [
    'numbers',
    phrase
      .split(' ')
      .map((word, i) => `${i + 1}.\n${word}`)
      .join('\n'),
  ],
])('%s in a phrase can be corrected', (_fault, text) => {
  expect(adviceFor(text)).toEqual({ text: rule, corrected: phrase });
});

test('a phrase with only the first four letters of each word can be corrected', () => {
  const shown = 'Word 1 is not a recovery word. Check its spelling.';
  // Words of up to four letters stay whole. Longer ones lose their end, so word 1 is reported as
  // unknown although the whole phrase can be restored.
  const letters = phrase.replace(/([a-z]{4})[a-z]*/g, '$1');
  expect(adviceFor(letters)).toEqual({ text: shown, corrected: phrase });
});

test('a valid phrase needs no advice', () => expect(adviceFor(phrase)).toBeUndefined());
