import { StyleSheet, View } from 'react-native';
import { Button } from '@/components/UI/Button';
import { EarlyTouchGuard } from '@/components/UI/EarlyTouchGuard';
import { layoutHelper } from '@/platform/layout/layoutHelper';
import { Colors, FontSize, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import type { Warning } from './requestKind';
import { VerifyInfoBox } from './VerifyInfoBox';

interface Props {
  warning?: Warning;
  isPayment?: boolean;
  /** Whether the fee, which the user has to know, is not shown yet. */
  isWaiting: boolean;
  onPress(): void;
}

export function AuthorizeButton({ warning, isPayment, isWaiting, onPress }: Props) {
  const translate = useTranslation();
  // A site can call itself "Cancel this payment?", and its name is the largest text on the sheet.
  const title = translate(isPayment ? 'send.sendNow' : 'signingRequest.authorize');
  return (
    <View style={styles.footer} testID="AuthorizeButton_wrapper">
      {warning && <VerifyInfoBox {...warning} />}
      {/* A site chooses when its sheet appears, and a touch that was meant for something else must not sign. The time
          starts again with the fee: people press the button while it waits, and would sign a fee that they have not read. */}
      <EarlyTouchGuard key={String(isWaiting)}>
        <Button
          title={title}
          onPress={onPress}
          disabled={isWaiting}
          textStyle={styles.title}
          testID="AuthorizeButton_button"
        />
      </EarlyTouchGuard>
    </View>
  );
}

const styles = StyleSheet.create({
  footer: {
    gap: MetricsSizes.regular,
    paddingTop: MetricsSizes.regular,
    paddingHorizontal: MetricsSizes.medium,
    marginBottom: layoutHelper.getSafeAreaBottomMargin(),
    backgroundColor: Colors.white,
  },
  title: { fontSize: FontSize.medium },
});
