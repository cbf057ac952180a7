import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { useStatusBar } from '@/hooks/useStatusBar';
import { AddNFTRecipientScreen } from '@/screens/nft/send/AddNFTRecipientScreen';
import { ChooseAssets } from '@/screens/nft/send/ChooseAssets';
import { ChooseCollection } from '@/screens/nft/send/ChooseCollection';
import { ChooseTemplate } from '@/screens/nft/send/ChooseTemplate';
import { ConfirmSendingNFT } from '@/screens/nft/send/ConfirmSendingNFT';
import { Result } from '@/screens/nft/send/Result';
import { SendNFTContextProvider } from '@/screens/nft/send/selection';
import { Colors } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import type { SendNFTRoutes } from '@/types/nftRoutes';
import type { WalletScreenProps } from '@/types/routes';
import { EScreens } from '@/types/screens';
import { blackHeaderWithGlow, CloseButton } from './headers';
import { pageLayout } from './pageLayout';

const Stack = createNativeStackNavigator<SendNFTRoutes>();

const firstScreenOptions = { headerLeft: () => <CloseButton />, gestureEnabled: false };

/**
 * The flow that sends NFTs in one transfer: collection, template, assets, recipient, confirmation,
 * result.
 */
export function SendNFT({ route: { params } }: WalletScreenProps<'SendNFT'>) {
  useStatusBar('light-content');
  const translate = useTranslation();
  const send = translate('buttons.send');
  return (
    <SendNFTContextProvider initialItem={params?.item}>
      <Stack.Navigator
        initialRouteName={
          params?.fromTemplateScreen ? EScreens.AddNFTRecipient : EScreens.ChooseCollection
        }
        screenOptions={{
          ...blackHeaderWithGlow,
          animation: 'slide_from_right',
          contentStyle: { backgroundColor: Colors.white },
        }}
        screenLayout={pageLayout}
      >
        <Stack.Screen
          name={EScreens.ChooseCollection}
          component={ChooseCollection}
          options={{
            ...firstScreenOptions,
            title: `${send}: ${translate('titles.ChooseCollection')}`,
          }}
        />
        <Stack.Screen
          name={EScreens.ChooseTemplate}
          component={ChooseTemplate}
          options={({ route }) => ({ title: `${send}: ${route.params.collectionTitle}` })}
        />
        <Stack.Screen
          name={EScreens.ChooseAssets}
          component={ChooseAssets}
          options={{ title: `${send}: ${translate('titles.chooseNfts')}` }}
        />
        <Stack.Screen
          name={EScreens.AddNFTRecipient}
          component={AddNFTRecipientScreen}
          options={params?.fromTemplateScreen ? firstScreenOptions : undefined}
        />
        <Stack.Screen name={EScreens.ConfirmSendingNFT} component={ConfirmSendingNFT} />
        <Stack.Screen
          name={EScreens.SendingNFTResult}
          component={Result}
          options={{ headerShown: false, gestureEnabled: false }}
        />
      </Stack.Navigator>
    </SendNFTContextProvider>
  );
}
