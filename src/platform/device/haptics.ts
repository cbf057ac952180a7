import * as Haptics from 'expo-haptics';
import { Vibration } from 'react-native';

// Nothing depends on the vibration.
const ignoreFailure = (vibration: Promise<void>) => void vibration.catch(() => {});

/** The phone vibrates even if the system's touch feedback is switched off. */
export const haptics = {
  success: () => ignoreFailure(Haptics.notificationAsync(Haptics.NotificationFeedbackType.Success)),
  lightImpact: () => ignoreFailure(Haptics.impactAsync(Haptics.ImpactFeedbackStyle.Light)),
  mediumImpact: () => ignoreFailure(Haptics.impactAsync(Haptics.ImpactFeedbackStyle.Medium)),
  vibrate: (milliseconds: number) => Vibration.vibrate(milliseconds),
};
