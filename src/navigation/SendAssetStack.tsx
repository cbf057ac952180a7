import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { StyleSheet, View } from 'react-native';
import { FittedText } from '@/components/amount/FittedText';
import { CrossIcon } from '@/components/Icons/CrossIcon';
import { SmallArrowLeftIcon } from '@/components/Icons/SmallArrowLeftIcon';
import { isParamsFromScanner, isTavroCrossChainParams } from '@/hooks/sendFlow';
import { W_WIDTH } from '@/platform/layout/constants';
import { AddRecipientScreen } from '@/screens/send/AddRecipientScreen';
import { ConfirmationScreen } from '@/screens/send/ConfirmationScreen';
import { ResultScreen } from '@/screens/send/ResultScreen';
import { SelectAmountScreen } from '@/screens/send/SelectAmountScreen';
import { shortenAddress } from '@/services/accounts/accountNames';
import { appService } from '@/services/appService';
import { formatRecipientAccountByChain } from '@/services/recipients/recipientText';
import { Colors, FontFamily, FontSize } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import type { WalletScreenProps } from '@/types/routes';
import { EScreens } from '@/types/screens';
import type { Recipient, SendRoutes } from '@/types/sendRoutes';
import { BackButton, blackHeader, whiteHeader } from './headers';
import { pageLayout } from './pageLayout';

const Stack = createNativeStackNavigator<SendRoutes>();

/**
 * Longer names are shortened in the middle, because addresses that are cut at the end can look
 * alike.
 */
const MAX_TITLE_LENGTH = 15;

function titleOf(recipient: Recipient): string {
  const withAt = false;
  const text = formatRecipientAccountByChain(recipient, appService.wallet.chainName, withAt);
  return text.length > MAX_TITLE_LENGTH ? shortenAddress(text) : text;
}

/** A title that shrinks to fit between the back button and an equally wide margin on the right. */
const fittedTitle = ({ children }: { children: string }) => (
  <View role="heading" style={styles.titleContainer}>
    <FittedText fontSize={FontSize.medium} style={styles.title}>
      {children}
    </FittedText>
  </View>
);

/** The flow that sends the active asset: recipient, amount, confirmation, result. */
export function SendAssetStack({ route: { params } }: WalletScreenProps<'SendAsset'>) {
  const translate = useTranslation();
  const sendTo = translate('titles.sendAsset.AddTokenRecipient');
  const knownRecipient =
    isParamsFromScanner(params) || isTavroCrossChainParams(params)
      ? { chain: params.chain, recipient: params.recipient }
      : undefined;
  const Icon = knownRecipient ? CrossIcon : SmallArrowLeftIcon;
  const backButton = (color: string) => () => <BackButton icon={<Icon color={color} />} />;

  return (
    <Stack.Navigator
      initialRouteName={knownRecipient ? EScreens.SelectAmount : EScreens.AddTokenRecipient}
      screenOptions={{
        ...whiteHeader,
        headerLeft: backButton(Colors.black),
        animation: 'slide_from_right',
        contentStyle: { backgroundColor: Colors.white },
      }}
      screenLayout={pageLayout}
    >
      <Stack.Screen
        name={EScreens.AddTokenRecipient}
        component={AddRecipientScreen}
        options={{ ...blackHeader, headerLeft: backButton(Colors.white), title: sendTo }}
      />
      <Stack.Screen
        name={EScreens.SelectAmount}
        component={SelectAmountScreen}
        initialParams={knownRecipient}
        options={({ route }) => ({
          title: `${sendTo} ${titleOf(route.params.recipient)}`,
          headerTitle: fittedTitle,
        })}
      />
      <Stack.Screen
        name={EScreens.Confirmation}
        component={ConfirmationScreen}
        options={{ title: translate('titles.sendAsset.Confirmation') }}
      />
      <Stack.Screen
        name={EScreens.SendingTokenResult}
        component={ResultScreen}
        options={{ headerShown: false, gestureEnabled: false }}
      />
    </Stack.Navigator>
  );
}

const styles = StyleSheet.create({
  titleContainer: { width: W_WIDTH - 110 },
  title: { fontFamily: FontFamily.inter.medium },
});
