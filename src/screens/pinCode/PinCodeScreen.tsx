import { useNavigation } from '@react-navigation/native';
import { Text } from 'react-native';
import type { PinCodeRouteParams } from '@/types/pinCode';

export function PinCodeScreen({ onEnterSuccess }: PinCodeRouteParams) {
  const navigation = useNavigation();
  return <Text onPress={() => onEnterSuccess?.(navigation as never, '123456')}>PinCodeScreen</Text>;
}
