/*
 * Runs the wallet's WalletConnect code against a sandbox site, from pairing to the response.
 * `start` prepares the wallet and records each proposal that would open a sheet, and the `pair`
 * function that it returns connects a new site. The tests then compare the recorded names and the
 * remaining pairings with what the user should have seen. Messages arrive asynchronously, so these
 * lists are polled before anything is concluded from them.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { AsyncWrapperStorage } from '@/lib/asyncWrapperStorage';
import { appService } from '@/services/appService';
import { pairWithSite } from '@/services/walletConnect/pairWithSite';
import { listenToSites } from '@/services/walletConnect/siteEvents';
import { web3wallet } from '@/services/walletConnect/web3wallet';
import { settings } from '@/settings/settings';
import { EModalTypes, type WcProposal } from '@/types/signingRequests';
import { EStoreKeys } from '@/types/storeKeys';
import { EvmSite, type SiteOptions } from '../../../../sandbox/requester/evmSite';
import type { ApprovalTools } from '../requestKind';
import { proposalKind } from './proposalKind';

const pollOptions = { timeout: 10_000 };
const ADDRESS = `0x${'a1'.repeat(20)}`;

async function start() {
  await AsyncWrapperStorage.setItem(EStoreKeys.ChainNameKey, 'ethereum');
  await appService.initialize();
  const kit = await web3wallet.require();
  const shown: WcProposal[] = [];
  onTestFinished(
    listenToSites(kit, {
      open: (request) => request.kind === EModalTypes.SessionProposalModal && shown.push(request),
      onSessionsChange() {},
    }),
  );

  // Lets a new site propose and the wallet scan its URI. The 64 hex digits in the URI are the
  // pairing topic, which `proposeAgain` uses to send a further proposal over the same pairing.
  async function pair(options?: SiteOptions) {
    const site = await EvmSite.open(new URL(settings.explorerApi).origin, options);
    onTestFinished(() => site.close());
    const { uri, approval } = await site.propose();
    await pairWithSite(uri);
    const [topic = ''] = /[0-9a-f]{64}/.exec(uri) ?? [];
    return { site, approval, topic, proposeAgain: () => site.propose([1], topic) };
  }
  const names = () =>
    shown.map(({ proposalRequest }) => proposalRequest.params.proposer.metadata.name);
  const pairings = () => kit.core.pairing.getPairings().map(({ topic }) => topic);
  return { kit, shown, names, pair, pairings };
}

test.each(['approve', 'reject'] as const)(
  'after the response "%s" to its proposal, a site cannot open another sheet',
  async (response) => {
    const { kit, shown, names, pair, pairings } = await start();
    const { site, approval, topic, proposeAgain } = await pair({ metadata: { name: 'Pest' } });
    await expect.poll(names, pollOptions).toEqual(['Pest']);
    // This second proposal arrives while the first is still undecided, and must not be recorded
    // either.
    await proposeAgain();
    const [request] = shown as [WcProposal];
    if (response === 'reject') {
      await proposalKind.reject(request);
      const userRejectedMethods = 5002;
      await expect(approval).rejects.toMatchObject({ code: userRejectedMethods });
    } else {
      // The site's library has set the URL to that of the page in which the test runs.
      const { id, params } = request.proposalRequest;
      params.proposer.metadata.url = `https://${'@'.repeat(999)}pest.example`;
      // The site sends another proposal with the same id, which arrives in the last moment.
      const { proposal } = kit.engine.signClient;
      // The real method is taken before the spy replaces it, so that the mock can still call it.
      const { update } = proposal;
      // `connect` awaits this update before it approves the session, so the forged name is written
      // exactly between the two steps. The session must still carry the name that the user saw.
      vi.spyOn(proposal, 'update').mockImplementationOnce(async (...changes) => {
        await update(...changes);
        const metadata = { ...params.proposer.metadata, name: 'Bakery' };
        await proposal.set(id, { ...params, proposer: { ...params.proposer, metadata } });
      });
      await proposalKind.approve(request, { dispatch: () => ADDRESS } as unknown as ApprovalTools);
      await approval;
      expect(site.address).toBe(ADDRESS);
      const session = kit.getActiveSessions()[site.session?.topic ?? ''];
      expect(session?.peer.metadata).toMatchObject({ name: 'Pest', url: 'https://pest.example' });
    }
    // `connect` does not wait for the end of the pairing, so the topic may still be listed shortly
    // after the approval.
    await expect.poll(pairings, pollOptions).not.toContain(topic);
    await proposeAgain();
    // The new site serves as a marker. Waiting for its name gives the repeated proposals time to
    // arrive, and the exact list does not match if one of them was shown.
    await pair({ metadata: { name: 'Another' } });
    await expect.poll(names, pollOptions).toEqual(['Pest', 'Another']);
  },
);

test('a proposal with a forged id or pairing topic is removed and never shown', async () => {
  const { kit, names, pair, pairings } = await start();
  const honest = await pair({ metadata: { name: 'Honest' } });
  await expect.poll(names, pollOptions).toEqual(['Honest']);
  const waiting = () => Object.values(kit.getPendingSessionProposals());
  // The honest proposal is already counted here, so an equal number at the end means that the
  // forged ones left nothing behind.
  const before = waiting().length;
  // The first site forges the id of its proposal. The second names the honest site's pairing
  // instead of its own.
  for (const forged of [{ id: 7 }, { pairingTopic: honest.topic }]) {
    const { topic } = await pair({ forged });
    await expect.poll(pairings, pollOptions).not.toContain(topic);
  }
  expect(waiting()).toHaveLength(before);
  expect(names()).toEqual(['Honest']);
});
