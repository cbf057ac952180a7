import { TRUSTED_PORTFOLIO_HOSTS } from '@/services/networks/endpoints';

/**
 * Tells whether the web view may load a URL, as a page or as a frame. No build makes an exception.
 */
export function isTrustedLoad({ url }: { url: string }): boolean {
  if (!URL.canParse(url)) return false;
  const { protocol, hostname } = new URL(url);
  return protocol === 'https:' && TRUSTED_PORTFOLIO_HOSTS.has(hostname);
}
