import type { ReactElement, ReactNode } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { Button } from '@/components/UI/Button';
import { ItemRow } from '@/components/UI/ItemRow';
import { Text } from '@/components/UI/Text';
import { Colors, FontFamily, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';

export interface StakingRowModel {
  title: string;
  icon: ReactElement;
  /** The amount in tokens, or undefined while it is not known. */
  subtitle?: ReactNode;
  /** The amount's value in the user's currency. */
  rightTitle?: string;
  onPress?: () => void;
  /** Whether the action that a press has started is still running. */
  isBusy?: boolean;
  /** Whether `onPress` belongs to a button below the row, and not to the row itself. */
  hasClaimButton?: boolean;
  hidden?: boolean;
}

export function StakingItemRow({ title, icon, subtitle, rightTitle, ...row }: StakingRowModel) {
  const translate = useTranslation();
  const { onPress, isBusy, hasClaimButton } = row;
  if (row.hidden) return null;
  return (
    <>
      <ItemRow
        iconSource={icon}
        title={title}
        titleIcon={
          isBusy && <ActivityIndicator size="small" color={Colors.black} style={styles.spinner} />
        }
        subtitle={subtitle ?? '-'}
        right={<Text style={styles.value}>{rightTitle ?? '-'}</Text>}
        onPressHandler={hasClaimButton ? undefined : onPress}
        leftTitleMultiline
        leftSubtitleMultiline
        topRowMargin={false}
        textProps={besideSpinner}
        titleStyle={styles.title}
        leftSubtitleStyles={styles.subtitle}
        innerStyles={hasClaimButton && styles.withoutBorder}
      />
      {hasClaimButton && onPress && (
        <View style={styles.claim}>
          <Button
            title={translate('buttons.claimRewards')}
            onPress={onPress}
            testID="claim-button"
          />
        </View>
      )}
    </>
  );
}

/** Makes the title only as wide as its words, so that the spinner follows right after them. */
const besideSpinner = { leftTitle: { style: { flexGrow: 0, flexBasis: 'auto' } } } as const;

const medium = { fontFamily: FontFamily.inter.medium, fontSize: FontSize.small };

const styles = StyleSheet.create({
  title: medium,
  subtitle: { fontSize: FontSize.tiny, lineHeight: LineHeight.normal },
  value: { ...medium, marginLeft: MetricsSizes.small, color: Colors.eerieBlack },
  spinner: { marginLeft: MetricsSizes.tiny, transform: [{ scale: 0.8 }] },
  withoutBorder: { borderBottomWidth: 0 },
  claim: {
    marginHorizontal: MetricsSizes.large,
    paddingBottom: MetricsSizes.regular,
    borderBottomWidth: 1,
    borderBottomColor: Colors.whisper,
  },
});
