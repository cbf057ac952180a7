import type { Action } from '@libs/chain-api/antelope';
import type { PermissionLevel } from '@libs/chain-api/transactions';
import {
  PlaceholderName,
  PlaceholderPermission,
  type SigningRequest,
} from '@wharfkit/signing-request';
import { getErrorMessage } from '@/lib/errors';
import { utcTimestampToDate } from '@/lib/time';
import { waitAtMost } from '@/lib/wait';
import { accountInfoService } from '@/services/accounts/accountInfoService';
import { callbackURIWithError } from '@/services/web/callbacks';
import type { NorvixAccountRepository, RepositoriesNorvix } from '@/types/repositories';
import type { LinkRequest, LinkSessionRecord } from '@/types/signingRequests';
import { responseDeadline } from '../linkSessions/linkMessages';
import { siteOf } from '../linkSessions/sessionRecord';
import { checkRequest, decodeLink, type LinkNetwork } from './decodeLink';
import { findRequester } from './findRequester';
import { resolveRequest } from './resolveRequest';

/** The time after which the sheet opens without the image of a contract. */
const IMAGE_TIMEOUT_MS = 1000;

interface WalletContext {
  signer: PermissionLevel;
  network: Required<LinkNetwork>;
  repositories: Pick<RepositoriesNorvix, 'account' | 'transaction'>;
}

/** Decodes a signing link, and returns everything that the sheet shows about it. */
export async function parseURI(
  uri: string,
  { signer, network, repositories }: WalletContext,
  session?: LinkSessionRecord,
): Promise<LinkRequest> {
  const request = decodeLink(uri, network);
  const { callback } = request.data;
  const isIdentity = request.isIdentity();
  try {
    const expiresAt = session && (await readExpiry(request, repositories.account));
    checkRequest(request, network);
    const contracts = (isIdentity ? [] : request.getRawActions())
      .filter((action) => !isActionTransfer(action))
      .map(({ account }) => String(account));
    const [resolution, requester, avatars] = await Promise.all([
      resolveRequest(request, signer, repositories.transaction),
      findRequester(request, repositories.account, session),
      getActionAvatars(contracts),
    ]);
    return {
      kind: 'link',
      isIdentity,
      callback,
      site: session && siteOf(session),
      expiresAt,
      avatars,
      req: JSON.parse(JSON.stringify(request.data.req)),
      placeholders: isIdentity || request.getRawActions().some(leavesSignerOpen),
      ...network,
      ...resolution,
      ...requester,
    };
  } catch (error) {
    const reason = getErrorMessage(error);
    debug.error('parseURI', reason);
    // In a session the user does not see this failure, and the site would wait for ever.
    if (session) callbackURIWithError(callback, reason);
    throw error;
  }
}

/**
 * Returns the time on the device's clock at which the site stops waiting. The site's deadline is compared with
 * the time of the chain, because the device's clock may be minutes wrong.
 *
 * @throws if that time has passed
 */
async function readExpiry(
  request: SigningRequest,
  chain: Pick<NorvixAccountRepository, 'getTXInfo'>,
): Promise<number> {
  const now = Date.now();
  const { head_block_time } = await chain.getTXInfo();
  const timeLeft = responseDeadline(request) - utcTimestampToDate(head_block_time).getTime();
  if (timeLeft < 0) throw new Error('The request has expired');
  return now + timeLeft;
}

const leavesSignerOpen = ({ authorization }: Action): boolean =>
  authorization.some(
    ({ actor, permission }) =>
      actor.equals(PlaceholderName) || permission.equals(PlaceholderPermission),
  );

/** The row of a transfer shows the token, and needs no image of its contract. */
const isActionTransfer = ({ name }: Action): boolean => name.equals('transfer');

async function getActionAvatars(contracts: string[]): Promise<LinkRequest['avatars']> {
  const entries = [...new Set(contracts)].map(async (contract) => {
    const info = await waitAtMost(IMAGE_TIMEOUT_MS, accountInfoService.getAccountInfo(contract));
    return [contract, info?.avatar] as const;
  });
  return new Map(await Promise.all(entries));
}
