import { Text } from 'react-native';

export const SettingsScreen = () => <Text>SettingsScreen</Text>;
