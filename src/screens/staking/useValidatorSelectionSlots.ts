import { useState } from 'react';
import type { Producer } from '@/types/staking';
import { MAX_SELECTED_VALIDATORS } from './stakingOperation';

/** One of the votes, which is undefined until a producer has been chosen for it. */
export type ValidatorSlot = Producer | undefined;

function fillSlotsFromRecent(votes: readonly string[], producers: readonly Producer[]) {
  const listed = votes.flatMap((name) => producers.find(({ owner }) => owner === name) ?? []);
  return Array.from({ length: MAX_SELECTED_VALIDATORS }, (_, slot): ValidatorSlot => listed[slot]);
}

/**
 * Holds the slots of the vote. They show the account's votes until the user changes one, and then
 * ignore votes that load later.
 */
export function useValidatorSelectionSlots(
  votes: readonly string[] | undefined,
  producers: readonly Producer[],
) {
  const [chosen, setChosen] = useState<ValidatorSlot[]>();
  const validatorSlots = chosen ?? fillSlotsFromRecent(votes ?? [], producers);
  const fillSlot = (index: number, producer: Producer) =>
    setChosen(validatorSlots.map((slot, slotIndex) => (slotIndex === index ? producer : slot)));
  return { validatorSlots, fillSlot };
}
