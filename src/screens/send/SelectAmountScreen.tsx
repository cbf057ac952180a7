import { memo, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { EnteredAmount } from '@/components/amount/EnteredAmount';
import { TokenItem } from '@/components/tokens/TokenItem';
import { Button } from '@/components/UI/Button';
import { Keyboard } from '@/components/UI/Keyboard';
import { useStatusBar } from '@/hooks/useStatusBar';
import { displayNumberAsAsset } from '@/lib/numbers/display';
import { truncateDecimalDigits } from '@/lib/numbers/typedAmount';
import { layoutHelper } from '@/platform/layout/layoutHelper';
import { appService } from '@/services/appService';
import { getOwnChain } from '@/store/account/ownChain';
import { useDispatch, useSelector } from '@/store/hooks';
import {
  activeAssetMarketToken,
  activeAssetTokenBaseSelector,
  activeAssetTokenSelector,
  activeCoinSelector,
  activeCoinWalletByChainSelector,
} from '@/store/selectors/activeAsset';
import { getBalance } from '@/store/selectors/assetValue';
import { MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import type { SendScreenProps } from '@/types/routes';
import { EScreens } from '@/types/screens';
import type { MemoDraft } from '@/types/sendRoutes';
import { AmountStatus } from './AmountStatus';
import { SelectTokenModal } from './SelectTokenModal';
import { useSendAmount } from './useSendAmount';

/** The step of a payment in which the user types the amount. */
export function SelectAmountScreen({ route, navigation }: SendScreenProps<'SelectAmount'>) {
  useStatusBar('dark-content');
  const translate = useTranslation();
  const dispatch = useDispatch();
  const amount = useSendAmount(route.params);
  const { typed, precision } = amount;
  const { isTavroWallet } = appService.wallet;
  const { symbol = '', contract, chain } = useSelector(activeAssetTokenBaseSelector);
  const coin = useSelector(activeCoinSelector);
  const wallet = useSelector(activeCoinWalletByChainSelector(route.params.chain));
  const [draft] = useState<MemoDraft>({ memo: '' });

  function onContinuePress() {
    if (!amount.canProceed) return;
    const { totalFee: fee, ...feeDetails } = amount.feeData ?? {};
    navigation.navigate(EScreens.Confirmation, {
      ...route.params,
      // After a scanned code, or in a transfer between own chains, the route has only the letter of
      // a Tavro chain. The confirmation needs its name, such as "X-Chain".
      ...(isTavroWallet && { chain: dispatch(getOwnChain()).key }),
      ...feeDetails,
      token: { symbol, contract, chain },
      bridge: coin && wallet && { coin, wallet },
      amount: amount.sendingValue.toString(),
      precision,
      fee,
      draft,
    });
  }

  return (
    <View style={styles.screen} testID="SelectAmount-Wrapper">
      <ScrollView bounces={false} contentContainerStyle={styles.content}>
        <EnteredAmount
          amount={typed}
          amountInputType={amount.inputType}
          precision={precision}
          isAmountCorrect={!amount.problem}
          withButtons
          onSwitchPress={amount.switchInputType}
          onMaxPress={amount.chooseMax}
        />
        <AmountStatus amount={amount} />
        <View style={styles.spacer} />
        {!isTavroWallet && <TokenRow chain={route.params.chain} onSelect={amount.onTokenSelect} />}
        <Keyboard
          value={truncateDecimalDigits(typed, precision)}
          onValueChange={amount.enterAmount}
          // The keypad lets one decimal too many through, so that it can be refused with a reason.
          precision={precision + 1}
          toastGap={TOAST_GAP}
        />
      </ScrollView>
      <Button
        title={translate('buttons.continue')}
        onPress={onContinuePress}
        disabled={!amount.canProceed}
        withEnterSubmit
        style={[
          styles.button,
          !amount.problem && !amount.isPendingTX && amount.isFeeLoading && styles.undimmed,
        ]}
        testID="SelectAmount-ContinueButton"
      />
    </View>
  );
}

/**
 * The distance between toasts and the keypad. It places them above the token's row, because at the
 * top of the screen they would cover the amount. On a small screen it is smaller, so that a toast
 * of three lines does not cover the fee.
 */
const TOAST_GAP = layoutHelper.selectSmallScreenWidth(44, 60);

/** Shows the active asset with its balance. A press lets the user choose another. */
const TokenRow = memo(function TokenRow(props: { chain: string; onSelect: () => void }) {
  const translate = useTranslation();
  const asset = useSelector(activeAssetTokenSelector);
  const market = useSelector(activeAssetMarketToken);
  const [isOpen, setOpen] = useState(false);
  const trimMantissa = true;
  const balance = displayNumberAsAsset(
    getBalance(asset),
    asset.symbol,
    asset.decimals,
    trimMantissa,
  );
  return (
    <>
      <TokenItem
        title={market?.name || asset.symbol}
        subtitle={`${balance} ${translate('available')}`}
        iconurl={market?.iconurl}
        leftSubtitleMultiline
        withRightArrow
        onPressHandler={() => setOpen(true)}
      />
      <SelectTokenModal
        chain={props.chain}
        isOpen={isOpen}
        onClose={() => setOpen(false)}
        onTokenSelect={props.onSelect}
      />
    </>
  );
});

const styles = StyleSheet.create({
  screen: { flex: 1 },
  content: { flexGrow: 1 },
  spacer: { flex: 1 },
  button: {
    marginTop: MetricsSizes.tiny,
    marginHorizontal: MetricsSizes.medium,
    marginBottom: layoutHelper.getSafeAreaBottomMargin(),
  },
  // The button keeps its opacity while the fee loads, or it would blink at every key press.
  undimmed: { opacity: 1 },
});
