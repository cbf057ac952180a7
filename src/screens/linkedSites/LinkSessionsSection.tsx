import { time } from '@/lib/time';
import { currentAuthSelector } from '@/services/accounts/accountSelectors';
import { linkNetwork } from '@/services/networks/linkNetwork';
import { useDispatch, useSelector } from '@/store/hooks';
import { removeSession } from '@/store/sessions/actions';
import { sessionsSelector } from '@/store/sessions/selector';
import { useTranslation } from '@/translations/translate';
import { SitesSection } from './SitesSection';

/** The no-break space makes the text wrap after the day on a narrow screen, and not before "PM". */
const LAST_USED_FORMAT = 'MMM D, hh:mm\u00a0A';

/** Lists the sites that are linked to the current Norvix account, the last used one first. */
export function LinkSessionsSection() {
  const translate = useTranslation();
  const dispatch = useDispatch();
  const actor = useSelector((state) => currentAuthSelector(state)?.actor) ?? '';
  const sessions = useSelector((state) => sessionsSelector(state, actor).sessions) ?? [];
  const sites = sessions
    .filter(({ network }) => network === linkNetwork()?.chainId)
    .sort((a, b) => (b.lastUsed ?? '').localeCompare(a.lastUsed ?? ''))
    .map((session) => ({
      key: [session.name, session.publicKey, session.permission].join(),
      // A site names an account as its own. Without a proof, it may be somebody else's account, so
      // the account's display name and image are not shown.
      ...(session.isProven
        ? {
            avatar: session.avatar,
            title: session.displayName || session.name,
            subtitle: `@${session.name}`,
          }
        : {
            title: `@${session.name}`,
            subtitle: translate('signingRequest.unverifiedRequestor'),
          }),
      lastUsed: session.lastUsed && time(session.lastUsed).format(LAST_USED_FORMAT),
      remove: () => dispatch(removeSession({ actor, session })),
    }));
  return <SitesSection title={translate('titles.appsWebsites')} sites={sites} />;
}
