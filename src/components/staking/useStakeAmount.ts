import { useState } from 'react';
import { removeLeadingZeros } from '@/lib/numbers/typedAmount';

/**
 * Holds an amount that is set with the slider, with MAX or by typing. The first typed digit replaces an amount that was
 * not typed. Until the user sets one, the amount is `initial`.
 */
export function useStakeAmount(initial: string, onChange = () => {}) {
  const [chosen, setChosen] = useState<string>();
  const [typed, setTyped] = useState('');
  const change = (next: { chosen?: string; typed: string }) => {
    onChange();
    setChosen(next.chosen);
    setTyped(next.typed);
  };
  const amount = typed || chosen || initial;
  return {
    amount,
    setAmount: (newAmount: string) => change({ chosen: newAmount, typed: '' }),
    /** The props of the keypad. */
    keypad: {
      value: typed,
      preset: amount,
      onValueChange: (text: string) => change({ typed: removeLeadingZeros(`0${text}`) }),
    },
  };
}
