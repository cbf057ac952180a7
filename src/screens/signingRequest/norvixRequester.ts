import { translate } from '@/translations/translate';
import type { LinkRequester } from '@/types/signingRequests';
import type { Requester } from './requestKind';

type RequestingSite = LinkRequester & { isIdentity: boolean; url?: string };

/**
 * Describes a site that is identified by its account on the chain, or by the URL of the page that
 * has opened the wallet.
 */
export function norvixRequester(site: RequestingSite): Requester {
  const { account, name, avatar, url, isIdentity, isProven } = site;
  const unknown = translate('signingRequest.unknownRequestor');
  const isUnknown = !account && !url;
  const warningText = translate(
    isIdentity
      ? 'signingRequest.unknownRequestorWarning'
      : 'descriptions.unknownTXRequestorWarning',
  );
  const isUnproven = !isUnknown && !isProven;
  return {
    avatar,
    badge: isUnknown ? 'danger' : undefined,
    isUnproven,
    title: isUnknown ? unknown : name,
    subtitle: account ? `@${account}` : url,
    description: isIdentity
      ? `${account || url || translate('signingRequest.anUnknownRequestor')} ${translate('signingRequest.wantsVerifyAccount')}`
      : translate('signingRequest.confirmTransaction'),
    warning:
      isUnknown || isUnproven
        ? {
            look: 'danger',
            title: isUnproven ? translate('signingRequest.unverifiedRequestor') : undefined,
            description: warningText,
          }
        : undefined,
  };
}
