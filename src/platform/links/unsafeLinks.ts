/**
 * Links come from requesters, codes and tables on the chain. These schemes would run a script
 * beside the keys, or show a page that looks like ours.
 */
export function refuseUnsafeLink(url: string): void {
  // Browsers drop blanks and control characters in front of the colon.
  const [scheme = ''] = url.replace(/[^!-~]/g, '').split(':', 1);
  if (/^(javascript|data|file|blob|vbscript)$/i.test(scheme)) {
    throw new Error('Links of this kind are not opened');
  }
}
