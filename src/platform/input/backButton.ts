import { BackHandler } from 'react-native';

/** Gives true if the press is dealt with; otherwise the next older handler is asked. */
export type BackButtonHandler = () => boolean;

/** Listens to Android's back button until the result is called. The newest handler is asked first. */
export function onBackButton(handler: BackButtonHandler): () => void {
  const subscription = BackHandler.addEventListener('hardwareBackPress', handler);
  return () => subscription.remove();
}
