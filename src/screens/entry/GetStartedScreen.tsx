import { useEffect } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { CorbantixIcon } from '@/components/Icons/CorbantixIcon';
import { NorvixLogoIcon } from '@/components/Icons/NorvixLogoIcon';
import { BlurredCirclesBackground } from '@/components/UI/BlurredCirclesBackground';
import { Button, EButtonTheme } from '@/components/UI/Button';
import { ProductName } from '@/components/UI/ProductName';
import { Text } from '@/components/UI/Text';
import { appService } from '@/services/appService';
import { Colors, FontFamily, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import type { RootScreenProps } from '@/types/routes';
import { EScreens } from '@/types/screens';
import { Gallery } from './introduction/Gallery';
import { StorePanel } from './introduction/StorePanel';
import { useSignOutOnFocus } from './useSignOutOnFocus';

/** The page that opens at the first visit to the web build. */
export function GetStartedScreen({ navigation }: RootScreenProps<'GetStarted'>) {
  const translate = useTranslation();
  useSignOutOnFocus(navigation);
  useEffect(() => {
    appService.settingsManager.setGettingStartedShown(true);
  }, []);
  return (
    <View style={styles.page}>
      <BlurredCirclesBackground horizontalFlipped blurAmount={45} offset={2} />
      <ScrollView contentContainerStyle={styles.content}>
        <View style={styles.name}>
          <NorvixLogoIcon size={47} />
          <ProductName size={FontSize.subHuge} />
        </View>
        <View role="heading">
          <Text style={styles.claim}>{translate('descriptions.secureCryptoWallet')}</Text>
          <Text style={styles.claim}>{translate('descriptions.forYourBrowser')}</Text>
        </View>
        <Gallery />
        <View style={styles.below}>
          <Button
            title={translate('buttons.getStarted')}
            theme={EButtonTheme.light}
            onPress={() => navigation.navigate(EScreens.Start)}
          />
          <StorePanel />
          <CorbantixIcon style={styles.maker} />
        </View>
      </ScrollView>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Colors.black },
  content: { gap: MetricsSizes.large, paddingVertical: MetricsSizes.large },
  name: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: MetricsSizes.small,
  },
  claim: {
    textAlign: 'center',
    fontFamily: FontFamily.inter.medium,
    fontSize: FontSize.larger,
    lineHeight: LineHeight.extraLarge,
    color: Colors.white,
  },
  below: { gap: MetricsSizes.large, paddingHorizontal: MetricsSizes.medium },
  maker: { alignSelf: 'center' },
});
