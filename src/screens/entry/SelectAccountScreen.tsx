import { Text } from 'react-native';

export const SelectAccountScreen = ({ availableKeys = [] }: { availableKeys?: string[] }) => (
  <Text>SelectAccountScreen {availableKeys.length}</Text>
);
