import { StackActions } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { OverlayHost } from '@/components/UI/overlay/OverlayHost';
import { target } from '@/platform/target';
import type { PinCodeNavigation } from '@/types/pinCode';
import type { MainRoutes, RootScreenProps } from '@/types/routes';
import { EScreens } from '@/types/screens';
import { Colors } from '@/types/theme';
import { lazyScreen } from './lazyScreen';
import { MainContextProvider } from './mainContext';

const Stack = createNativeStackNavigator<MainRoutes>();
const PinCode = lazyScreen(
  async () => (await import('@/screens/pinCode/PinCodeScreen')).PinCodeScreen,
);
const TabNavigator = lazyScreen(async () => (await import('./TabNavigator')).TabNavigator);

const openTabs = (navigation: PinCodeNavigation) =>
  navigation.dispatch(StackActions.replace(EScreens.MainTab));

const openSigningRequestModal = () => {};

/** Where a signed-in user lives. On Android the PIN comes first. */
export function MainStack({ route }: RootScreenProps<'Main'>) {
  const ofMain = route.params?.onEnterSuccess;
  return (
    <MainContextProvider openSigningRequestModal={openSigningRequestModal}>
      <OverlayHost>
        <Stack.Navigator
          initialRouteName={target === 'android' ? EScreens.PinCode : EScreens.MainTab}
          screenOptions={{ headerShown: false, contentStyle: { backgroundColor: Colors.white } }}
        >
          <Stack.Screen name={EScreens.PinCode}>
            {({ route: { params } }) => (
              <PinCode {...params} onEnterSuccess={ofMain ?? params?.onEnterSuccess ?? openTabs} />
            )}
          </Stack.Screen>
          <Stack.Screen name={EScreens.MainTab} component={TabNavigator} />
        </Stack.Navigator>
      </OverlayHost>
    </MainContextProvider>
  );
}
