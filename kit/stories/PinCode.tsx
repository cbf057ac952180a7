/*
 * Shows the PIN pad when it accepts digits and when it is blocked. The code lives in PinPad: Cells
 * displays it, PinKeyboard changes it and receives refuse as the handler for a complete code.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ONE_MINUTE } from '@/lib/time';
import { Cells } from '@/screens/pinCode/Cells';
import { PinKeyboard } from '@/screens/pinCode/PinKeyboard';
import { TimeLeft } from '@/screens/pinCode/TimeLeft';
import { Colors } from '@/theme/theme';

export const fullScreen = true;

const LENGTH = 6;

/** A PIN pad that refuses every PIN. */
function PinPad({ blockedFor = 0 }: { blockedFor?: number }) {
  const [pinCode, setPinCode] = useState('');
  const [isRefused, setRefused] = useState(false);
  const refuse = () => {
    setPinCode('');
    setRefused(true);
  };
  // Refusing leaves the code empty and the mark set, so the mark stays until the next digit
  // arrives. Setting state during rendering makes React render again at once, before the cells are
  // drawn with a stale mark. The condition is false by then, which prevents a loop.
  if (isRefused && pinCode) setRefused(false);
  return (
    <View style={styles.screen}>
      <Cells pinCode={pinCode} codeLength={LENGTH} isRefused={isRefused} testID="PinCode" />
      {blockedFor > 0 && <TimeLeft interval={blockedFor} testID="PinCode" />}
      <PinKeyboard
        pinCode={pinCode}
        codeLength={LENGTH}
        isEnteringBlocked={blockedFor > 0}
        setPinCode={setPinCode}
        onFulfill={refuse}
        testID="PinCode"
      />
    </View>
  );
}

export const Open = () => <PinPad />;
/**
 * This is 2 hours and 5 minutes. Any value above 0 both shows the time left and blocks the keys.
 */
export const Blocked = () => <PinPad blockedFor={125 * ONE_MINUTE} />;

const styles = StyleSheet.create({
  screen: { flex: 1, justifyContent: 'flex-end', gap: 20, backgroundColor: Colors.black },
});
