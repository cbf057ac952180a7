import { Text } from 'react-native';

/** The smallest possible app with React Native, whose first load is compared with that of the wallet. */
export const App = () => <Text testID="Blank">Blank</Text>;
