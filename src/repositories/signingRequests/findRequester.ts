import { Name, PublicKey } from '@libs/chain-api/antelope';
import type { SigningRequest } from '@wharfkit/signing-request';
import { creatorName } from '@/lib/creatorText';
import type { NorvixAccountRepository } from '@/types/repositories';
import type { LinkRequester, LinkSessionRecord } from '@/types/signingRequests';

type Accounts = Pick<NorvixAccountRepository, 'getAccountInfo' | 'getAuthInfo'>;

/** Returns the account that the request names as its sender. Sites encode it as a string or as a number. */
export function claimedAccount(request: SigningRequest): string | undefined {
  const value = request.getRawInfoKey('req_account');
  if (!value) return undefined;
  const text = value.length <= 12 ? String.fromCharCode(...value.array) : '';
  if (/^[.1-5a-z]+$/.test(text)) return text;
  return value.length === 8 ? String(request.getInfoKey('req_account', Name)) : undefined;
}

async function isSignedBy(request: SigningRequest, account: string, accounts: Accounts) {
  if (!request.signature?.signer.equals(account)) return false;
  try {
    const signer = request.signature.signature.recoverDigest(request.getSignatureDigest());
    const { permissions = [], isDisputed } = (await accounts.getAuthInfo(account)) ?? {};
    if (isDisputed) return false;
    return permissions.some(({ required_auth: { keys } }) =>
      keys.some(({ key }) => PublicKey.from(key).equals(signer)),
    );
  } catch {
    return false;
  }
}

/**
 * Returns the requester's account and profile. In a link session this is the site that the user has linked,
 * whatever the request says. If its identity was proven at the log-in, it stays proven. Otherwise it has no
 * profile, because a site chooses its name freely, and the account may be somebody else's.
 */
export async function findRequester(
  request: SigningRequest,
  accounts: Accounts,
  session?: LinkSessionRecord,
): Promise<LinkRequester> {
  const account = session ? session.name : claimedAccount(request);
  if (!account) return { isProven: false };
  const [profile, isProven] = await Promise.all([
    accounts.getAccountInfo(account),
    session?.isProven || isSignedBy(request, account, accounts),
  ]);
  if (session && !isProven) return { account, isProven };
  if (!session && !profile) return { isProven: false };
  const name = profile?.name && creatorName(profile.name);
  return { account, name, avatar: profile?.avatar, isProven };
}
