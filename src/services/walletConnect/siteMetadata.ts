import { isRecord } from '@libs/chain-api/rpcError';

interface SiteMetadata {
  name: string;
  /** Its origin, such as "https://bakery.example"; empty when it gives none. */
  url: string;
  icons: string[];
  /** A link back into the site's own app. */
  redirect?: { native: string };
}

const stringOf = (value: unknown) => (typeof value === 'string' ? value : '');
const recordOf = (value: unknown): Record<string, unknown> => (isRecord(value) ? value : {});

/** The longest name that a host can have. */
const MAX_HOST = 253;
/** Characters. Nobody sees more of a name. */
const MAX_NAME = 200;
/** Characters. Some sites give the image itself, which is saved with the session. */
const MAX_ICON = 100_000;

/**
 * Of "https://bakery.example @thief.example" the host is the thief's. Engines on phones keep letters
 * beyond ASCII as they are, and some of them look like a blank or a slash.
 */
function originOf(url: string): string {
  try {
    const { protocol, host, origin } = new URL(url);
    return /^https?:$/.test(protocol) && host.length <= MAX_HOST ? encodeURI(origin) : '';
  } catch {
    return '';
  }
}

/** What a site says of itself. The kit passes it on unchecked, whatever its types promise. */
export function readSiteMetadata(given: unknown): SiteMetadata {
  const { name, url, icons, redirect } = recordOf(given);
  const native = stringOf(recordOf(redirect).native);
  const icon = stringOf(Array.isArray(icons) ? icons[0] : undefined);
  return {
    name: stringOf(name).slice(0, MAX_NAME).trim(),
    url: originOf(stringOf(url)),
    icons: icon && icon.length <= MAX_ICON ? [icon] : [],
    ...(native && { redirect: { native } }),
  };
}
