import type { AccountState } from '@/types/state';

export const DEFAULT_STATE_ACCOUNT: AccountState = {};
