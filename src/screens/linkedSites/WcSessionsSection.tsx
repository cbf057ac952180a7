import { readSiteMetadata } from '@/services/walletConnect/siteMetadata';
import { useDispatch, useSelector } from '@/store/hooks';
import { removeWCSession } from '@/store/wcSessions/operations';
import { wcSessionsSelector } from '@/store/wcSessions/selector';
import { useTranslation } from '@/translations/translate';
import { SitesSection } from './SitesSection';

/** Lists the sites that are connected over WalletConnect, the newest first. */
export function WcSessionsSection() {
  const translate = useTranslation();
  const dispatch = useDispatch();
  const sites = useSelector(wcSessionsSelector).map(({ topic, peer }) => {
    const { name, url, icons } = readSiteMetadata(peer.metadata);
    return {
      key: topic,
      avatar: icons[0],
      title: name || translate('signingRequest.unknownRequestor'),
      subtitle: url,
      remove: () => dispatch(removeWCSession(topic)),
    };
  });
  return <SitesSection title={translate('titles.walletConnect')} sites={sites} />;
}
