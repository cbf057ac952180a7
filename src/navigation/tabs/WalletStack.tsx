import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { Colors } from '@/theme/theme';
import type { WalletRoutes } from '@/types/routes';
import { EScreens } from '@/types/screens';
import { backFromEdge, pageLayout } from '../pageLayout';
import { createScreens, walletScreens } from '../screens';

const Stack = createNativeStackNavigator<WalletRoutes>();

export const WalletStack = () => (
  <Stack.Navigator
    initialRouteName={EScreens.WalletMain}
    screenOptions={{
      ...backFromEdge,
      headerShown: false,
      contentStyle: { backgroundColor: Colors.white },
    }}
    screenLayout={pageLayout}
  >
    {createScreens(Stack.Screen, walletScreens)}
  </Stack.Navigator>
);
