import { Text } from 'react-native';

/** The least that an app of this stack can be. */
export const App = () => <Text testID="Blank">Blank</Text>;
