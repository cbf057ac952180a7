import type { LinkSessionRecord } from '@/types/signingRequests';

/**
 * Identifies the site of a session. Each log-in opens a new session. A site that has only claimed its name is
 * not the one that has proven it.
 */
export const siteOf = ({ name, isProven }: LinkSessionRecord): string =>
  `${isProven ? 'proven' : 'claimed'} @${name}`;

export const isSameSession = (a: LinkSessionRecord, b: LinkSessionRecord): boolean =>
  (['name', 'publicKey', 'network', 'actor', 'permission'] as const).every(
    (field) => String(a[field]) === String(b[field]),
  );
