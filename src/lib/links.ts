import { links } from '@/platform/links/links';

/**
 * Opens a web page in the system's browser, or with `inApp` in a browser inside the app, if it has one.
 * Errors are only logged.
 */
export async function openUrl(url: string, inApp = false): Promise<void> {
  const opening = inApp ? links.openInApp(url) : links.open(url);
  const opened = opening.catch((error) => debug.error('A link could not be opened', error));
  if (inApp) await opened;
}
