import type { LinkSessionRecord } from '@/types/signingRequests';

export const isSameSession = (a: LinkSessionRecord, b: LinkSessionRecord): boolean =>
  (['name', 'publicKey', 'network', 'actor', 'permission'] as const).every(
    (field) => String(a[field]) === String(b[field]),
  );
