import { useFocusEffect, useNavigation } from '@react-navigation/native';
import { useCallback, useEffect } from 'react';
import { ActivityIndicator, LogBox, StyleSheet, View } from 'react-native';
import { NorvixLogoIcon } from '@/components/Icons/NorvixLogoIcon';
import { BlurredCirclesBackground } from '@/components/UI/BlurredCirclesBackground';
import { Text } from '@/components/UI/Text';
import { useAppStateChange } from '@/hooks/useAppStateChange';
import { useEvent } from '@/hooks/useEvent';
import { useStatusBar } from '@/hooks/useStatusBar';
import { ONE_MINUTE } from '@/lib/time';
import { onBackButton } from '@/platform/input/backButton';
import { BOTTOM_INSET, STATUSBAR_HEIGHT } from '@/platform/layout/constants';
import { Colors, FontFamily, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import type { PinCodeNavigation, PinCodeRouteParams } from '@/types/pinCode';
import { Cells } from './Cells';
import { PinKeyboard } from './PinKeyboard';
import { TimeLeft } from './TimeLeft';
import { useBiometricPin } from './useBiometricPin';
import { useLockout } from './useLockout';
import { usePinEntry } from './usePinEntry';

// React Navigation warns that route params which are functions cannot be saved. The app never saves any.
LogBox.ignoreLogs(['Non-serializable']);

const PIN_LENGTH = 6;
const TEST_ID = 'PinCode';
/** A shorter absence, such as a look at a message, leaves the question for the PIN open. */
const LONG_ABSENCE = ONE_MINUTE;

/**
 * Asks for the PIN that protects the stored keys on Android. The caller has to close the screen.
 */
export function PinCodeScreen({
  onEnterSuccess,
  onBackPress,
  onClosed,
  isBiometricsEnabled = true,
}: PinCodeRouteParams) {
  useStatusBar('light-content');
  const navigation = useNavigation<PinCodeNavigation>();
  const translate = useTranslation();
  const { pinCode, changePin, submitPin, isProcessing, isPinSet, question, refusal } = usePinEntry(
    (pin) => onEnterSuccess?.(navigation, pin),
  );
  const lockoutMs = useLockout();
  // While a PIN is being checked it counts as a wrong one, which must not block the keypad yet.
  const isBlocked = isPinSet && lockoutMs > 0 && !isProcessing;
  useBiometricPin(isPinSet && isBiometricsEnabled, submitPin);
  useBackButton(onBackPress && (() => onBackPress(navigation)));
  // When a payment asks for the PIN, the page looks as it does when the app starts. Users who come back after a
  // while would type the PIN to open the app, and would make a payment that they had decided against.
  useAppStateChange((absence) => {
    if (absence > LONG_ABSENCE) onBackPress?.(navigation);
  });
  useEffect(() => onClosed, [onClosed]);

  return (
    <View style={styles.screen} testID={`${TEST_ID}-Wrapper`}>
      <BlurredCirclesBackground offset={1.3} />
      {/* While the keypad is blocked, the help below the cells needs this space on small phones. */}
      <View style={styles.logo}>{!isBlocked && <NorvixLogoIcon size={56} />}</View>
      {!isBlocked && (
        <View style={styles.spinner}>
          {isProcessing && <ActivityIndicator color={Colors.white} testID={`${TEST_ID}-Loader`} />}
        </View>
      )}
      <Text role="heading" style={styles.title} testID={`${TEST_ID}-Title`}>
        {translate(`titles.${question}`)}
      </Text>
      <View style={isBlocked && styles.blocked}>
        <Cells
          pinCode={pinCode}
          codeLength={PIN_LENGTH}
          isRefused={refusal !== undefined}
          testID={TEST_ID}
        />
      </View>
      <View style={styles.notice}>
        {refusal && (
          <Text role="alert" style={styles.refusal} testID={`${TEST_ID}-Refusal`}>
            {translate(`pinCode.${refusal}`)}
          </Text>
        )}
        {isBlocked && <TimeLeft interval={lockoutMs} testID={TEST_ID} />}
        {isBlocked && (
          // The page does not scroll, and the end warns of losing keys.
          <Text style={styles.help} maxFontSizeMultiplier={1.4}>
            {translate('pinCode.forgotten')}
          </Text>
        )}
      </View>
      <PinKeyboard
        pinCode={pinCode}
        codeLength={PIN_LENGTH}
        isEnteringBlocked={isBlocked}
        setPinCode={changePin}
        onFulfill={submitPin}
        testID={TEST_ID}
      />
    </View>
  );
}

function useBackButton(onBackPress?: () => void): void {
  const press = useEvent(() => {
    onBackPress?.();
    return onBackPress !== undefined;
  });
  useFocusEffect(useCallback(() => onBackButton(press), [press]));
}

const styles = StyleSheet.create({
  screen: {
    flex: 1,
    paddingTop: STATUSBAR_HEIGHT,
    paddingBottom: BOTTOM_INSET,
    overflow: 'hidden',
    backgroundColor: Colors.black,
  },
  logo: { flex: 1, alignItems: 'center', justifyContent: 'center', overflow: 'hidden' },
  spinner: { flexShrink: 1, height: 50, alignItems: 'center', justifyContent: 'center' },
  title: {
    marginBottom: MetricsSizes.large,
    fontFamily: FontFamily.inter.semiBold,
    fontSize: FontSize.large,
    lineHeight: LineHeight.extraLarge,
    textAlign: 'center',
    color: Colors.white,
  },
  blocked: { opacity: 0.4 },
  notice: {
    minHeight: 60,
    alignItems: 'center',
    justifyContent: 'center',
    paddingVertical: MetricsSizes.regular,
    paddingHorizontal: MetricsSizes.medium,
  },
  refusal: {
    fontSize: FontSize.regular,
    lineHeight: LineHeight.medium,
    textAlign: 'center',
    color: Colors.errorText,
  },
  help: {
    marginTop: MetricsSizes.small,
    fontSize: FontSize.small,
    lineHeight: LineHeight.medium,
    textAlign: 'center',
    color: Colors.white,
  },
});
