import { translate } from '@/translations/translate';
import type { LinkRequest, LinkRequester } from '@/types/signingRequests';
import type { Requester } from './requestKind';

type Request = LinkRequester & Pick<LinkRequest, 'isIdentity' | 'site'> & { url?: string };

/**
 * Describes a site that is identified by its account on the chain, or by the URL of the page that
 * has opened the wallet.
 */
export function norvixRequester(request: Request): Requester {
  const { account, name, avatar, url, isIdentity, isProven, site } = request;
  // The user was warned at the log-in. A warning at each payment would only teach them to ignore it.
  if (site && !isProven && !isIdentity) {
    return {
      title: `@${account}`,
      subtitle: translate('signingRequest.unverifiedRequestor'),
      description: translate('signingRequest.confirmTransaction'),
    };
  }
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
