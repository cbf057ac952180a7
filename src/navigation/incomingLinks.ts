import { getFailureText } from '@/lib/errors';
import { links } from '@/platform/links/links';
import { target } from '@/platform/target';
import { toast } from '@/services/feedback/toast';
import { translate } from '@/translations/translate';

type FollowLink = (link: string) => void;

/** Is undefined while no wallet is open. */
let follow: FollowLink | undefined;
let missedLink: string | undefined;

function receive(link: string): void {
  if (follow) follow(link);
  else missedLink = link;
}

/** Must run at the start of the app, because a link can arrive while the wallet waits for the PIN. */
export const receiveLinks = (): void => void links.onLink(receive);

let hasReadLaunchLink = false;

/**
 * Reads the link that has opened the app. Must run whenever the root component is mounted: after the user has closed
 * the app with the back button, Android can keep its process running, and a link then mounts a new root component. When
 * Android mounts a new one for another reason, such as another text size, there is no link (see app.config.js).
 *
 * An iPhone can do the same with an app in the background. But its link stays the one that has started the process, such
 * as a payment that was made hours ago. So it is read only once, and `receiveLinks` receives all later ones.
 */
export async function readLaunchLink(): Promise<void> {
  if (target === 'ios' && hasReadLaunchLink) return;
  hasReadLaunchLink = true;
  try {
    const link = await links.launchLink();
    if (link) receive(link);
  } catch (error) {
    toast.error(`${translate('errors.initialDeepLink')}: ${getFailureText(error)}`);
  }
}

/** Calls `listener` for each link until the returned function is called, and for the last link that arrived before. */
export function onIncomingLink(listener: FollowLink): () => void {
  follow = listener;
  const link = missedLink;
  missedLink = undefined;
  // The navigator is ready only after all effects of this render.
  if (link !== undefined) Promise.resolve(link).then(receive);
  return () => {
    if (follow === listener) follow = undefined;
  };
}
