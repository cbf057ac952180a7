import { isRecord } from '@libs/chain-api/rpcError';

export interface SiteMetadata {
  name: string;
  url: string;
  icons: string[];
  /** A link back into the site's own app. */
  redirect?: { native: string };
}

const stringOf = (value: unknown) => (typeof value === 'string' ? value : '');
const recordOf = (value: unknown): Record<string, unknown> => (isRecord(value) ? value : {});

/** What a site says of itself. The kit passes it on unchecked, whatever its types promise. */
export function readSiteMetadata(given: unknown): SiteMetadata {
  const { name, url, icons, redirect } = recordOf(given);
  const native = stringOf(recordOf(redirect).native);
  return {
    name: stringOf(name).trim(),
    url: stringOf(url),
    icons: Array.isArray(icons) ? icons.slice(0, 1).map(stringOf) : [],
    ...(native && { redirect: { native } }),
  };
}
