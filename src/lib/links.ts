import { links } from '@/platform/links/links';

/**
 * Opens a web page: in the system's browser, or with `inApp` in the one inside the app, where there
 * is one. Nobody learns of a failure.
 */
export async function openUrl(url: string, inApp = false): Promise<void> {
  const opening = inApp ? links.openInApp(url) : links.open(url);
  const over = opening.catch((error) => debug.error('A link could not be opened', error));
  if (inApp) await over;
}
