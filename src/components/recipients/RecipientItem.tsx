import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { SmallArrowRightIcon } from '@/components/Icons/SmallArrowRightIcon';
import { VerifiedIcon } from '@/components/Icons/VerifiedIcon';
import { MiddleEllipsisText } from '@/components/UI/MiddleEllipsisText';
import { PressArea } from '@/components/UI/PressArea';
import { Text } from '@/components/UI/Text';
import { wideFocusRing } from '@/platform/input/pressable';
import { formatNVXAccount } from '@/services/accounts/accountNames';
import { appService } from '@/services/appService';
import { formatRecipientAccountByChain } from '@/services/recipients/recipientText';
import { Colors, FontFamily, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { NORVIX_CHAIN_NAME } from '@/types/chains';
import type { Recipient } from '@/types/sendRoutes';
import { RecipientAvatar } from './RecipientAvatar';

interface Props {
  recipient: Recipient;
  /** The recipient's chain. Only recipients on Norvix have an avatar. */
  chain: string;
  onPress: (recipient: Recipient) => void;
}

export const RecipientItem = memo(function RecipientItem({ recipient, chain, onPress }: Props) {
  const { acc, name, verified } = recipient;
  return (
    <PressArea
      onPress={() => onPress(recipient)}
      style={styles.row}
      {...wideFocusRing}
      testID={`RecipientItem-${acc}`}
    >
      {chain === NORVIX_CHAIN_NAME && <RecipientAvatar recipient={recipient} size={40} />}
      <View style={styles.texts}>
        <View style={styles.line}>
          <View style={styles.shrinking}>
            {name ? (
              <Text numberOfLines={1} style={styles.name}>
                {name}
              </Text>
            ) : (
              <MiddleEllipsisText style={styles.name}>
                {formatRecipientAccountByChain(recipient, appService.wallet.chainName)}
              </MiddleEllipsisText>
            )}
          </View>
          {verified ? <VerifiedIcon /> : null}
        </View>
        {name ? <Text style={styles.account}>{formatNVXAccount(acc)}</Text> : null}
      </View>
      <SmallArrowRightIcon color={Colors.philippineSilver} />
    </PressArea>
  );
});

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: MetricsSizes.regular,
    paddingVertical: MetricsSizes.medium,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: Colors.whisper,
  },
  texts: { flex: 1, minWidth: 0 },
  line: { flexDirection: 'row', alignItems: 'center', gap: MetricsSizes.tiny },
  shrinking: { flexShrink: 1, minWidth: 0 },
  name: {
    textAlign: 'left',
    fontFamily: FontFamily.inter.medium,
    fontSize: FontSize.regular,
    lineHeight: LineHeight.medium,
  },
  account: {
    textAlign: 'left',
    fontSize: FontSize.small,
    lineHeight: LineHeight.medium,
    color: Colors.grey,
  },
});
