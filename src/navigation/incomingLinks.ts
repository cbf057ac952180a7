import { links } from '@/platform/links/links';

type FollowLink = (link: string) => void;

/** Is undefined while no wallet is open. */
let follow: FollowLink | undefined;
let missedLink: string | undefined;

/** Must run at the start of the app, because a link can arrive while the wallet waits for the PIN. */
export function receiveLinks(): void {
  links.onLink((link) => {
    if (follow) follow(link);
    else missedLink = link;
  });
}

/**
 * Calls `listener` for each link until the returned function is called, and at once for the last link that
 * arrived before.
 */
export function onIncomingLink(listener: FollowLink): () => void {
  follow = listener;
  if (missedLink !== undefined) listener(missedLink);
  missedLink = undefined;
  return () => {
    if (follow === listener) follow = undefined;
  };
}
