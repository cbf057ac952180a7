import {
  createNativeStackNavigator,
  type NativeStackNavigationOptions,
} from '@react-navigation/native-stack';
import { OverlayHost } from '@/components/UI/overlay/OverlayHost';
import { useStatusBar } from '@/hooks/useStatusBar';
import { SelectAccountScreen } from '@/screens/entry/SelectAccountScreen';
import { WelcomeBackScreen } from '@/screens/entry/WelcomeBackScreen';
import { Colors } from '@/theme/theme';
import type { ImportAccountRoutes, RootScreenProps } from '@/types/routes';
import { EScreens } from '@/types/screens';
import { blackHeader } from './headers';
import { pageLayout } from './pageLayout';

const Stack = createNativeStackNavigator<ImportAccountRoutes>();

/** The glow in the background of these pages is also visible behind the header. */
const transparentHeader: NativeStackNavigationOptions = {
  headerTransparent: true,
  headerStyle: { backgroundColor: Colors.transparent },
};

/** The pages on which a user signs in to an existing account. */
export function ImportAccountStack({ route }: RootScreenProps<'ImportAccount'>) {
  useStatusBar('light-content');
  const { initial, availableKeys } = route.params ?? {};
  return (
    <OverlayHost>
      <Stack.Navigator
        initialRouteName={initial ?? EScreens.WelcomeBack}
        screenOptions={{ ...blackHeader, ...transparentHeader, title: '', animation: 'none' }}
        screenLayout={pageLayout}
      >
        <Stack.Screen name={EScreens.WelcomeBack} component={WelcomeBackScreen} />
        <Stack.Screen name={EScreens.SelectAccount}>
          {(props) => <SelectAccountScreen {...props} availableKeys={availableKeys} />}
        </Stack.Screen>
      </Stack.Navigator>
    </OverlayHost>
  );
}
