import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { BackupWallet } from '@/screens/backup/BackupWallet';
import { EnterBackupPhrase } from '@/screens/backup/EnterBackupPhrase';
import { Colors } from '@/theme/theme';
import type { BackupRoutes } from '@/types/routes';
import { EScreens } from '@/types/screens';
import { backFromEdge, pageLayout } from '../pageLayout';

const Stack = createNativeStackNavigator<BackupRoutes>();

/** The two backup pages. The settings stack renders their header. */
export const BackupWalletNavigator = () => (
  <Stack.Navigator
    initialRouteName={EScreens.EnterBackupPhrase}
    screenOptions={{
      ...backFromEdge,
      headerShown: false,
      gestureEnabled: true,
      animation: 'slide_from_right',
      contentStyle: { backgroundColor: Colors.white },
    }}
    screenLayout={pageLayout}
  >
    <Stack.Screen name={EScreens.EnterBackupPhrase} component={EnterBackupPhrase} />
    <Stack.Screen name={EScreens.BackupScreen} component={BackupWallet} />
  </Stack.Navigator>
);
