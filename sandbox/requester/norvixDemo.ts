/*
 * Builds the card for the NVX network: its buttons create signing requests, and `refresh` polls
 * for the wallet's responses. A request waits in `pending` until its first response, which
 * `describe` turns into an event. A valid login also opens the session that "Buy a loaf" then uses
 * instead of a link.
 */
import settings from '../../settings/sandbox.json';
import type { CreateDemo } from './demo';
import { NorvixSite, type SiteRequest, type WalletResponse } from './norvixSite';

export const norvixDemo: CreateDemo = (origin, report) => {
  const site = new NorvixSite(origin, settings.norvix.norvix.chainId);
  const bread = { action: site.payment('2.5000 NVX', 'One rye loaf') };
  /** The requests without a response. */
  const pending = new Set<SiteRequest>();

  const showLink = async (text: string, creation: Promise<SiteRequest>) => {
    const request = await creation;
    pending.add(request);
    report({ text, link: request.link });
  };

  async function describe({ request }: SiteRequest, response: WalletResponse): Promise<string> {
    if (response.rejected) return `The wallet has refused: ${response.rejected}`;
    if (!request.isIdentity()) return `${response.sa} has paid, in block ${response.bn}.`;
    // Throws unless the proof is valid, so the next line runs only after `site.session` has been
    // set.
    await site.acceptLogIn(response);
    return `${response.sa} has logged in, and the proof is valid.`;
  }

  return {
    title: 'NVX Network',
    buttons: {
      'Log in': () => showLink('Log in with this link.', site.askToLogIn()),
      async 'Buy a loaf'() {
        if (!site.session) return showLink('Pay with this link.', site.ask(bread));
        pending.add(await site.askOverSession(bread));
        report({ text: `The wallet of ${site.session.actor} has received a request to pay.` });
      },
      'Ask as an impostor': () =>
        showLink(
          'This link claims our name without our signature.',
          site.ask(bread, { identity: 'claimed' }),
        ),
    },
    async refresh() {
      for (const request of pending) {
        const [response] = await request.responses();
        // Polls can overlap, and `delete` returns true only for the one that removes the request,
        // so a response is reported once. Removal comes before `describe`, so an invalid login is
        // not tried again.
        if (response && pending.delete(request)) {
          report({ text: await describe(request, response) });
        }
      }
    },
  };
};
