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

/** A row with the user's balance of a token, including what is staked, and its value. */
export function TokenBalanceItem({ token, ...look }: Props) {
  const translate = useTranslation();
  const isKnown = useSelector((state) => hasAmountSelector(state, token));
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
      rightTitle={isKnown && hasPrices ? value : '—'}
      rightSubtitle={isKnown ? amount : '—'}
      isEmpty={isZero(token.amount) && isZero(token.totalStakingAmount)}
      titlePriority={EItemRowPriority.right}
      subtitlePriority={EItemRowPriority.right}
      {...look}
    />
  );
}
