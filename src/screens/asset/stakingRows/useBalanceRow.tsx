import { CoinsIcon } from '@/components/Icons/CoinsIcon';
import { displayNumberAsAsset } from '@/lib/numbers/display';
import { displayInCurrency } from '@/lib/numbers/displayInCurrency';
import { AMOUNT_PRECISION } from '@/services/networks/constants/amounts';
import { useSelector } from '@/store/hooks';
import { activeAssetTokenSelector } from '@/store/selectors/activeAsset';
import { getBalance, getValue } from '@/store/selectors/assetValue';
import { hasBalancesSelector } from '@/store/selectors/dataAvailability';
import { useTranslation } from '@/translations/translate';
import type { StakingRowModel } from './StakingItemRow';

/** Describes the row with the balance that is neither staked nor being unstaked. */
export function useBalanceRow(): StakingRowModel {
  const translate = useTranslation();
  const asset = useSelector(activeAssetTokenSelector);
  const isKnown = useSelector(hasBalancesSelector);
  return {
    title: translate('buttons.availableBalance'),
    icon: <CoinsIcon />,
    ...(isKnown && {
      subtitle: displayNumberAsAsset(getBalance(asset), asset.symbol, AMOUNT_PRECISION, true),
      rightTitle: displayInCurrency(getValue(asset), asset.currentCurrencyAmount.currency),
    }),
  };
}
