import { BackHandler } from 'react-native';

/** Returns true if it has handled the press; otherwise the next older handler is called. */
export type BackButtonHandler = () => boolean;

/** Listens to Android's back button until the returned function is called. The newest handler is first. */
export function onBackButton(handler: BackButtonHandler): () => void {
  const subscription = BackHandler.addEventListener('hardwareBackPress', handler);
  return () => subscription.remove();
}
