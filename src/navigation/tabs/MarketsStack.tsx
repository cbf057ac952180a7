import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { Colors, FontFamily, FontSize } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import type { MarketsRoutes } from '@/types/routes';
import { EScreens } from '@/types/screens';
import { blackHeaderWithGlow } from '../headers';
import { lazyScreen } from '../lazyScreen';
import { pageLayout } from '../pageLayout';

const Stack = createNativeStackNavigator<MarketsRoutes>();

const MarketsList = lazyScreen(
  async () => (await import('@/screens/markets/MarketsList')).MarketsList,
);

export function MarketsStack() {
  const translate = useTranslation();
  return (
    <Stack.Navigator screenLayout={pageLayout}>
      <Stack.Screen
        name={EScreens.MarketsList}
        component={MarketsList}
        options={{
          ...blackHeaderWithGlow,
          title: translate('titles.markets'),
          headerTitleStyle: { fontFamily: FontFamily.atipla, fontSize: FontSize.medium },
          headerLeft: () => null,
          contentStyle: { backgroundColor: Colors.white },
        }}
      />
    </Stack.Navigator>
  );
}
