import { isObject } from '@libs/http/isObject';
import { creatorName } from '@/lib/creatorText';

interface SiteMetadata {
  name: string;
  /** The site's origin, such as "https://bakery.example", or '' if it has sent none. */
  url: string;
  icons: string[];
  /** A link that returns to the site's own app. */
  redirect?: { native: string };
}

const stringOf = (value: unknown) => (typeof value === 'string' ? value : '');
const recordOf = (value: unknown): Record<string, unknown> => (isObject(value) ? value : {});

/** The longest host name that DNS allows. */
const MAX_HOST_LENGTH = 253;
/** Some sites send the image itself instead of its URL, and it is saved with the session. */
const MAX_ICON_LENGTH = 100_000;

/**
 * Reduces a URL to its origin: the host of "https://bakery.example @thief.example" is the thief's.
 * The result is encoded, since engines on phones keep non-ASCII letters, of which some look like a
 * blank or a slash.
 */
function originOf(url: string): string {
  try {
    const { protocol, host, origin } = new URL(url);
    return /^https?:$/.test(protocol) && host.length <= MAX_HOST_LENGTH ? encodeURI(origin) : '';
  } catch {
    return '';
  }
}

/** Identifies the site of a session. It can have several sessions: each connection opens a new one. */
export const siteOf = ({ topic, peer }: { topic: string; peer: { metadata: unknown } }): string =>
  readSiteMetadata(peer.metadata).url || topic;

/** Reads a site's description of itself. WalletKit does not check it, in spite of its types. */
export function readSiteMetadata(given: unknown): SiteMetadata {
  const { name, url, icons, redirect } = recordOf(given);
  const native = stringOf(recordOf(redirect).native);
  const icon = stringOf(Array.isArray(icons) ? icons[0] : undefined);
  return {
    name: creatorName(stringOf(name)),
    url: originOf(stringOf(url)),
    icons: icon && icon.length <= MAX_ICON_LENGTH ? [icon] : [],
    ...(native && { redirect: { native } }),
  };
}
