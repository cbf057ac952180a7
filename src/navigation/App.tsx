import { StyleSheet, View } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { loadFonts } from '@/platform/fonts';
import { MAX_WEB_WIDTH } from '@/platform/layout/layoutHelper';
import { inBrowser } from '@/platform/target';
import { TextMeasurer } from '@/platform/textWidth';
import { SplashScreen } from '@/screens/splash/SplashScreen';

// The splash screen needs no text, so that the first picture does not wait for fonts.
loadFonts();

export function App() {
  return (
    <GestureHandlerRootView style={styles.root}>
      <SafeAreaProvider>
        <View style={[styles.root, inBrowser && styles.column]}>
          <SplashScreen />
          <TextMeasurer />
        </View>
      </SafeAreaProvider>
    </GestureHandlerRootView>
  );
}

const styles = StyleSheet.create({
  root: { flex: 1 },
  column: { width: '100%', maxWidth: MAX_WEB_WIDTH, alignSelf: 'center', overflow: 'hidden' },
});
