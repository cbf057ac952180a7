import { UnconfirmedError } from '@libs/chain-api/rpcError';
import { UserCancelledError } from '@/platform/vault/userCancelledError';
import { currentAuthSelector } from '@/services/accounts/accountSelectors';
import { appService } from '@/services/appService';
import { toast } from '@/services/feedback/toast';
import {
  getCanonicalChainName,
  getChainNameById,
  parseChain,
} from '@/services/walletConnect/chainIds';
import { formatJsonRpcError, formatJsonRpcResult } from '@/services/walletConnect/protocol';
import { readCall, type SigningCall } from '@/services/walletConnect/readCall';
import {
  isAwaited,
  notePayment,
  respond,
  respondWithRejection,
  saveResponse,
  UNCONFIRMED,
} from '@/services/walletConnect/responses';
import { moveSessionToChain } from '@/services/walletConnect/sessionUpdates';
import { readSiteMetadata } from '@/services/walletConnect/siteMetadata';
import { web3wallet } from '@/services/walletConnect/web3wallet';
import { getWalletAddress } from '@/store/account/walletSessions';
import { reloadAfterTransaction } from '@/store/transactions/staking';
import { translate } from '@/translations/translate';
import { type ChainName, EBlockchains } from '@/types/chains';
import type { EvmSigning } from '@/types/repositories';
import type { WcRequestEvent } from '@/types/signingRequests';
import type { ApprovalTools, Fee } from '../requestKind';
import { unreadableText } from './callRows';
import { acceptsAccount, wantsToSwitchTo } from './mismatches';

/**
 * Whether any site's payment has ended with an unknown outcome since the app was opened. The next
 * request may be for the same payment.
 */
let hasUnconfirmedPayment = false;

/** Executes the request. The site always gets a response, even if the request fails. */
export async function approveRequest(request: WcRequestEvent, tools: ApprovalTools): Promise<void> {
  try {
    const call = readCall(request.params);
    if (call.kind === 'unreadable') throw new Error(unreadableText(call));
    if (call.kind === 'switch') await switchForSite(request, call.chainId, tools);
    else await signForSite(request, call, tools);
  } catch (error) {
    if (error instanceof UnconfirmedError) {
      hasUnconfirmedPayment = true;
      respond(request, formatJsonRpcError(request.id, UNCONFIRMED));
    }
    if (!(error instanceof UserCancelledError)) throw error;
    await respondWithRejection(request);
    // The sheet shows every error except a `UserCancelledError`. A user who leaves the PIN screen
    // should see that the site's request was rejected, so this error gets another type.
    throw new Error(error.message);
  } finally {
    // This does nothing if a response has already been sent.
    respondWithError(request);
  }
}

const respondWithError = (request: WcRequestEvent) =>
  respond(request, formatJsonRpcError(request.id));

function throwIfSiteStoppedWaiting(request: WcRequestEvent): void {
  if (!isAwaited(request)) throw new Error(translate('signingRequest.noLongerAwaited'));
}

function switchNetwork(network: ChainName, { app, dispatch }: ApprovalTools): Promise<void> {
  const actor = dispatch((_dispatch, getState) => currentAuthSelector(getState())?.actor);
  return app.switchChain(network, dispatch, actor);
}

async function switchForSite(request: WcRequestEvent, chainId: string, tools: ApprovalTools) {
  const network = getCanonicalChainName(chainId);
  if (!network) throw new Error(`Unsupported chain id: ${chainId}`);
  throwIfSiteStoppedWaiting(request);
  // The network has to be switched before the response is sent. A site that has the response sends
  // its next request at once, and the screens of the old network would reject that request unseen.
  await switchNetwork(network, tools);
  // If the switch has failed, the user has been told.
  if (appService.constants.EVM_CHAIN_ID !== chainId) return;
  // The session also has to include the new chain before the site can send requests for it.
  await moveSessionToChain(await web3wallet.require(), request.topic, chainId);
  respond(request, formatJsonRpcResult(request.id, null));
}

async function signForSite(request: WcRequestEvent, call: SigningCall, tools: ApprovalTools) {
  const { dispatch, repositories } = tools;
  const address = dispatch(getWalletAddress());
  // The account is checked even on the wrong chain, so that the user learns of both mismatches
  // before the site asks again.
  const isOnChain = await checkChain(request, tools);
  // On a Norvix network no account is open that the site could have meant.
  if (repositories.family === EBlockchains.NORVIX) return;
  const isAccepted = await acceptsAccount(call.account, address);
  if (!isAccepted) await respondWithRejection(request);
  if (!isOnChain || !isAccepted) return;
  throwIfSiteStoppedWaiting(request);
  const result = await sign(request, call, repositories.transaction, tools.fee);
  respond(request, formatJsonRpcResult(request.id, result));
  if (call.kind !== 'transaction') return;
  if (call.isBroadcast) dispatch(reloadAfterTransaction());
  toast.success(translate(call.isBroadcast ? 'send.sent' : 'signingRequest.signedForSite'));
}

/**
 * Returns whether the request is for the current chain. If not, it is rejected, and the user may
 * switch to its network. The site can then send it again.
 */
async function checkChain(request: WcRequestEvent, tools: ApprovalTools): Promise<boolean> {
  if (!request.params.chainId) throw new Error(translate('errors.noChainId'));
  const chainId = parseChain(request.params.chainId);
  if (chainId === appService.constants.EVM_CHAIN_ID) return true;
  const network = getCanonicalChainName(chainId);
  if (network) {
    if (await wantsToSwitchTo(getChainNameById(chainId))) await switchNetwork(network, tools);
    else await respondWithRejection(request);
  }
  respondWithError(request);
  return false;
}

async function sign(
  request: WcRequestEvent,
  call: SigningCall,
  signer: EvmSigning,
  fee?: Fee,
): Promise<string> {
  if (call.kind === 'message') return signer.personalSign(call.message);
  if (call.kind === 'typedData') return signer.signTypedData_V4(call.data);
  if (!fee?.quote) throw new Error(translate('errors.fetchingFeeError'));
  const { transaction } = fee.quote;
  if (!call.isBroadcast) return signer.signEth(transaction);
  // If the app is closed during the broadcast, the site receives this response at the next start.
  const saveUnconfirmedResponse = () =>
    saveResponse(request, formatJsonRpcError(request.id, UNCONFIRMED));
  // If this request repeats an unconfirmed payment, that one is looked up before
  // `checkBeforeBroadcast` runs. It may have succeeded, and must not be made again after a restart.
  if (hasUnconfirmedPayment) await saveUnconfirmedResponse();
  const checkBeforeBroadcast = async () => {
    // The site may have stopped waiting while the user entered the PIN.
    throwIfSiteStoppedWaiting(request);
    await notePayment(request);
    await saveUnconfirmedResponse();
  };
  return signer.sendCustomEvmTx(transaction, checkBeforeBroadcast, siteOf(request));
}

/** Returns the site's URL. Unlike the topic, it stays the same when the site connects again. */
function siteOf({ topic }: WcRequestEvent): string {
  const session = web3wallet.instance?.getActiveSessions()[topic];
  return readSiteMetadata(session?.peer.metadata).url;
}
