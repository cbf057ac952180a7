import { BackHandler } from 'react-native';

/** A handler returns true if it has handled the press; otherwise the next older one is called. */
export type BackButtonHandler = () => boolean;

/** Listens to Android's back button until the returned function is called. */
export function onBackButton(handler: BackButtonHandler): () => void {
  const subscription = BackHandler.addEventListener('hardwareBackPress', handler);
  return () => subscription.remove();
}
