import type { ComponentProps } from 'react';
import { EItemRowPriority } from '@/components/UI/ItemRow';
import { useSelector } from '@/store/hooks';
import {
  currentAssetTotalBalanceInCurrentCurrencySelector,
  currentAssetTotalBalanceSelector,
} from '@/store/selectors/assetRowTexts';
import { hasAmountSelector, hasPricesSelector } from '@/store/selectors/dataAvailability';
import type { WalletAsset } from '@/store/selectors/walletAsset';
import { useTranslation } from '@/translations/translate';
import { isSwapContract } from './isSwapContract';
import { isZero } from './shownAssets';
import { TokenItem } from './TokenItem';

interface Props extends Omit<ComponentProps<typeof TokenItem>, 'iconurl' | 'title' | 'isEmpty'> {
  token: WalletAsset;
}

/** A row with the user's balance of a token, including the staked part, and its value. */
export function TokenBalanceItem({ token, ...itemProps }: Props) {
  const translate = useTranslation();
  const isAmountKnown = useSelector((state) => hasAmountSelector(state, token));
  const hasPrices = useSelector(hasPricesSelector);
  const amount = useSelector((state) => currentAssetTotalBalanceSelector(state, token));
  const value = useSelector((state) =>
    currentAssetTotalBalanceInCurrentCurrencySelector(state, token),
  );
  return (
    <TokenItem
      iconurl={token.iconurl}
      title={
        isSwapContract(token) ? translate('titles.liquidityToken') : token.name || token.symbol
      }
      rightTitle={isAmountKnown && hasPrices ? value : '—'}
      rightSubtitle={isAmountKnown ? amount : '—'}
      isEmpty={isZero(token.amount) && isZero(token.totalStakingAmount)}
      titlePriority={EItemRowPriority.right}
      subtitlePriority={EItemRowPriority.right}
      {...itemProps}
    />
  );
}
