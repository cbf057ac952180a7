import { StackActions } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { useEffect, useRef } from 'react';
import { OverlayHost } from '@/components/UI/overlay/OverlayHost';
import { wait } from '@/lib/wait';
import { target } from '@/platform/target';
import { keychainAccessService } from '@/repositories/keychain/keychainAccessService';
import { PinCodeScreen } from '@/screens/pinCode/PinCodeScreen';
import {
  SigningRequestModal,
  type SigningRequestModalHandle,
} from '@/screens/signingRequest/SigningRequestModal';
import { currentAuthSelector } from '@/services/accounts/accountSelectors';
import { logout } from '@/store/account/logout';
import { setAuthActionCreator } from '@/store/applicationStatus/actions';
import { useDispatch, useSelector } from '@/store/hooks';
import { Colors } from '@/theme/theme';
import type { PinCodeNavigation } from '@/types/pinCode';
import type { MainRoutes, RootScreenProps } from '@/types/routes';
import { EScreens } from '@/types/screens';
import { MainContextProvider } from './mainContext';
import { pageLayout } from './pageLayout';
import { TabNavigator } from './TabNavigator';

const Stack = createNativeStackNavigator<MainRoutes>();

/** The path "/auth" has an empty page: a request to sign is shown in the sheet above it. */
const AuthTransactionPage = () => null;

/**
 * The signed-in part of the app. On Android the PIN screen comes first, even right after the user
 * has signed in.
 */
export function MainStack({ route, navigation }: RootScreenProps<'Main'>) {
  const dispatch = useDispatch();
  const isSignedIn = useSelector((state) => Boolean(currentAuthSelector(state)));
  // After a log-out, the browser's Forward button leads back here.
  const hasLoggedOut = target === 'web' && !isSignedIn;
  useEffect(() => {
    if (hasLoggedOut) navigation.replace(EScreens.Start);
    // This marks the wallet as open. On phones the tabs do so, after the PIN. The web build does it
    // here, because it can show a request without the tabs.
    else if (target === 'web') dispatch(setAuthActionCreator(true));
  }, [hasLoggedOut, navigation, dispatch]);

  const openTabs = async (pinScreen: PinCodeNavigation) => {
    if (keychainAccessService.isPinCodeSet) {
      // Rendering the home screen would delay the request of the balances.
      await wait(0);
      return pinScreen.dispatch(StackActions.replace(EScreens.MainTab));
    }
    // A PIN is set only when a key is stored with it. Until then the PIN screen accepts any new PIN,
    // but there is no wallet to open: the user must log in first.
    await dispatch(logout());
    navigation.reset({ index: 0, routes: [{ name: EScreens.Start }] });
  };

  const onMainEnterSuccess = route.params?.onEnterSuccess;
  const sheet = useRef<SigningRequestModalHandle>(null);
  if (hasLoggedOut) return null;
  return (
    <MainContextProvider openSigningRequestModal={(request) => sheet.current?.open(request)}>
      <OverlayHost>
        <Stack.Navigator
          initialRouteName={target === 'android' ? EScreens.PinCode : EScreens.MainTab}
          screenOptions={{ headerShown: false, contentStyle: { backgroundColor: Colors.white } }}
          screenLayout={pageLayout}
        >
          <Stack.Screen name={EScreens.PinCode}>
            {({ route: { params } }) => (
              <PinCodeScreen
                {...params}
                onEnterSuccess={onMainEnterSuccess ?? params?.onEnterSuccess ?? openTabs}
              />
            )}
          </Stack.Screen>
          <Stack.Screen name={EScreens.MainTab} component={TabNavigator} />
          <Stack.Screen name={EScreens.AuthTransaction} component={AuthTransactionPage} />
        </Stack.Navigator>
        <SigningRequestModal ref={sheet} />
      </OverlayHost>
    </MainContextProvider>
  );
}
