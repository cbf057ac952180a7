/*
 * Checks that whole emoji sequences disappear, while plain digits, signs, surrounding spaces and
 * joiners inside words remain.
 */
import { expect, it } from 'vitest';
import { stripEmojis } from './stripEmojis';

it.each([
  ['😀👍🏽❤️', ''],
  ['Ann 👩‍👩‍👧 Lee', 'Ann  Lee'],
  ['🇫🇷 🏴󠁧󠁢󠁳󠁣󠁴󠁿 1️⃣', '  '],
  ['Route 66 #1 * Acme™ ©', 'Route 66 #1 * Acme™ ©'],
  ['Zoë 李小龍 نام‌خانوادگی', 'Zoë 李小龍 نام‌خانوادگی'],
])('"%s" becomes "%s"', (text, plain) => {
  expect(stripEmojis(text)).toBe(plain);
});
