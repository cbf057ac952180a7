import { Children, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { RecipientAvatar } from '@/components/recipients/RecipientAvatar';
import { MiddleEllipsisText } from '@/components/UI/MiddleEllipsisText';
import { Text } from '@/components/UI/Text';
import { appService } from '@/services/appService';
import { formatRecipientAccountByChain } from '@/services/recipients/recipientText';
import { Colors, FontFamily, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import type { Recipient } from '@/types/sendRoutes';

/** The box with the details of a payment on the confirmation screen. */
export const DetailRows = ({ children }: { children: ReactNode }) => (
  <View style={styles.box}>
    {Children.map(Children.toArray(children), (row, index) => (
      <View style={index > 0 && styles.separated}>{row}</View>
    ))}
  </View>
);

interface RowProps {
  label: string;
  /** Lets values wrap to a second line instead of being shortened. */
  wraps?: boolean;
  children: ReactNode;
}

export const DetailRow = ({ label, wraps, children }: RowProps) => (
  <View style={styles.row}>
    <Text style={styles.label}>{`${label}:`}</Text>
    <View style={[styles.values, wraps && styles.wrapping]}>{children}</View>
  </View>
);

export const DetailText = ({ children }: { children: string }) => (
  <View style={styles.shrinking}>
    <MiddleEllipsisText style={styles.value}>{children}</MiddleEllipsisText>
  </View>
);

/** The number of characters that fit beside the label on the narrowest phone. */
const MAX_LINE_LENGTH = 23;

/** Splits an address into lines of equal length, so that no line has only one character. */
function splitAddress(address: string): string[] {
  const count = Math.ceil(address.length / MAX_LINE_LENGTH);
  const length = Math.ceil(address.length / count);
  return Array.from({ length: count }, (_, i) => address.slice(i * length, (i + 1) * length));
}

/** Shows the whole address, since it is cheap to create another one with the same beginning and end. */
export function RecipientRow(props: { recipient: Recipient; hasAvatar: boolean }) {
  const { recipient, hasAvatar } = props;
  const name = recipient.name?.trim();
  const account = formatRecipientAccountByChain(recipient, appService.wallet.chainName);
  return (
    <DetailRow label={useTranslation()('send.to')}>
      <View style={[styles.shrinking, styles.lines]}>
        {name ? <MiddleEllipsisText style={styles.value}>{name}</MiddleEllipsisText> : null}
        {splitAddress(account).map((line, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the lines never change their order
          <Text key={index} style={[name ? styles.account : styles.value, styles.line]}>
            {line}
          </Text>
        ))}
      </View>
      {hasAvatar && <RecipientAvatar recipient={recipient} size={24} />}
    </DetailRow>
  );
}

const styles = StyleSheet.create({
  box: {
    paddingHorizontal: MetricsSizes.regular,
    borderWidth: 1,
    borderRadius: 8,
    borderColor: Colors.whisper,
  },
  separated: { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: Colors.whisper },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: MetricsSizes.small,
    minHeight: 56,
    paddingVertical: MetricsSizes.small,
  },
  label: { fontSize: FontSize.small, color: Colors.grey },
  values: {
    flex: 1,
    minWidth: 0,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'flex-end',
    gap: MetricsSizes.small,
  },
  wrapping: { flexWrap: 'wrap', rowGap: 0 },
  shrinking: { flexShrink: 1, minWidth: 0 },
  lines: { alignItems: 'flex-end' },
  // Without a limit, browsers do not wrap a long line, and large text would hide the beginning of the address.
  line: { maxWidth: '100%', textAlign: 'right' },
  value: {
    fontFamily: FontFamily.inter.medium,
    fontSize: FontSize.small,
    lineHeight: LineHeight.medium,
  },
  account: { fontSize: FontSize.tiny, lineHeight: LineHeight.regular, color: Colors.grey },
});
