/** Pulling a list down at its top loads it anew. The `refreshControl` of any list or scroll view. */
export { RefreshControl } from 'react-native';
