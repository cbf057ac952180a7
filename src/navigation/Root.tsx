import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { SafeAreaListener } from 'react-native-safe-area-context';
import { windowAtStart } from '@/platform/layout/windowAtStart';
import { Colors } from '@/theme/theme';
import { App } from './App';

/**
 * A phone can run this code before it has laid out the window. The app's sizes are computed only once, from the window's
 * insets, so the app must not be loaded earlier: Metro runs `App` at its first use, which is the first render of it. The
 * listener is called when its view is first laid out, even if all insets are 0.
 */
export function Root() {
  const [isLaidOut, setLaidOut] = useState(windowAtStart.insets !== undefined);
  if (isLaidOut) return <App />;
  return (
    <SafeAreaListener
      onChange={({ insets }) => {
        windowAtStart.insets = insets;
        setLaidOut(true);
      }}
      style={styles.black}
    />
  );
}

const styles = StyleSheet.create({ black: { backgroundColor: Colors.black } });
