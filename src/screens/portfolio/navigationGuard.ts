import { TRUSTED_PORTFOLIO_HOSTS } from '@/services/networks/endpoints';

/**
 * Returns whether the web view may load a URL, as a page or as a frame. The rule is the same in all
 * builds, even for development.
 */
export function isTrustedLoad({ url }: { url: string }): boolean {
  if (!URL.canParse(url)) return false;
  const { protocol, hostname } = new URL(url);
  return protocol === 'https:' && TRUSTED_PORTFOLIO_HOSTS.has(hostname);
}
