import { useNavigation } from '@react-navigation/native';
import { ArrowIcon } from '@/components/Icons/ArrowIcon';
import { ClockIcon } from '@/components/Icons/ClockIcon';
import { MoneyIcon } from '@/components/Icons/MoneyIcon';
import { usePurchase } from '@/components/purchase/usePurchase';
import { ActionButton } from '@/components/UI/ActionButton';
import { ActionRow } from '@/components/UI/ActionRow';
import { NumberConverter } from '@/lib/numbers/NumberConverter';
import { TRANSFERS_HEADER_SCROLL_DISTANCE } from '@/platform/layout/constants';
import { appService } from '@/services/appService';
import { toast } from '@/services/feedback/toast';
import { useSelector } from '@/store/hooks';
import { activeAssetTokenSelector } from '@/store/selectors/activeAsset';
import { getBalance } from '@/store/selectors/assetValue';
import { isStakingToken } from '@/store/selectors/stakedAmounts';
import { tavroMinDelegatorStakeSelector } from '@/store/selectors/staking';
import { isPChainToken } from '@/store/selectors/tokenIdentity';
import { Colors } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import { TAVRO_TOKEN_PRECISION } from '@/types/chains';
import type { WalletScreenProps } from '@/types/routes';
import { EScreens } from '@/types/screens';

/** The buttons for what the user can do with the active asset. */
export function ActionsButtons() {
  const translate = useTranslation();
  const navigation = useNavigation<WalletScreenProps<'Transfers'>['navigation']>();
  const asset = useSelector(activeAssetTokenSelector);
  const minDelegatorStake = useSelector(tavroMinDelegatorStakeSelector);
  const { isBuySupported, buy, infoSheet } = usePurchase(asset.symbol);
  const { isNorvixWallet, isTavroWallet } = appService.wallet;

  const openDelegation = () => {
    if (!minDelegatorStake) return;
    const minimum = new NumberConverter(minDelegatorStake, TAVRO_TOKEN_PRECISION);
    if (getBalance(asset).gte(minimum.asBig)) return navigation.navigate(EScreens.TavroStaking);
    const values = { minStakeAmt: minimum.asString, stakingRole: translate('staking.voter') };
    toast.error(translate('errors.notEnoughTokens', values));
  };
  const canStake = isStakingToken(asset) && (isNorvixWallet || isTavroWallet);

  return (
    <>
      <ActionRow collapseDistance={TRANSFERS_HEADER_SCROLL_DISTANCE}>
        <ActionButton
          title={translate('buttons.receive')}
          icon={<ArrowIcon color={Colors.white} />}
          onPress={() => navigation.navigate(EScreens.Receive, { symbol: asset.symbol })}
        />
        {!isPChainToken(asset) && (
          <ActionButton
            title={translate('buttons.send')}
            icon={<ArrowIcon color={Colors.white} direction="up-right" />}
            onPress={() => navigation.navigate(EScreens.SendAsset)}
          />
        )}
        {canStake && (
          <ActionButton
            title={translate('buttons.stake')}
            icon={<ClockIcon />}
            onPress={isTavroWallet ? openDelegation : () => navigation.navigate(EScreens.Staking)}
          />
        )}
        {isBuySupported && (
          <ActionButton
            title={translate('buttons.buy')}
            icon={<MoneyIcon color={Colors.white} />}
            onPress={buy}
          />
        )}
      </ActionRow>
      {infoSheet}
    </>
  );
}
