import { Text } from 'react-native';

export const LanguageScreen = () => <Text>LanguageScreen</Text>;
