import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { useStatusBar } from '@/hooks/useStatusBar';
import { AddTavroRewardRecipient } from '@/screens/delegation/AddTavroRewardRecipient';
import { DelegateContext, useDelegateState } from '@/screens/delegation/delegateContext';
import { Result } from '@/screens/delegation/Result';
import { SelectTavroStakingAmount } from '@/screens/delegation/SelectTavroStakingAmount';
import { SelectTavroStakingEndDate } from '@/screens/delegation/SelectTavroStakingEndDate';
import { SelectTavroValidator } from '@/screens/delegation/SelectTavroValidator';
import { TavroStakingConfirm } from '@/screens/delegation/TavroStakingConfirm';
import { Colors } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import type { DelegateRoutes, TavroStakingRoutes } from '@/types/routes';
import { EScreens } from '@/types/screens';
import { blackHeader } from './headers';
import { pageLayout } from './pageLayout';

const Outer = createNativeStackNavigator<TavroStakingRoutes>();
const Stack = createNativeStackNavigator<DelegateRoutes>();

const pageOptions = {
  animation: 'slide_from_right',
  contentStyle: { backgroundColor: Colors.black },
} as const;

/** The staking of a Tavro wallet. Delegation is its only flow. */
export function TavroStaking() {
  useStatusBar('light-content');
  return (
    <Outer.Navigator screenOptions={{ ...pageOptions, headerShown: false }}>
      <Outer.Screen name={EScreens.TavroDelegateStaking} component={DelegateStaking} />
    </Outer.Navigator>
  );
}

/**
 * The flow that delegates TAVRO to a validator. The result replaces all steps, so that the user
 * cannot go back to the confirmation.
 */
function DelegateStaking() {
  const translate = useTranslation();
  const context = useDelegateState();
  return (
    <DelegateContext value={context}>
      <Stack.Navigator
        screenOptions={{ ...blackHeader, ...pageOptions, title: '' }}
        screenLayout={pageLayout}
      >
        {context.isDelegated ? (
          <Stack.Screen
            name={EScreens.TavroStakingResult}
            component={Result}
            options={{ headerShown: false, gestureEnabled: false }}
          />
        ) : (
          <>
            <Stack.Screen name={EScreens.SelectTavroValidator} component={SelectTavroValidator} />
            <Stack.Screen
              name={EScreens.SelectTavroStakingAmount}
              component={SelectTavroStakingAmount}
            />
            <Stack.Screen
              name={EScreens.SelectTavroStakingEndDate}
              component={SelectTavroStakingEndDate}
            />
            <Stack.Screen
              name={EScreens.AddTavroRewardRecipient}
              component={AddTavroRewardRecipient}
            />
            <Stack.Screen
              name={EScreens.TavroStakingConfirm}
              component={TavroStakingConfirm}
              options={{ title: translate('titles.staking.youAreStaking') }}
            />
          </>
        )}
      </Stack.Navigator>
    </DelegateContext>
  );
}
