/*
 * Builds the card whose buttons drive `EvmSite` clients through the sandbox and turn the wallet's
 * answers into events on the page. A connect button opens a new site and shows its link; when the
 * wallet approves, that site becomes the one that the request buttons and Disconnect use. Connect
 * and request handlers finish without waiting for the wallet, so its results and refusals arrive
 * later through `report`.
 */
import { ALL_SUPPORTED_CHAIN_IDS } from '@/services/walletConnect/chainIds';
import { evmAddresses } from '../evm/addresses';
import { SCAM_ORIGIN } from '../walletConnect/verify';
import type { CreateDemo } from './demo';
import type { EvmSite, SiteOptions } from './evmSite';

/** The price of a loaf of bread in wei: 0.001 of the chain's coin. */
const PRICE = `0x${(10n ** 15n).toString(16)}`;
const TOKEN = `0x${'c0'.repeat(20)}`;

export const evmDemo: CreateDemo = (origin, report) => {
  // Holds each opened site, even if the wallet never approves it, so that `stop` can close its
  // connection.
  const opened: EvmSite[] = [];
  // Set only on approval, so the latest approval wins. It keeps its value after the session ends,
  // which is why `ask` also checks `session`.
  let connected: EvmSite | undefined;

  // Returns at once. A refusal becomes an event here, not an unhandled rejection.
  const reportResult = <Result>(response: Promise<Result>, describe: (result: Result) => string) =>
    void response.then(
      (result) => report({ text: describe(result) }),
      ({ message }) => report({ text: `The wallet has refused: ${message}` }),
    );

  /** Returns the handler of a button that opens a site and proposes a session. */
  const connect = (text: string, options?: SiteOptions) => async () => {
    // The client is large, and most runs of the sandbox never need it.
    const site = await (await import('./evmSite')).EvmSite.open(origin, options);
    opened.push(site);
    site.onEvent = (event) => report({ text: `The wallet has sent an event: ${event}` });
    // This waits only until the link exists; `approval` is still pending afterwards.
    const { uri, link, approval } = await site.propose(ALL_SUPPORTED_CHAIN_IDS.map(Number));
    report({ text, link, qrContent: uri });
    reportResult(approval, () => {
      connected = site;
      return `${site.address} has connected.`;
    });
  };

  /** Returns the handler of a button that sends a request to the connected wallet. */
  const ask =
    <Result>(send: (site: EvmSite) => Promise<Result>, describe: (result: Result) => string) =>
    async () => {
      if (!connected?.session) throw new Error('Connect a wallet first.');
      reportResult(send(connected), describe);
      report({ text: 'The request has been sent to the wallet.' });
    };

  // The signer is recovered from the signature, not reported by the wallet, so a signature by
  // another account shows a different address here.
  const signedBy = (signer: string) => `The signature is that of ${signer}.`;

  return {
    title: 'Tavro and EVM networks, over WalletConnect',
    buttons: {
      Connect: connect('Connect with this link.'),
      'Sign a message': ask((site) => site.signMessage('One rye loaf, please.'), signedBy),
      'Sign a permit': ask(
        (site) => site.signTypedData(site.permit(TOKEN, evmAddresses.carol, '2500000')),
        signedBy,
      ),
      'Pay for a loaf': ask(
        (site) => site.sendTransaction({ to: evmAddresses.carol, value: PRICE }),
        (hash) => `Paid with transaction ${hash}.`,
      ),
      'Switch the network': ask(
        (site) => site.switchChain(site.chainId === 1 ? 10 : 1),
        () => 'The wallet has switched the network.',
      ),
      Disconnect: async () => {
        // If the session has already ended, this throws, and the page shows that error instead of
        // "Disconnected."
        await connected?.disconnect();
        report({ text: 'Disconnected.' });
      },
      'Connect unverified': connect(
        'This link is from a site that the verify service does not know.',
        { seenOrigin: null },
      ),
      'Connect as an impostor': connect('This link is from another site that claims our URL.', {
        seenOrigin: 'https://bakerv.example',
      }),
      'Connect as a scam': connect('This link is from a site that has been reported.', {
        metadata: { name: 'Free Bread', url: SCAM_ORIGIN },
      }),
    },
    stop() {
      for (const site of opened) void site.close();
    },
  };
};
