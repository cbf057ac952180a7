import { OutdatedNotice } from '@/components/UI/OutdatedNotice';
import { useSelector } from '@/store/hooks';
import { hasBalancesSelector, needsRefreshSelector } from '@/store/selectors/dataAvailability';
import { useWalletRefresh } from './useWalletRefresh';

/** Tells the user when the balances on the home screen are old or incomplete. */
export function RefreshNotice() {
  const { reload } = useWalletRefresh();
  const isOutdated = useSelector(
    (state) => hasBalancesSelector(state) && needsRefreshSelector(state),
  );
  return (
    <OutdatedNotice isOutdated={isOutdated} reload={reload} testID="WalletHome-RefreshNotice" />
  );
}
