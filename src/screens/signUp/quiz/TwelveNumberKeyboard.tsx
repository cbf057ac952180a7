/*
 * Draws twelve number keys that report a position in the phrase, each with a haptic tap.
 */
import { View } from 'react-native';
import { keypadStyles } from '@/components/UI/Keyboard';
import { PressArea } from '@/components/UI/PressArea';
import { Text } from '@/components/UI/Text';
import { haptics } from '@/platform/device/haptics';

/**
 * Counts from 1 to 12, as the user does. `submitAnswer` subtracts 1, so key 12 reads `words[11]`.
 */
const NUMBERS = Array.from({ length: 12 }, (_, i) => i + 1);

interface Props {
  onPress(number: number): void;
  /**
   * Set once the quiz has failed, when further answers would be ignored anyway.
   */
  disabled: boolean;
}

export const TwelveNumberKeyboard = ({ onPress, disabled }: Props) => (
  <View style={keypadStyles.keypad}>
    {NUMBERS.map((number) => (
      <PressArea
        key={number}
        onPress={() => {
          haptics.mediumImpact();
          onPress(number);
        }}
        disabled={disabled}
        style={keypadStyles.key}
        testID={`SelectAmount-KeyboardButton-${number}`}
      >
        <Text style={[keypadStyles.label, keypadStyles.light]} maxFontSizeMultiplier={1.4}>
          {String(number)}
        </Text>
      </PressArea>
    ))}
  </View>
);
