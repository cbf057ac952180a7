import { utf8ToBytes } from '@noble/hashes/utils.js';
import { creatorLine } from '@/lib/creatorText';
import { TOLVANE_URL } from '@/services/networks/endpoints';
import { EEthMethod, EValidationStatus } from '@/services/walletConnect/protocol';
import { readCall, type SiteCall } from '@/services/walletConnect/readCall';
import { readSiteMetadata } from '@/services/walletConnect/siteMetadata';
import { translate } from '@/translations/translate';
import type { WcProposalEvent, WcRequestEvent } from '@/types/signingRequests';
import type { Requester, Warning } from '../requestKind';
import { isApproval, sendsTokens } from './tokenCallLines';

type VerifyContext = WcProposalEvent['verifyContext'];

const warnings = {
  scam: ['danger', 'titles.knownSecurityRisk', 'descriptions.unsafeDomainWarning'],
  mismatch: ['danger', 'titles.domainMismatch', 'descriptions.domainMismatchWarning'],
  unknown: ['caution', 'titles.unknownDomain', 'descriptions.unverifiableDomainWarning'],
} as const;

/**
 * Returns the verify service's verdict on a site. `url` is the origin that the site itself has sent
 * and the sheet shows, or empty if there is none.
 */
function verdictOn(
  context: VerifyContext,
  url: string,
): keyof typeof warnings | 'valid' | undefined {
  const { origin, validation, isScam } = context?.verified ?? {};
  // If the verify service has seen no origin, `origin` is only what the site claims.
  const hasSeenOrigin =
    validation === EValidationStatus.Valid || validation === EValidationStatus.Invalid;
  // The wallet's own website is trusted, whatever its metadata say.
  if (hasSeenOrigin && origin === TOLVANE_URL) return 'valid';
  if (isScam) return 'scam';
  if (validation === EValidationStatus.Invalid) return 'mismatch';
  // A URL without an origin, such as "data:,", proves nothing: its origin is "null", like that of
  // every sandboxed page.
  if (validation === EValidationStatus.Unknown || (hasSeenOrigin && !url)) return 'unknown';
  return hasSeenOrigin ? 'valid' : undefined;
}

/** Turns the verdict into a badge and a warning. The badge replaces the site's own image. */
function badgeAndWarning(context: VerifyContext, url = ''): Pick<Requester, 'badge' | 'warning'> {
  const verdict = verdictOn(context, url);
  if (verdict === 'valid') return {};
  if (!verdict) {
    const description = translate('descriptions.unknownTXRequestorWarning');
    return { warning: { look: 'danger', description } };
  }
  const [look, title, text] = warnings[verdict];
  const warning: Warning = { look, title: translate(title), description: translate(text) };
  return { badge: look, warning };
}

/** Cuts the beginning of a long host name, because only its end tells who owns it. */
const endOfHost = (url: string) => (url.length > 60 ? `…${url.slice(-60)}` : url);

export function proposalRequester({ params, verifyContext }: WcProposalEvent): Requester {
  const { name, url, icons } = readSiteMetadata(params.proposer.metadata);
  const subject = name || endOfHost(url) || translate('signingRequest.anUnknownRequestor');
  return {
    ...badgeAndWarning(verifyContext, url),
    avatar: icons[0],
    title: name || translate('signingRequest.unknownRequestor'),
    subtitle: url,
    description: `${subject} ${translate('signingRequest.wantsConnectWallet')}`,
  };
}

function methodPhrase(method: string): string {
  if (method === EEthMethod.SwitchChain) return translate('signingRequest.switchChain');
  if (method === EEthMethod.EthSendTransaction) {
    return translate('signingRequest.confirmTransaction');
  }
  return translate('signingRequest.signatureRequest');
}

/** Matches the beginning of a log-in as in EIP-4361, which names the host of the site that it is for. */
const logInRegex = /^(?:[a-z]+:\/\/)?(\S+) wants you to sign in with your Ethereum account:/;

/** Tells whether a message can be the hash of an order: some exchanges accept its signature. */
function isHash(message: string | Uint8Array): boolean {
  const bytes = typeof message === 'string' ? utf8ToBytes(message) : message;
  return bytes.length === 32 && bytes.some((byte) => byte < 32 || byte > 126);
}

/** Tells whether others could spend the user's coins or NFTs later: with a permit, with an order, or as approved. */
function letsOthersSpend(call: SiteCall): boolean {
  if (call.kind === 'typedData') return call.data.domain.verifyingContract !== undefined;
  if (call.kind === 'message') return isHash(call.message);
  return call.kind === 'transaction' && isApproval(call.transaction.data);
}

const isPayment = (call: SiteCall): boolean =>
  call.kind === 'transaction' && (!!call.transaction.value || sendsTokens(call.transaction.data));

/**
 * Describes a danger that the fields of the request do not make plain. `url` is the site's: with a log-in at another
 * site, the requesting one could log in there as the user.
 */
function dangerOf(call: SiteCall, url: string): string | undefined {
  if (letsOthersSpend(call)) return translate('signingRequest.letsOthersSpend');
  const [, host] = (call.kind === 'message' && logInRegex.exec(call.text)) || [];
  if (!host || url.endsWith(`://${host}`)) return undefined;
  return translate('signingRequest.provesElsewhere', { scope: creatorLine(host) });
}

/**
 * Describes the site of a session. `metadata` is undefined if the session is no longer listed. A long host name is cut,
 * or a site could push the amount of a payment off the screen.
 */
export function sessionRequester(request: WcRequestEvent, metadata?: object): Requester {
  const site = readSiteMetadata(metadata ?? {});
  const { badge, warning } = badgeAndWarning(request.verifyContext, site.url);
  const call = readCall(request.params);
  const danger = dangerOf(call, site.url);
  const description = [warning?.description, danger].filter(Boolean).join('\n');
  const host = endOfHost(site.url);
  return {
    badge: metadata ? badge : 'caution',
    warning: danger ? { ...warning, look: 'danger', description } : warning,
    avatar: site.icons[0],
    title: site.name || host || translate('signingRequest.unknownRequestor'),
    subtitle: host,
    description: methodPhrase(request.params.request.method),
    isPayment: isPayment(call),
  };
}
