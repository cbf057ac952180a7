import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { useStatusBar } from '@/hooks/useStatusBar';
import { SelectStakingAmount } from '@/screens/staking/SelectStakingAmount';
import { SelectValidators } from '@/screens/staking/SelectValidators';
import { StakingComplete } from '@/screens/staking/StakingComplete';
import { Colors } from '@/theme/theme';
import type { StakingRoutes } from '@/types/routes';
import { EScreens } from '@/types/screens';
import { blackHeader } from './headers';
import { pageLayout } from './pageLayout';

const Stack = createNativeStackNavigator<StakingRoutes>();

/** The flow that sets how much NVX is staked, and for which validators the account votes. */
export function Staking() {
  useStatusBar('light-content');
  return (
    <Stack.Navigator
      screenOptions={{
        ...blackHeader,
        title: '',
        animation: 'slide_from_right',
        contentStyle: { backgroundColor: Colors.black },
      }}
      screenLayout={pageLayout}
    >
      <Stack.Screen name={EScreens.SelectStakingAmount} component={SelectStakingAmount} />
      <Stack.Screen name={EScreens.SelectValidators} component={SelectValidators} />
      <Stack.Screen
        name={EScreens.StakingComplete}
        component={StakingComplete}
        options={{ headerShown: false, gestureEnabled: false }}
      />
    </Stack.Navigator>
  );
}
