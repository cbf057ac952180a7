import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { useStatusBar } from '@/hooks/useStatusBar';
import { target } from '@/platform/target';
import { Colors } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import type { SettingsRoutes } from '@/types/routes';
import { EScreens } from '@/types/screens';
import { blackHeader, blackHeaderWithGlow } from '../headers';
import { pageLayout } from '../pageLayout';
import { createScreens, settingsScreens } from '../screens';

const Stack = createNativeStackNavigator<SettingsRoutes>();

export function SettingsStack() {
  useStatusBar('light-content');
  // The screen titles have to change with the language.
  useTranslation();
  return (
    <Stack.Navigator
      initialRouteName={EScreens.SettingsMain}
      screenOptions={{
        ...(target === 'android' ? blackHeader : blackHeaderWithGlow),
        gestureEnabled: true,
        animation: 'slide_from_right',
        contentStyle: { backgroundColor: Colors.white },
      }}
      screenLayout={pageLayout}
    >
      {createScreens(Stack.Screen, settingsScreens)}
    </Stack.Navigator>
  );
}
