import type { ReactElement } from 'react';
import { BackspaceIcon } from '@/components/Icons/BackspaceIcon';
import { Colors } from '@/theme/theme';
import { translate } from '@/translations/translate';

/** One key of the amount keypad, and of the PIN pad. */
export interface KeyboardItem {
  /** What it shows. */
  icon: string | ReactElement;
  type: 'number' | 'dot' | 'backspace';
  /** The digit of a number key. */
  amount?: number;
  /** The keys of a computer that do the same. */
  webKeyEquivalents: readonly string[];
}

const digit = (amount: number): KeyboardItem => ({
  icon: String(amount),
  type: 'number',
  amount,
  webKeyEquivalents: [String(amount)],
});

/** The twelve keys, row by row. */
export const getKeyboardItems = (light = false): KeyboardItem[] => [
  ...[1, 2, 3, 4, 5, 6, 7, 8, 9].map(digit),
  { icon: '.', type: 'dot', webKeyEquivalents: ['.', ','] },
  digit(0),
  {
    icon: <BackspaceIcon color={light ? Colors.white : Colors.eerieBlack} />,
    type: 'backspace',
    webKeyEquivalents: ['Backspace'],
  },
];

/** What screen readers call a key that shows no text. */
export const keyName = ({ type }: KeyboardItem): string | undefined =>
  type === 'backspace' ? translate('buttons.delete') : undefined;
