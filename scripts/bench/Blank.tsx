import { Text } from 'react-native';

/** The smallest possible app with these libraries. */
export const App = () => <Text testID="Blank">Blank</Text>;
