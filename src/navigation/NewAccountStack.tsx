import {
  createNativeStackNavigator,
  type NativeStackNavigationOptions,
} from '@react-navigation/native-stack';
import { useEffect } from 'react';
import { OverlayHost } from '@/components/UI/overlay/OverlayHost';
import { useStatusBar } from '@/hooks/useStatusBar';
import { target } from '@/platform/target';
import { CreateAccount } from '@/screens/signUp/CreateAccount';
import { AccountBackupComplete, AccountCreated } from '@/screens/signUp/completion';
import { HelpButton } from '@/screens/signUp/HelpButton';
import { PublicName } from '@/screens/signUp/PublicName';
import { VerifyPhrase } from '@/screens/signUp/quiz/VerifyPhrase';
import { RecoveryPhrase } from '@/screens/signUp/RecoveryPhrase';
import { SelectDevice } from '@/screens/signUp/SelectDevice';
import { TermsAndConditions } from '@/screens/signUp/TermsAndConditions';
import { Username } from '@/screens/signUp/Username';
import { VerifyEmail } from '@/screens/signUp/VerifyEmail';
import { onlyTabs } from '@/services/navigation';
import { useSelector } from '@/store/hooks';
import { Colors } from '@/theme/theme';
import type { NewAccountRoutes, RootScreenProps } from '@/types/routes';
import { EScreens } from '@/types/screens';
import { BackButton, blackHeader } from './headers';
import { pageLayout } from './pageLayout';

const Stack = createNativeStackNavigator<NewAccountRoutes>();

const screenOptions: NativeStackNavigationOptions = {
  ...blackHeader,
  title: '',
  gestureEnabled: true,
  contentStyle: { backgroundColor: Colors.black },
  headerLeft: () => <BackButton />,
};
const withHelp: NativeStackNavigationOptions = { headerRight: () => <HelpButton /> };
const noWayBack: NativeStackNavigationOptions = { headerLeft: () => null };

/** The steps of the sign-up to a new Norvix account, in their order. */
export function NewAccountStack({ navigation }: RootScreenProps<'NewAccount'>) {
  useStatusBar('light-content');
  // The browser's Back button leads here from the wallet of the new account.
  const isOver = useSelector((state) => target === 'web' && state.applicationStatus.isAuth);
  useEffect(() => {
    if (isOver) navigation.reset(onlyTabs);
  }, [isOver, navigation]);
  if (isOver) return null;
  return (
    <OverlayHost>
      <Stack.Navigator
        initialRouteName={EScreens.TermsAndConditions}
        screenOptions={screenOptions}
        screenLayout={pageLayout}
      >
        <Stack.Screen
          name={EScreens.TermsAndConditions}
          component={TermsAndConditions}
          options={withHelp}
        />
        <Stack.Screen name={EScreens.Username} component={Username} />
        <Stack.Screen name={EScreens.PublicName} component={PublicName} />
        {target === 'web' && <Stack.Screen name={EScreens.SelectDevice} component={SelectDevice} />}
        <Stack.Screen name={EScreens.RecoveryPhrase} component={RecoveryPhrase} />
        <Stack.Screen name={EScreens.VerifyPhrase} component={VerifyPhrase} />
        <Stack.Screen
          name={EScreens.AccountBackupComplete}
          component={AccountBackupComplete}
          options={noWayBack}
        />
        <Stack.Screen name={EScreens.CreateAccount} component={CreateAccount} options={noWayBack} />
        <Stack.Screen name={EScreens.VerifyEmail} component={VerifyEmail} />
        <Stack.Screen
          name={EScreens.AccountCreated}
          component={AccountCreated}
          options={noWayBack}
        />
      </Stack.Navigator>
    </OverlayHost>
  );
}
