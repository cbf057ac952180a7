import { isSubstring } from '@/lib/isSubstring';
import type { ComposedValidator } from '@/store/selectors/tavroDelegation';

/**
 * Sorts the validators by the lowest fee, then by the best uptime. Many people choose the first one, and one that keeps all
 * rewards must not attract them.
 */
export const sortValidators = (validators: readonly ComposedValidator[] = []) =>
  [...validators].sort((a, b) => a.fee - b.fee || b.uptime - a.uptime);

export const findValidators = (validators: readonly ComposedValidator[], search: string) =>
  validators.filter(
    ({ nodeID, name = '' }) => isSubstring(nodeID, search) || isSubstring(name, search),
  );
