import { links } from '@/platform/links/links';

/**
 * Lets the system open a URL or, with `inApp`, shows it in a browser inside the app if there is one. Errors
 * are only logged. Without `inApp`, the promise does not wait until the URL is open.
 */
export async function openUrl(url: string, inApp = false): Promise<void> {
  const opening = inApp ? links.openInApp(url) : links.open(url);
  const opened = opening.catch((error) => debug.error('A link could not be opened', error));
  if (inApp) await opened;
}
