import { StyleSheet, View } from 'react-native';
import { BigCrossIcon } from '@/components/Icons/BigCrossIcon';
import { Button } from '@/components/UI/Button';
import { Text } from '@/components/UI/Text';
import { useStatusBar } from '@/hooks/useStatusBar';
import { exitApp } from '@/platform/device/app';
import { W_HEIGHT } from '@/platform/layout/constants';
import { layoutHelper } from '@/platform/layout/layoutHelper';
import { target } from '@/platform/target';
import { Colors, FontFamily, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';

/** Tells users that the wallet may not be used in their country. */
export function AccessDeniedScreen() {
  useStatusBar('dark-content');
  const translate = useTranslation();
  return (
    <View style={styles.page}>
      <View style={styles.content} testID="AccessDeniedScreen-Wrapper">
        <BigCrossIcon />
        <Text role="heading" style={styles.title}>
          {translate('titles.OFACCountry')}
        </Text>
        <Text style={styles.description}>{translate('descriptions.OFACCountry')}</Text>
      </View>
      {target !== 'web' && (
        <Button
          title={translate('buttons.close')}
          onPress={exitApp}
          testID="AccessDeniedScreen-Button"
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  page: {
    flex: 1,
    paddingHorizontal: MetricsSizes.medium,
    paddingBottom: layoutHelper.getSafeAreaBottomMargin(),
    backgroundColor: Colors.white,
  },
  content: { flex: 1, alignItems: 'center', paddingTop: W_HEIGHT * 0.35 },
  title: {
    marginTop: MetricsSizes.large,
    textAlign: 'center',
    fontFamily: FontFamily.inter.semiBold,
    fontSize: FontSize.large,
    color: Colors.black,
  },
  description: {
    marginTop: MetricsSizes.small,
    textAlign: 'center',
    fontSize: FontSize.regular,
    lineHeight: LineHeight.large,
    color: Colors.gray52,
  },
});
