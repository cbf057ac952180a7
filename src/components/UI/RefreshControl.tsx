/** The `refreshControl` of lists and scroll views, which reloads them when they are pulled down. */
export { RefreshControl } from 'react-native';
