import settings from '../../settings/sandbox.json';
import type { CreateDemo } from './demo';
import { NorvixSite, type SiteRequest, type WalletResponse } from './norvixSite';

export const norvixDemo: CreateDemo = (origin, report) => {
  const site = new NorvixSite(origin, settings.norvix.norvix.chainId);
  const bread = { action: site.payment('2.5000 NVX', 'One rye loaf') };
  const open = new Set<SiteRequest>();

  const offer = async (text: string, creation: Promise<SiteRequest>) => {
    const request = await creation;
    open.add(request);
    report({ text, link: request.link });
  };

  async function describe({ request }: SiteRequest, response: WalletResponse): Promise<string> {
    if (response.rejected) return `The wallet said no: ${response.rejected}`;
    if (!request.isIdentity()) return `${response.sa} has paid, in block ${response.bn}.`;
    await site.acceptLogIn(response);
    return `${response.sa} has logged in, and the proof is good.`;
  }

  return {
    title: 'NVX Network',
    buttons: {
      'Log in': () => offer('Log in with this link.', site.askToLogIn()),
      async 'Buy a loaf'() {
        if (!site.session) return offer('Pay with this link.', site.ask(bread));
        open.add(await site.askOverSession(bread));
        report({ text: `The wallet of ${site.session.actor} has been asked to pay.` });
      },
      'Ask as an impostor': () =>
        offer('This link only claims our name.', site.ask(bread, { identity: 'claimed' })),
    },
    async refresh() {
      for (const request of open) {
        const [response] = await request.responses();
        if (response && open.delete(request)) report({ text: await describe(request, response) });
      }
    },
  };
};
