import {
  createNativeStackNavigator,
  type NativeStackNavigationOptions,
} from '@react-navigation/native-stack';
import { useEffect, useState } from 'react';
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
import { currentAuthSelector } from '@/services/accounts/accountSelectors';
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
const withoutBackButton: NativeStackNavigationOptions = { headerLeft: () => null };

/** The keys of the routes in which an account was created. The browser's Back button can lead back to them. */
const finished = new Set<string>();

/** The steps of signing up for a new Norvix account, in their order. */
export function NewAccountStack({ navigation, route }: RootScreenProps<'NewAccount'>) {
  useStatusBar('light-content');
  const actor = useSelector((state) => currentAuthSelector(state)?.actor);
  const hasOtherAccount = actor !== route.params?.openActor;
  const [isSignUpOver] = useState(target === 'web' && (hasOtherAccount || finished.has(route.key)));
  useEffect(() => {
    if (hasOtherAccount) finished.add(route.key);
  }, [hasOtherAccount, route.key]);
  useEffect(() => {
    if (isSignUpOver) navigation.reset(onlyTabs);
  }, [isSignUpOver, navigation]);
  if (isSignUpOver) return null;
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
          options={withoutBackButton}
        />
        <Stack.Screen
          name={EScreens.CreateAccount}
          component={CreateAccount}
          options={withoutBackButton}
        />
        <Stack.Screen name={EScreens.VerifyEmail} component={VerifyEmail} />
        <Stack.Screen
          name={EScreens.AccountCreated}
          component={AccountCreated}
          options={withoutBackButton}
        />
      </Stack.Navigator>
    </OverlayHost>
  );
}
