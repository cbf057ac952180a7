/*
 * Connects the wallet to a site that has proposed a WalletConnect session, or turns the proposal
 * down. An approval checks that the proposal is still pending, stores a shortened site URL in it
 * and approves the session, after which the user is sent back to the site or sees a toast. A
 * failed approval rejects the proposal, so that the site is not left waiting. Both ways end the
 * pairing, and both rely on the kit's list of pending proposals to avoid answering twice.
 */
import { getErrorMessage, getFailureText } from '@/lib/errors';
import { openUrl } from '@/lib/links';
import { visibleText } from '@/lib/visibleText';
import { waitAtMost } from '@/lib/wait';
import { appService } from '@/services/appService';
import { toast } from '@/services/feedback/toast';
import { endPairing } from '@/services/walletConnect/pendingProposals';
import { namespacesFor, transformErrorMessage } from '@/services/walletConnect/proposals';
import { RELAY_TIMEOUT_MS } from '@/services/walletConnect/protocol';
import { moveSessionToChain } from '@/services/walletConnect/sessionUpdates';
import { readSiteMetadata } from '@/services/walletConnect/siteMetadata';
import { loadKit, web3wallet } from '@/services/walletConnect/web3wallet';
import { getWalletAddress } from '@/store/account/walletSessions';
import { syncWCSessions } from '@/store/wcSessions/operations';
import { translate } from '@/translations/translate';
import type { WcProposal, WcProposalEvent } from '@/types/signingRequests';
import { IdentityRequestInformation } from '../IdentityRequestInformation';
import type { RequestKind } from '../requestKind';
import { proposalRequester } from './wcRequester';

/** The reason of a failure is cut to this length, because it may contain text from the site. */
const MAX_REASON_LENGTH = 400;

export const proposalKind: RequestKind<WcProposal> = {
  useRequester: ({ proposalRequest }) => proposalRequester(proposalRequest),
  Information: IdentityRequestInformation,
  async approve({ proposalRequest }, { dispatch }) {
    const updateSiteList = () => dispatch(syncWCSessions());
    const connecting = connect(proposalRequest, dispatch(getWalletAddress()))
      .catch((error) => {
        // The rejection runs on its own, so that the user sees the error at once. It does nothing
        // if the proposal is no longer pending.
        void reject(proposalRequest);
        const reason = transformErrorMessage(getFailureText(error));
        throw new Error(visibleText(reason.slice(0, MAX_REASON_LENGTH)), { cause: error });
      })
      .finally(updateSiteList);
    // The wait is limited because all other requests wait for this one. WalletConnect goes on
    // trying and may still open a session.
    const isConnected = await waitAtMost(
      RELAY_TIMEOUT_MS,
      connecting.then(() => true),
    );
    // `connecting` can only resolve to true, so any other result means that the time ran out. The
    // list of sites is updated now, and once more when `connecting` settles.
    if (!isConnected) {
      updateSiteList();
      throw new Error(translate('errors.rpcError'));
    }
    const { redirect } = readSiteMetadata(proposalRequest.params.proposer.metadata);
    if (redirect) await openUrl(redirect.native);
    else toast.success(translate('descriptions.connectionSuccessful'));
  },
  reject: ({ proposalRequest }) => reject(proposalRequest),
};

/**
 * Resolves once the session is approved. The end of the pairing and the move to the current chain
 * go on in the background, so that neither delays the user.
 */
async function connect(proposal: WcProposalEvent, address: string): Promise<void> {
  const { id, params } = proposal;
  const kit = await web3wallet.require();
  // The proposal may have expired or been answered while its sheet was open.
  if (!isPending(id)) throw new Error(translate('signingRequest.noLongerAwaited'));
  if (!address) throw new Error(translate('errors.noAuthKeys'));
  const { EVM_CHAIN_ID: chainId, CURRENT_NET_DISPLAY_NAME: networkName } = appService.constants;
  const namespaces = await namespacesFor(params, { chainId, networkName, address });
  // WalletKit reads the site's URL again at each request, which takes phones seconds if it has 100,000 characters.
  const { metadata } = params.proposer;
  const proposer = {
    ...params.proposer,
    metadata: { ...metadata, url: readSiteMetadata(metadata).url },
  };
  // This has to come before `approveSession`, which takes the site's metadata for the session from
  // the stored proposal.
  await kit.engine.signClient.proposal.update(id, { proposer });
  const { topic } = await kit.approveSession({ id, namespaces });
  void endPairing(kit, proposal);
  // The session may have several chains, and the site has to learn which of them is current.
  if (chainId) void moveSessionToChain(kit, topic, chainId);
}

/**
 * Without a loaded kit, no proposal counts as pending.
 */
const isPending = (id: number) =>
  Object.values(web3wallet.instance?.getPendingSessionProposals() ?? {}).some(
    (proposal) => proposal.id === id,
  );

/**
 * Does nothing for a proposal that has already been answered, so it can be called after a failed
 * approval whatever step failed.
 */
async function reject(proposal: WcProposalEvent): Promise<void> {
  const { id } = proposal;
  const kit = web3wallet.instance;
  if (!kit || !isPending(id)) return;
  try {
    const { getSdkError } = await loadKit();
    await kit.rejectSession({ id, reason: getSdkError('USER_REJECTED_METHODS') });
  } catch (error) {
    // The error is only logged, so that the pairing is ended even if the site could not be told.
    debug.error('A proposal could not be rejected', getErrorMessage(error));
  }
  await endPairing(kit, proposal);
}
