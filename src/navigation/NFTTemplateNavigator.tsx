import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { FullscreenImage } from '@/screens/nft/template/FullscreenImage';
import { NFTTemplate } from '@/screens/nft/template/NFTTemplate';
import type { NFTTemplateRoutes } from '@/types/nftRoutes';
import { EScreens } from '@/types/screens';
import { pageLayout } from './pageLayout';

const Stack = createNativeStackNavigator<NFTTemplateRoutes>();

export const NFTTemplateNavigator = () => (
  <Stack.Navigator screenOptions={{ headerShown: false }} screenLayout={pageLayout}>
    <Stack.Screen name={EScreens.NFTTemplateMain} component={NFTTemplate} />
    <Stack.Screen
      name={EScreens.NFTFullscreenImage}
      component={FullscreenImage}
      // The image fades in by itself over the screen that it comes from.
      options={{ presentation: 'containedTransparentModal', animation: 'none' }}
    />
  </Stack.Navigator>
);
