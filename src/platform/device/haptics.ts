import * as Haptics from 'expo-haptics';
import { Vibration } from 'react-native';

// Nothing depends on the vibration, so its failure is ignored.
const quietly = (vibrating: Promise<void>) => void vibrating.catch(() => {});

/** The phone vibrates even if the system's touch feedback is switched off. */
export const haptics = {
  success: () => quietly(Haptics.notificationAsync(Haptics.NotificationFeedbackType.Success)),
  lightImpact: () => quietly(Haptics.impactAsync(Haptics.ImpactFeedbackStyle.Light)),
  mediumImpact: () => quietly(Haptics.impactAsync(Haptics.ImpactFeedbackStyle.Medium)),
  vibrate: (milliseconds: number) => Vibration.vibrate(milliseconds),
};
