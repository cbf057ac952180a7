import { createNativeStackNavigator } from '@react-navigation/native-stack';
import type { WalletRoutes } from '@/types/routes';
import { EScreens } from '@/types/screens';
import { Colors } from '@/types/theme';
import { routesOf, walletScreens } from '../screens';
import { slidingPages } from '../transitions';

const Stack = createNativeStackNavigator<WalletRoutes>();

export const WalletStack = () => (
  <Stack.Navigator
    initialRouteName={EScreens.WalletMain}
    screenOptions={{ headerShown: false, contentStyle: { backgroundColor: Colors.white } }}
    screenLayout={slidingPages}
  >
    {routesOf(Stack.Screen, walletScreens)}
  </Stack.Navigator>
);
