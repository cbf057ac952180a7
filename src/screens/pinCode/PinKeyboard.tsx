import { memo, useEffect, useLayoutEffect } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { getKeyboardItems, type KeyboardItem, keyName } from '@/components/UI/keyboardItems';
import { PressArea } from '@/components/UI/PressArea';
import { Text } from '@/components/UI/Text';
import { useEvent } from '@/hooks/useEvent';
import { useLatestValue } from '@/hooks/useLatestValue';
import { useReceivesKeyPresses } from '@/hooks/useReceivesKeyPresses';
import { haptics } from '@/platform/device/haptics';
import { keyProps } from '@/platform/input/keyProps';
import { onKeyPressed } from '@/platform/input/pageKeys';
import { BOTTOM_INSET, STATUSBAR_HEIGHT } from '@/platform/layout/constants';
import { moveBottomToasts } from '@/services/feedback/toast';
import { Colors, FontFamily, FontSize } from '@/theme/theme';

interface Props {
  /** The digits typed so far, which the parent component holds. */
  pinCode: string;
  codeLength: number;
  /** Whether all keys are disabled. */
  isEnteringBlocked: boolean;
  setPinCode: (pin: string) => void;
  /** Receives the whole PIN when its last digit is pressed. */
  onFulfill: (pin: string) => void;
  testID: string;
}

/** `true` makes the icon of the backspace key white, because the screen is black. */
const items = getKeyboardItems(true);

/** The keypad for the PIN. In the browser the computer's keyboard works, too. */
export function PinKeyboard({
  pinCode,
  codeLength,
  isEnteringBlocked,
  setPinCode,
  onFulfill,
  testID,
}: Props) {
  const [latest, change] = useLatestValue(pinCode, setPinCode);
  const press = useEvent(({ type, amount }: KeyboardItem) => {
    if (isEnteringBlocked) return;
    const typed = latest.current;
    if (type === 'backspace' && typed) change(typed.slice(0, -1));
    if (type !== 'number' || typed.length >= codeLength) return;
    haptics.vibrate(50);
    const pin = `${typed}${amount}`;
    change(pin);
    if (pin.length === codeLength) onFulfill(pin);
  });

  const receivesKeyPresses = useReceivesKeyPresses();
  // The listener has to exist before the screen is visible, because people begin to type at once.
  useLayoutEffect(() => {
    if (!receivesKeyPresses) return;
    return onKeyPressed((key) => {
      const item = items.find(({ webKeyEquivalents }) => webKeyEquivalents.includes(key));
      if (item) press(item);
    });
  }, [receivesKeyPresses, press]);
  useEffect(() => (receivesKeyPresses ? moveBottomToasts('top') : undefined), [receivesKeyPresses]);

  // In a split screen the window gets lower while the app runs, and the page does not scroll.
  const { height } = useWindowDimensions();
  const name = `${testID}-Keyboard`;
  return (
    <View style={[styles.keypad, isEnteringBlocked && styles.blocked]} testID={name}>
      <Keys
        isDisabled={isEnteringBlocked}
        keyHeight={(height - STATUSBAR_HEIGHT - BOTTOM_INSET) * 0.125}
        press={press}
        testID={testID}
      />
    </View>
  );
}

interface KeysProps {
  isDisabled: boolean;
  keyHeight: number;
  press: (item: KeyboardItem) => void;
  testID: string;
}

/** The keys are memoized, so that they do not render again for each digit. */
const Keys = memo(function Keys({ isDisabled, keyHeight, press, testID }: KeysProps) {
  const keyStyle = [styles.key, { height: keyHeight }];
  return items.map((item) => {
    const id = `${testID}-KeyboardButton-${item.amount || item.type}`;
    // A PIN has no dot, so the place of that key stays empty.
    if (item.type === 'dot') return <View key={id} style={keyStyle} testID={id} />;
    return (
      <PressArea
        key={id}
        {...keyProps(() => press(item))}
        disabled={isDisabled}
        style={keyStyle}
        aria-label={keyName(item)}
        testID={id}
      >
        {typeof item.icon === 'string' ? (
          <Text style={styles.label} maxFontSizeMultiplier={1.4}>
            {item.icon}
          </Text>
        ) : (
          item.icon
        )}
      </PressArea>
    );
  });
});

const styles = StyleSheet.create({
  keypad: { flexDirection: 'row', flexWrap: 'wrap' },
  blocked: { opacity: 0.2 },
  key: {
    flexGrow: 1,
    flexBasis: '30%', // Only three keys fit in a row.
    alignItems: 'center',
    justifyContent: 'center',
    outlineOffset: -12,
  },
  label: {
    fontFamily: FontFamily.inter.medium,
    fontSize: FontSize.extraLarge,
    color: Colors.white,
  },
});
