/*
 * Asks for the camera permission each time the tab gains focus, then mounts the scanner and passes
 * what it reads to the code handler. A denial closes the screen instead. Until the camera runs, a
 * logo lies over the black background, and it fades out afterwards.
 */
import { useFocusEffect, useIsFocused } from '@react-navigation/native';
import { useCallback, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, {
  useAnimatedStyle,
  useSharedValue,
  withDelay,
  withTiming,
} from 'react-native-reanimated';
import { CodeScanner } from '@/components/scanner/CodeScanner';
import { useCodeHandler } from '@/components/scanner/useCodeHandler';
import { LogoAnimation } from '@/components/UI/LogoAnimation';
import { useEvent } from '@/hooks/useEvent';
import { signingRequestDataSelector, useMainContextSelector } from '@/hooks/useMainContext';
import { usePermission } from '@/hooks/usePermission';
import { useStatusBar } from '@/hooks/useStatusBar';
import { W_HEIGHT } from '@/platform/layout/constants';
import { Colors } from '@/theme/theme';
import type { TabScreenProps } from '@/types/routes';
import { useQRCodeScanner } from './useQRCodeScanner';

/** The tab that scans all kinds of codes. The camera runs only while the tab is in front. */
export function ScannerScreen({ navigation }: TabScreenProps<'Scanner'>) {
  useStatusBar('light-content');
  const { processQRCodeString, closeScanner } = useQRCodeScanner(navigation);
  // Codes are not accepted while the main context holds a signing request, although the camera may
  // still be running.
  const acceptsCodes = useMainContextSelector(signingRequestDataSelector) === undefined;
  const onCode = useCodeHandler(processQRCodeString, acceptsCodes);

  const { camera } = usePermission();
  const [isGranted, setGranted] = useState(false);
  const onDenied = useEvent(closeScanner);
  // The check runs again on every focus, and also if one of the dependencies changes, so both need
  // a stable identity. `void` drops the result, because a focus effect may return nothing but a
  // cleanup function.
  useFocusEffect(
    useCallback(
      () => void camera.checkWithRequest(onDenied, () => setGranted(true)),
      [camera, onDenied],
    ),
  );
  const isFocused = useIsFocused();
  // `isGranted` stays true after the first grant, so the focus has to be checked as well to stop
  // the camera when the user leaves the tab.
  const isRunning = isGranted && isFocused;

  return (
    <View style={styles.screen} testID="Scanner">
      {isRunning && <CodeScanner onCode={onCode} />}
      {isFocused && <Logo isFading={isRunning} />}
    </View>
  );
}

/** Covers the screen while the camera starts. */
function Logo({ isFading }: { isFading: boolean }) {
  const opacity = useSharedValue(1);
  useEffect(() => {
    // The logo stays opaque for 500 ms and fades for 300 ms, so it is gone after 800 ms. It
    // unmounts when the tab loses focus, and each visit starts at full opacity again.
    if (isFading) opacity.set(withDelay(500, withTiming(0, { duration: 300 })));
  }, [isFading, opacity]);
  const fading = useAnimatedStyle(() => ({ opacity: opacity.get() }));
  return (
    <Animated.View style={[styles.overlay, fading]} testID="SplashIcon">
      <View style={styles.box}>
        <LogoAnimation style={styles.logo} />
      </View>
    </Animated.View>
  );
}

/**
 * The faded overlay remains mounted, and `pointerEvents: 'none'` lets touches through to the
 * scanner.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: Colors.black },
  overlay: {
    ...StyleSheet.absoluteFill,
    top: W_HEIGHT * 0.35,
    alignItems: 'center',
    pointerEvents: 'none',
  },
  box: { overflow: 'hidden', borderRadius: 16, backgroundColor: Colors.aestheticBlack },
  logo: { width: 120 },
});
