import { NavigationContainer } from '@react-navigation/native';
import { render, renderHook, screen, waitFor } from '@testing-library/react';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { Provider } from 'react-redux';
import { expect, onTestFinished, test } from 'vitest';
import { OverlayHost } from '@/components/UI/overlay/OverlayHost';
import { AppContext } from '@/hooks/useAppContext';
import { navigationRef } from '@/services/navigation';
import type { MainScreenProps } from '@/types/routes';
import { MainContextProvider } from './mainContext';
import { TabNavigator } from './TabNavigator';
import { useInitApp } from './useInitApp';

const START_TIMEOUT = { timeout: 30_000 };
const initialMetrics = {
  frame: { x: 0, y: 0, width: 420, height: 800 },
  insets: { top: 0, right: 0, bottom: 0, left: 0 },
};

test('only the initial tab gets the initial params', async () => {
  const { result } = renderHook(useInitApp);
  const store = await waitFor(
    () => result.current.store ?? Promise.reject(new Error('The app has not started')),
    START_TIMEOUT,
  );
  onTestFinished(() => result.current.persistor?.stop());

  const initialTabParams = { screen: 'ContactUs' };
  render(
    <SafeAreaProvider initialMetrics={initialMetrics}>
      <AppContext value={{ ...result.current, initialTab: 'Settings', initialTabParams }}>
        <Provider store={store}>
          <NavigationContainer ref={navigationRef}>
            <MainContextProvider openSigningRequestModal={() => {}}>
              <OverlayHost>
                <TabNavigator {...({} as MainScreenProps<'MainTab'>)} />
              </OverlayHost>
            </MainContextProvider>
          </NavigationContainer>
        </Provider>
      </AppContext>
    </SafeAreaProvider>,
  );

  await screen.findByText('Contact us Screen', {}, START_TIMEOUT);
  const withParams = navigationRef.getRootState()?.routes.filter(({ params }) => params);
  expect(withParams?.map(({ name }) => name)).toEqual(['Settings']);
});
