import { useEffect, useMemo } from 'react';
import { StatusBar, StyleSheet, View } from 'react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { Provider } from 'react-redux';
import { OverlayHost } from '@/components/UI/overlay/OverlayHost';
import { AppContext } from '@/hooks/useAppContext';
import { onBackButton } from '@/platform/input/backButton';
import { GestureRoot } from '@/platform/input/GestureRoot';
import { applyKeyRules } from '@/platform/input/keyRules';
import { scrollFromMargins } from '@/platform/input/mouseWheel';
import { BOTTOM_INSET, TOP_INSET, W_HEIGHT, W_WIDTH } from '@/platform/layout/constants';
import { loadFonts } from '@/platform/layout/fonts';
import { MAX_WEB_WIDTH } from '@/platform/layout/layoutHelper';
import { PhoneInsets } from '@/platform/layout/PhoneInsets';
import { TextMeasurer } from '@/platform/layout/textWidth';
import { inBrowser } from '@/platform/target';
import { SplashScreen } from '@/screens/splash/SplashScreen';
import { navigationRef } from '@/services/navigation';
import { startReporting } from '@/services/reporting/startReporting';
import { detectLoginRequest } from '@/services/web/loginWindow';
import { ErrorBoundary } from './ErrorBoundary';
import { readLaunchLink, receiveLinks } from './incomingLinks';
import { LazyNotifications } from './LazyNotifications';
import { RootNavigator } from './RootNavigator';
import { startEarly } from './startup';
import { useInitApp } from './useInitApp';
import { Web3ModalContextProvider } from './Web3ModalContextProvider';

// The first render does not wait for the fonts, because the splash screen has no text.
loadFonts();
StatusBar.setBarStyle('light-content');
const removeReportingListeners = startReporting();
detectLoginRequest();
receiveLinks();
// A phone may run the bundle long before the app is shown, so only the browser starts early.
if (inBrowser) startEarly();

/**
 * On phones the navigator handles the back button itself. The simulated phone in the browser needs
 * this listener.
 */
const listenToBackButton = () =>
  inBrowser
    ? onBackButton(() => {
        if (!navigationRef.isReady() || !navigationRef.canGoBack()) return false;
        navigationRef.goBack();
        return true;
      })
    : undefined;

/** Without these initial metrics the page would stay black until the system has measured it again. */
const initialMetrics = {
  frame: { x: 0, y: 0, width: W_WIDTH, height: W_HEIGHT },
  insets: { top: TOP_INSET, right: 0, bottom: BOTTOM_INSET, left: 0 },
};

export function App() {
  const {
    store,
    isDataLoaded,
    initialRoute,
    initialTab,
    initialTabParams,
    resetAppStateWithNewChain,
    switchChain,
    setAppState,
  } = useInitApp();
  useEffect(() => removeReportingListeners, []);
  useEffect(() => void readLaunchLink(), []);
  useEffect(listenToBackButton, []);
  useEffect(applyKeyRules, []);
  const context = useMemo(
    () => ({
      isDataLoaded,
      initialTab,
      initialTabParams,
      resetAppStateWithNewChain,
      switchChain,
      setAppState,
    }),
    [
      isDataLoaded,
      initialTab,
      initialTabParams,
      resetAppStateWithNewChain,
      switchChain,
      setAppState,
    ],
  );

  return (
    <GestureRoot style={styles.root}>
      <SafeAreaProvider initialMetrics={initialMetrics}>
        <PhoneInsets>
          <View ref={scrollFromMargins} style={[styles.root, inBrowser && styles.column]}>
            <AppContext value={context}>
              <ErrorBoundary>
                <OverlayHost>
                  {store && (
                    <Provider store={store}>
                      <Web3ModalContextProvider>
                        <RootNavigator initialRoute={initialRoute} />
                      </Web3ModalContextProvider>
                    </Provider>
                  )}
                  {!isDataLoaded && <SplashScreen />}
                  <LazyNotifications hasAppStarted={isDataLoaded} />
                </OverlayHost>
              </ErrorBoundary>
            </AppContext>
            <TextMeasurer />
          </View>
        </PhoneInsets>
      </SafeAreaProvider>
    </GestureRoot>
  );
}

const styles = StyleSheet.create({
  root: { flex: 1 },
  column: { width: '100%', maxWidth: MAX_WEB_WIDTH, alignSelf: 'center', overflow: 'hidden' },
});
