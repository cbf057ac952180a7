import { isSubstring } from '@/lib/isSubstring';
import type { ComposedValidator } from '@/store/selectors/tavroDelegation';

/** Sorts the validators by the highest fee, then by the best uptime. */
export const sortValidators = (validators: readonly ComposedValidator[] = []) =>
  [...validators].sort((a, b) => b.fee - a.fee || b.uptime - a.uptime);

export const findValidators = (validators: readonly ComposedValidator[], search: string) =>
  validators.filter(
    ({ nodeID, name = '' }) => isSubstring(nodeID, search) || isSubstring(name, search),
  );
