/**
 * Throws if the link could run a script with access to the keys, or show a page that looks like the
 * wallet's. Links come from sites, QR codes and tables on the chain.
 */
export function refuseUnsafeLink(url: string): void {
  // Browsers ignore whitespace and control characters before the colon.
  const [scheme = ''] = url.replace(/[^!-~]/g, '').split(':', 1);
  if (/^(javascript|data|file|blob|vbscript)$/i.test(scheme)) {
    throw new Error('Links of this kind are not opened');
  }
}
