import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { FromCorbantixIcon } from '@/components/Icons/FromCorbantixIcon';
import { BlurredCirclesBackground } from '@/components/UI/BlurredCirclesBackground';
import { LogoAnimation } from '@/components/UI/LogoAnimation';
import { W_WIDTH } from '@/platform/layout/constants';
import { Colors, MetricsSizes } from '@/theme/theme';

/** Covers everything until the wallet is ready to be used. */
export function SplashScreen({ iconStyle }: { iconStyle?: StyleProp<ViewStyle> }) {
  return (
    <SafeAreaView style={styles.wrapper} testID="SplashScreen-Wrapper">
      <BlurredCirclesBackground offset={1.3} />
      <View style={styles.content}>
        <LogoAnimation style={[styles.logo, iconStyle]} testID="SplashScreen-LottieView" />
        <FromCorbantixIcon style={styles.maker} />
      </View>
    </SafeAreaView>
  );
}

const styles = StyleSheet.create({
  wrapper: {
    ...StyleSheet.absoluteFill,
    zIndex: 1,
    overflow: 'hidden',
    backgroundColor: Colors.black,
  },
  content: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  logo: { width: W_WIDTH * 0.4 },
  maker: { position: 'absolute', bottom: MetricsSizes.small },
});
