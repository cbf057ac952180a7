import { withdrawalFields } from '@libs/bridge/withdrawalFields';
import { useRef, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { EnteredAmount } from '@/components/amount/EnteredAmount';
import { SpendingAmountInfo } from '@/components/amount/SpendingAmountInfo';
import { MemoInput } from '@/components/payment/MemoInput';
import { UnconfirmedNotice } from '@/components/payment/UnconfirmedNotice';
import { useMemoField } from '@/components/payment/useMemoField';
import { AboveKeyboard } from '@/components/UI/AboveKeyboard';
import { Button } from '@/components/UI/Button';
import { EarlyTouchGuard } from '@/components/UI/EarlyTouchGuard';
import { NotificationBanner } from '@/components/UI/NotificationBanner';
import { Text } from '@/components/UI/Text';
import { useTransactionType } from '@/hooks/sendFlow';
import { useIsMounted } from '@/hooks/useIsMounted';
import { sendingError, usePayment } from '@/hooks/usePayment';
import { usePrefetchSigningData } from '@/hooks/usePrefetchSigningData';
import { useStatusBar } from '@/hooks/useStatusBar';
import { displayNumberAsAsset } from '@/lib/numbers/display';
import { NumberConverter } from '@/lib/numbers/NumberConverter';
import { keyboardDismissMode } from '@/platform/input/keyboardDismissMode';
import { layoutHelper } from '@/platform/layout/layoutHelper';
import { toast } from '@/services/feedback/toast';
import { onlyScreen } from '@/services/navigation';
import { findExchange } from '@/services/recipients/exchanges';
import { storeRecentRecipientForChain } from '@/services/recipients/recentRecipients';
import { bugReporter } from '@/services/reporting/bugReporter';
import { useDispatch } from '@/store/hooks';
import type { MoveProgress } from '@/store/transactions/tavroPayments';
import { Colors, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import { ETavroChainsNames } from '@/types/chains';
import type { SendScreenProps } from '@/types/routes';
import { EScreens } from '@/types/screens';
import { sendActiveAsset } from './sendActiveAsset';
import { summaryOf } from './summaryOf';
import { TxDetails } from './TxDetails';

/** Shows the payment with its exact amount, and the button that sends it. */
export function ConfirmationScreen({ route, navigation }: SendScreenProps<'Confirmation'>) {
  // The PIN's screen, which closes before this one has the focus again, is black.
  useStatusBar('dark-content');
  const { recipient, chain, token, contractSymbol, bridge, precision, fee } = route.params;
  const translate = useTranslation();
  const dispatch = useDispatch();
  const { isNorvixChain, isTavroCrossChain } = useTransactionType(chain, recipient);
  const { pay, isPaying, isUnconfirmed } = usePayment({ hasUnconfirmedNotice: true });
  // The bridge finds the recipient in the same memo.
  const address = `${recipient.acc}?memo=`;
  const otherFields = bridge && fee && withdrawalFields({ ...bridge, address, fee: fee.toFixed() });
  const memo = useMemoField(route.params.draft, otherFields?.join(':'));
  // Sending updates this object, so that a retry continues a half-finished move between chains.
  const [progress] = useState<MoveProgress>({});
  const isMounted = useIsMounted();
  const scrollView = useRef<ScrollView>(null);
  usePrefetchSigningData();

  const amount = new NumberConverter(route.params.amount, precision);
  const exchange = isNorvixChain ? findExchange(recipient.acc) : undefined;
  const mayNeedMemo =
    bridge?.wallet.hasWithdrawMemo || (chain === ETavroChainsNames.X && !isTavroCrossChain);
  // Most exchanges have no Norvix account, so their customers withdraw over the bridge. Some take the network
  // "Binance (BEP20)" for the exchange.
  const mayBeExchange = exchange || bridge;
  // People look up the memo of their last deposit in the history, where a stranger can send them another one.
  const memoSource = exchange && translate('exchanges.memoSource', { exchange: exchange.name });
  const exchangesWarning = mayBeExchange && translate('descriptions.exchangesWarning');
  const warning = mayNeedMemo
    ? translate('descriptions.recipientMemoWarning')
    : [memoSource, exchangesWarning].filter(Boolean).join(' ');

  const describeMove = () =>
    translate(progress.needsNewFee ? 'send.moveNeedsNewFee' : 'send.moveUnfinished', {
      source: chain,
    });
  /** Users who have left a half-finished move do not see its notice on this page. */
  const describeFailure = (reason: string) =>
    progress.isExported && !isMounted() ? describeMove() : sendingError(reason);

  async function send() {
    await dispatch(sendActiveAsset(route.params, memo.cleaned, progress));
    // The money has been sent, so nothing from here on may look like a failure.
    bugReporter.logEvent('OnTransferSuccess');
    // Who presses an exchange in the list next time does not see the exchange's page with the memo, and forgets it.
    const hasWithdrawMemo = bridge?.wallet.hasWithdrawMemo && memo.cleaned !== '';
    if (isTavroCrossChain || hasWithdrawMemo) return;
    storeRecentRecipientForChain(recipient, chain).catch((error) =>
      debug.error('The recipient was not remembered', error),
    );
  }

  const symbol = contractSymbol ?? token.symbol;
  const trimMantissa = true;
  const amountAsAsset = displayNumberAsAsset(amount.asBig, symbol, precision, trimMantissa);

  // The result replaces the flow's screens, so that the user cannot go back to this button.
  function onPaid() {
    navigation.dispatch(onlyScreen(EScreens.SendingTokenResult, { amountAsAsset, recipient }));
  }

  function submit() {
    if (isPaying || memo.error) return;
    toast.hideAll();
    if (exchange && !exchange.memoValidator(memo.cleaned)) {
      // Asked only for "a 10 digit number", people enter their phone number.
      toast.error(`${memoSource} ${translate(exchange.memoHelper)}`);
      return;
    }
    const summary = translate('send.summary', summaryOf(amountAsAsset, recipient));
    pay({ send, onPaid, summary, describeFailure });
  }

  return (
    <AboveKeyboard>
      <ScrollView
        ref={scrollView}
        // On a small screen the notice below would push the button off the page.
        onContentSizeChange={() => isUnconfirmed && scrollView.current?.scrollToEnd()}
        bounces={false}
        keyboardDismissMode={keyboardDismissMode}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={styles.content}
        testID="Confirmation-Wrapper"
      >
        <EnteredAmount
          amount={amount.asString}
          precision={precision}
          contractSymbol={contractSymbol}
          trimMantissa
          isAmountCorrect
        />
        <View style={styles.details}>
          {fee && (
            <SpendingAmountInfo amount={amount.asBig} fee={fee} contractSymbol={contractSymbol} />
          )}
          <TxDetails recipient={recipient} chain={chain} contractSymbol={contractSymbol} />
          {progress.isExported && !isPaying && !isUnconfirmed && (
            <NotificationBanner message={describeMove()} containerStyle={styles.notice} />
          )}
          {(isNorvixChain || mayNeedMemo) && (
            <MemoInput
              value={memo.typed}
              error={memo.error}
              onChangeText={memo.change}
              isLocked={isPaying || isUnconfirmed}
              testID="Confirmation-Input"
            />
          )}
        </View>
        <View style={styles.submit}>
          {isUnconfirmed && <UnconfirmedNotice />}
          {warning && !isUnconfirmed ? <Text style={styles.warning}>{warning}</Text> : null}
          {/* "Continue" was in the same place. Its second press would pay without a memo. */}
          <EarlyTouchGuard>
            <Button
              title={translate('send.sendNow')}
              onPress={submit}
              disabled={isPaying || memo.error !== undefined}
              isLoading={isPaying}
              withEnterSubmit
              testID="Confirmation-SendButton"
            />
          </EarlyTouchGuard>
        </View>
      </ScrollView>
    </AboveKeyboard>
  );
}

/**
 * The gap is smaller on small screens, where a long address and a memo would push the button off
 * the page.
 */
const GAP = layoutHelper.selectSmallScreenWidth(MetricsSizes.small, MetricsSizes.regular);

const styles = StyleSheet.create({
  content: { flexGrow: 1 },
  details: { flexGrow: 1, gap: GAP, marginHorizontal: MetricsSizes.medium },
  submit: {
    gap: GAP,
    marginTop: MetricsSizes.small,
    marginHorizontal: MetricsSizes.medium,
    marginBottom: layoutHelper.getSafeAreaBottomMargin(),
  },
  notice: { backgroundColor: Colors.oldLace },
  warning: {
    textAlign: 'center',
    fontSize: FontSize.tiny,
    lineHeight: LineHeight.normal,
    color: Colors.grey,
  },
});
