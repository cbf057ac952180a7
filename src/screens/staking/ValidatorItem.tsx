import type { ReactElement } from 'react';
import { StyleSheet } from 'react-native';
import { ItemRow } from '@/components/UI/ItemRow';
import { buildCDNUrl, defaultUserAvatar, imageAt } from '@/components/UI/imageSource';
import { inPixels } from '@/platform/layout/pixels';
import { formatNVXAccount } from '@/services/accounts/accountNames';
import { Colors, FontFamily } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import type { Producer } from '@/types/staking';

interface Props {
  /** The producer. Without one the row asks the user to choose. */
  producer?: Producer;
  right: ReactElement;
  onPress?: () => void;
  testID: string;
}

/**
 * The row of a validator, which Norvix calls a producer. It is shown in a slot of the vote and in
 * the list to choose from.
 */
export function ValidatorItem({ producer, right, onPress, testID }: Props) {
  const translate = useTranslation();
  return (
    <ItemRow
      iconSource={
        producer?.logo ? imageAt(buildCDNUrl(producer.logo, inPixels(50))) : defaultUserAvatar
      }
      fallbackSource={defaultUserAvatar}
      title={producer ? producer.candidate_name || producer.owner : translate('titles.selectOne')}
      subtitle={formatNVXAccount(producer?.owner)}
      right={right}
      onPressHandler={onPress}
      wrapperStyles={styles.wrapper}
      innerStyles={styles.inner}
      iconStyle={!producer && styles.emptyIcon}
      titleStyle={producer ? styles.title : styles.emptyTitle}
      leftSubtitleStyles={styles.subtitle}
      topRowMargin={false}
      testID={testID}
    />
  );
}

const styles = StyleSheet.create({
  wrapper: { backgroundColor: Colors.transparent },
  inner: { borderBottomColor: Colors.darkCharcoalGray },
  title: { fontFamily: FontFamily.inter.medium, color: Colors.white },
  emptyTitle: { color: Colors.nickel },
  emptyIcon: { opacity: 0.25 },
  subtitle: { color: Colors.nickel },
});
