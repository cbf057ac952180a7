/*
 * Shows a screen for typing an amount, in light and dark. The keyboard receives the amount as a
 * string and hands back a changed one, which loses its leading zeros before it is stored.
 * Separators are added only for the display, so they never enter the value that the keyboard
 * edits.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '@/components/UI/Button';
import { Keyboard } from '@/components/UI/Keyboard';
import { Text } from '@/components/UI/Text';
import { formatAmountWithSeparator, removeLeadingZeros } from '@/lib/numbers/typedAmount';
import { Colors, FontFamily, FontSize } from '@/theme/theme';

export const fullScreen = true;

function AmountScreen({ isDark = false }: { isDark?: boolean }) {
  // This is a string because a number could not hold a half-typed amount: "1." and "1.50" would
  // lose their endings.
  const [amount, setAmount] = useState('0');
  // A copy of the amount at the last press. Typing on leaves the title of the button as it is
  // until the next press.
  const [sent, setSent] = useState('');
  // The button's theme is the opposite of the screen's, so a dark screen gets a light button.
  return (
    <View style={[styles.screen, isDark && styles.dark]}>
      <View style={styles.display}>
        <Text style={[styles.amount, isDark && styles.light]} numberOfLines={1} testID="Amount">
          {formatAmountWithSeparator(amount)}
        </Text>
      </View>
      <Keyboard
        light={isDark} // the keys, not the screen
        precision={2}
        value={amount}
        onValueChange={(value) => setAmount(removeLeadingZeros(value))}
      />
      <Button
        title={sent ? `Continued with ${sent}` : 'Continue'}
        theme={isDark ? 'light' : 'dark'}
        onPress={() => setSent(amount)}
        withEnterSubmit
        style={styles.button}
      />
    </View>
  );
}

export const Light = () => <AmountScreen />;
export const Dark = () => <AmountScreen isDark />;

const styles = StyleSheet.create({
  screen: { flex: 1 },
  dark: { backgroundColor: Colors.black },
  display: { flex: 1, justifyContent: 'center' },
  amount: {
    fontFamily: FontFamily.inter.bold,
    fontSize: FontSize.extraHuge,
    textAlign: 'center',
  },
  light: { color: Colors.white },
  button: { margin: 25 },
});
