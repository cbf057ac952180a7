import { expect, test } from 'vitest';
import { arabicLine } from './arabicLine';

const visible = (text: string) =>
  text.replace('\u200f', '<').replaceAll('\u2066', '[').replaceAll('\u2069', ']');

test.each([
  ['Sent 5 NVX to @bob!', 'Sent 5 NVX to @bob!'],
  ['أرسلت -1,000.5 NVX إلى @bob!', '<أرسلت [-1,000.5 NVX] إلى [@bob]!'],
  ['0x12ab...34 متاح', '<[0x12ab...34] متاح'],
  ['أرسلت -$5.00\n bob', '<أرسلت [-$5.00]\n [bob]'],
  ['على Ethereum (VM).', '<على [Ethereum] ([VM]).'],
])('marks the direction of names and amounts in "%s"', (text, marked) => {
  expect(visible(arabicLine(text))).toBe(marked);
});
