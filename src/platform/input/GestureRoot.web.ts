// In the browser gestures need no root, so their library stays out of the first script.
export { View as GestureRoot } from 'react-native';
