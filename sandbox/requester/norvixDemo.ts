import settings from '../../settings/sandbox.json';
import type { CreateDemo } from './demo';
import { NorvixSite, type SiteRequest, type WalletResponse } from './norvixSite';

export const norvixDemo: CreateDemo = (origin, tell) => {
  const site = new NorvixSite(origin, settings.norvix.norvix.chainId);
  const bread = { action: site.payment('2.5000 NVX', 'One rye loaf') };
  const open = new Set<SiteRequest>();

  const offer = async (text: string, asking: Promise<SiteRequest>) => {
    const asked = await asking;
    open.add(asked);
    tell({ text, link: asked.link });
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
        tell({ text: `The wallet of ${site.session.actor} has been asked to pay.` });
      },
      'Ask as an impostor': () =>
        offer('This link only claims our name.', site.ask(bread, { identity: 'claimed' })),
    },
    async refresh() {
      for (const asked of open) {
        const [response] = await asked.responses();
        if (response && open.delete(asked)) tell({ text: await describe(asked, response) });
      }
    },
  };
};
