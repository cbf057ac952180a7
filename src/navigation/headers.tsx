import { useNavigation } from '@react-navigation/native';
import type { NativeStackNavigationOptions } from '@react-navigation/native-stack';
import type { ReactElement } from 'react';
import { StyleSheet, View } from 'react-native';
import { CrossIcon } from '@/components/Icons/CrossIcon';
import { SmallArrowLeftIcon } from '@/components/Icons/SmallArrowLeftIcon';
import { BlurredCirclesBackground } from '@/components/UI/BlurredCirclesBackground';
import { ButtonIcon } from '@/components/UI/ButtonIcon';
import { HEADER_MIN_HEIGHT } from '@/platform/layout/constants';
import { inBrowser } from '@/platform/target';
import { safelyGoBack } from '@/services/navigation';
import { Colors, FontFamily, FontSize, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import { backFromEdge } from './pageLayout';

interface BackButtonProps {
  icon?: ReactElement;
  /** The button's name for screen readers, if not "Back". */
  label?: string;
}

export function BackButton({
  icon = <SmallArrowLeftIcon color={Colors.white} />,
  label,
}: BackButtonProps) {
  const translate = useTranslation();
  const navigation = useNavigation();
  return (
    <ButtonIcon
      icon={icon}
      onPress={safelyGoBack(navigation)}
      style={inBrowser && styles.besideEdge}
      accessibilityLabel={label ?? translate('screenReader.back')}
      testID="Header-BackButton"
    />
  );
}

/** Closes a flow that has slid up from below. Only the first screen of a flow has this button. */
export function CloseButton() {
  const translate = useTranslation();
  return (
    <BackButton icon={<CrossIcon color={Colors.white} />} label={translate('buttons.close')} />
  );
}

const titleFont = { fontFamily: FontFamily.inter.medium, fontSize: FontSize.medium };

/**
 * A black header with a white title and a back button, for pages that render no header themselves.
 */
export const blackHeader: NativeStackNavigationOptions = {
  ...backFromEdge,
  headerShown: true,
  headerTitleAlign: 'center',
  headerTintColor: Colors.white,
  headerTitleStyle: { ...titleFont, color: Colors.white },
  headerStyle: { backgroundColor: Colors.black },
  headerShadowVisible: false,
  headerBackVisible: false,
  headerLeft: () => <BackButton />,
  // From iOS 26 on, our white icons would otherwise lie on discs of light glass.
  headerLeftBackgroundVisible: false,
  headerRightBackgroundVisible: false,
};

export const whiteHeader: NativeStackNavigationOptions = {
  ...blackHeader,
  headerTintColor: Colors.black,
  headerTitleStyle: { ...titleFont, color: Colors.black },
  headerStyle: { backgroundColor: Colors.white },
  headerLeft: () => <BackButton icon={<SmallArrowLeftIcon color={Colors.black} />} />,
};

/** The black header with two faintly glowing, blurred circles in its background. */
export const blackHeaderWithGlow: NativeStackNavigationOptions = {
  ...blackHeader,
  headerBackground: () => (
    <View style={styles.background}>
      <BlurredCirclesBackground
        horizontalFlipped
        height={HEADER_MIN_HEIGHT}
        blurAmount={25}
        offset={3}
      />
    </View>
  ),
};

const styles = StyleSheet.create({
  besideEdge: { marginLeft: MetricsSizes.medium },
  background: { flex: 1, overflow: 'hidden', backgroundColor: Colors.black },
});
