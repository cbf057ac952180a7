import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { OverlayHost } from '@/components/UI/overlay/OverlayHost';
import { useStatusBar } from '@/hooks/useStatusBar';
import type { ImportAccountRoutes, RootScreenProps } from '@/types/routes';
import { EScreens } from '@/types/screens';
import { blackHeader } from './headers';
import { lazyScreen } from './lazyScreen';

const Stack = createNativeStackNavigator<ImportAccountRoutes>();
const WelcomeBack = lazyScreen(
  async () => (await import('@/screens/entry/WelcomeBackScreen')).WelcomeBackScreen,
);
const SelectAccount = lazyScreen(
  async () => (await import('@/screens/entry/SelectAccountScreen')).SelectAccountScreen,
);

/** The way in for a user who has an account. */
export function ImportAccountStack({ route }: RootScreenProps<'ImportAccount'>) {
  useStatusBar('dark-content');
  const { initial, availableKeys } = route.params ?? {};
  return (
    <OverlayHost>
      <Stack.Navigator
        initialRouteName={initial ?? EScreens.WelcomeBack}
        screenOptions={{ ...blackHeader, title: '', animation: 'none' }}
      >
        <Stack.Screen name={EScreens.WelcomeBack} component={WelcomeBack} />
        <Stack.Screen name={EScreens.SelectAccount}>
          {(props) => <SelectAccount {...props} availableKeys={availableKeys} />}
        </Stack.Screen>
      </Stack.Navigator>
    </OverlayHost>
  );
}
