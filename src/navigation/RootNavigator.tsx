import { DefaultTheme, NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { memo, useState } from 'react';
import { OverlayHost } from '@/components/UI/overlay/OverlayHost';
import { inBrowser, target } from '@/platform/target';
import { AccessDeniedScreen } from '@/screens/accessDenied/AccessDeniedScreen';
import { GetStartedScreen } from '@/screens/entry/GetStartedScreen';
import { StartScreen } from '@/screens/entry/StartScreen';
import { currentAuthSelector } from '@/services/accounts/accountSelectors';
import { appService } from '@/services/appService';
import { navigationRef } from '@/services/navigation';
import { bugReporter } from '@/services/reporting/bugReporter';
import { useSelector } from '@/store/hooks';
import { Colors } from '@/theme/theme';
import { PAGE_TITLE } from '@/types/appNames';
import type { RootRoutes } from '@/types/routes';
import { EScreens } from '@/types/screens';
import { backFromEdge, pageLayout } from './pageLayout';
import { rootScreens } from './rootScreens';
import { usePostInitApp } from './usePostInitApp';
import { linking, linkingAfterStart } from './webPaths';

const Stack = createNativeStackNavigator<RootRoutes>();

function getInitialScreen(isSignedIn: boolean): keyof RootRoutes {
  if (isSignedIn) return EScreens.Main;
  const skipsIntroduction = target !== 'web' || appService.settingsManager.isGettingStartedShown;
  return skipsIntroduction ? EScreens.Start : EScreens.GetStarted;
}

/** Returns the routes of the first state. The last one is shown; Back leads to those before it. */
function generateNavigationRoutes(name: keyof RootRoutes): (keyof RootRoutes)[] {
  const { AccessDenied, GetStarted, Start } = EScreens;
  const introduction = target === 'web' ? [GetStarted] : [];
  if (name === AccessDenied || name === GetStarted) return [name];
  return name === Start ? [...introduction, Start] : [...introduction, Start, name];
}

function createNavigationState(initialRoute?: keyof RootRoutes) {
  if (!initialRoute) return undefined;
  const routes = generateNavigationRoutes(initialRoute).map((name) => ({ name }));
  return { index: routes.length - 1, routes };
}

const theme = { ...DefaultTheme, colors: { ...DefaultTheme.colors, background: Colors.black } };
/** In the browser the navigator would load the code of its own header even to hide it. */
const withoutHeader = {
  ...backFromEdge,
  headerShown: false,
  ...(inBrowser && { header: () => null }),
};
const documentTitle = { formatter: () => PAGE_TITLE };

/** Reports the name of the current screen without its params, which may hold a phrase or a PIN. */
const reportScreen = () => bugReporter.logEvent(navigationRef.getCurrentRoute()?.name ?? '');

interface Props {
  initialRoute?: keyof RootRoutes;
}

export const RootNavigator = (props: Props) => <RootStack {...props} {...usePostInitApp()} />;

/**
 * `RootNavigator` renders again when the splash screen disappears. This component is separate and
 * memoised, so that the routes do not render again with it.
 */
const RootStack = memo(function RootStack({
  initialRoute,
  handleNavReady,
  isAccessDenied,
}: Props & ReturnType<typeof usePostInitApp>) {
  const isSignedIn = useSelector((state) => Boolean(currentAuthSelector(state)));
  const [initialState] = useState(() => createNavigationState(initialRoute));
  return (
    <NavigationContainer
      ref={navigationRef}
      initialState={initialState}
      onReady={handleNavReady}
      onStateChange={reportScreen}
      linking={initialState ? linkingAfterStart : linking}
      documentTitle={documentTitle}
      theme={theme}
    >
      <OverlayHost>
        <Stack.Navigator
          initialRouteName={isAccessDenied ? EScreens.AccessDenied : getInitialScreen(isSignedIn)}
          screenOptions={withoutHeader}
          screenLayout={pageLayout}
        >
          {/* In a blocked country the other routes do not exist, so nothing can open them. */}
          {!isAccessDenied && (
            <>
              {/* Metro runs an imported module at its first use: with `getComponent`, when the page is shown. */}
              <Stack.Screen name={EScreens.GetStarted} getComponent={() => GetStartedScreen} />
              <Stack.Screen name={EScreens.Start} getComponent={() => StartScreen} />
              <Stack.Screen name={EScreens.NewAccount} component={rootScreens.NewAccount} />
              <Stack.Screen name={EScreens.ImportAccount} component={rootScreens.ImportAccount} />
              <Stack.Screen name={EScreens.Main} component={rootScreens.Main} />
            </>
          )}
          <Stack.Screen name={EScreens.AccessDenied} getComponent={() => AccessDeniedScreen} />
        </Stack.Navigator>
      </OverlayHost>
    </NavigationContainer>
  );
});
