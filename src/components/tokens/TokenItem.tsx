import type { ComponentProps } from 'react';
import { StyleSheet, View } from 'react-native';
import { SmallArrowRightIcon } from '@/components/Icons/SmallArrowRightIcon';
import { TavroIcon } from '@/components/Icons/TavroIcon';
import { ItemRow } from '@/components/UI/ItemRow';
import { defaultToken, imageAt } from '@/components/UI/imageSource';
import { appService } from '@/services/appService';
import { Colors, FontFamily, MetricsSizes } from '@/theme/theme';

interface Props
  extends Pick<
    ComponentProps<typeof ItemRow>,
    | 'rightTitle'
    | 'rightSubtitle'
    | 'titlePriority'
    | 'subtitlePriority'
    | 'onPressHandler'
    | 'innerStyles'
    | 'wrapperStyles'
    | 'containerStyle'
    | 'rightSubtitleStyles'
    | 'titleStyle'
    | 'leftSubtitleMultiline'
  > {
  iconurl?: string;
  title?: string;
  subtitle?: string;
  withRightArrow?: boolean;
  /** Whether the balance is zero, which is shown in grey. */
  isEmpty?: boolean;
}

function iconOf(url?: string) {
  if (url) return imageAt(url);
  return appService.wallet.isTavroWallet ? <TavroIcon size={40} /> : defaultToken;
}

/** A row for a token in a list. */
export const TokenItem = ({ iconurl, withRightArrow, isEmpty, titleStyle, ...row }: Props) => (
  <ItemRow
    {...row}
    iconSource={iconOf(iconurl)}
    fallbackSource={defaultToken}
    titleStyle={[styles.title, titleStyle]}
    rightTitleStyles={styles.title}
    rightWrapperStyles={[styles.amounts, isEmpty && styles.empty]}
    right={withRightArrow && arrow}
  />
);

const styles = StyleSheet.create({
  title: { fontFamily: FontFamily.inter.medium },
  // Digits of equal width make the amounts of several rows comparable.
  amounts: { fontVariant: ['tabular-nums'] },
  empty: { color: Colors.grey },
  arrow: { alignSelf: 'center', marginLeft: MetricsSizes.small },
});

const arrow = (
  <View style={styles.arrow}>
    <SmallArrowRightIcon color={Colors.philippineSilver} />
  </View>
);
