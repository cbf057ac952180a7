import type { ReactElement } from 'react';
import { BackspaceIcon } from '@/components/Icons/BackspaceIcon';
import { Colors } from '@/theme/theme';
import { translate } from '@/translations/translate';

/** A key of the keypads for amounts and for PINs. */
export interface KeyboardItem {
  /** The label of the key. */
  icon: string | ReactElement;
  type: 'number' | 'dot' | 'backspace';
  /** The digit of a number key. */
  amount?: number;
  /** The keys of a computer's keyboard that do the same. */
  webKeyEquivalents: readonly string[];
}

const digit = (amount: number): KeyboardItem => ({
  icon: String(amount),
  type: 'number',
  amount,
  webKeyEquivalents: [String(amount)],
});

/** Returns the twelve keys row by row. With `light` the icon is white, for dark screens. */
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

/** Returns the screen reader's label for a key without a text. */
export const keyName = ({ type }: KeyboardItem): string | undefined =>
  type === 'backspace' ? translate('buttons.delete') : undefined;
