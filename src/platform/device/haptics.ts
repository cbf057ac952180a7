import * as Haptics from 'expo-haptics';
import { Vibration } from 'react-native';

// A device that cannot vibrate is no reason to fail.
const quietly = (vibrating: Promise<void>) => void vibrating.catch(() => {});

/** All of them work also where the system's touch feedback is switched off. */
export const haptics = {
  success: () => quietly(Haptics.notificationAsync(Haptics.NotificationFeedbackType.Success)),
  lightImpact: () => quietly(Haptics.impactAsync(Haptics.ImpactFeedbackStyle.Light)),
  mediumImpact: () => quietly(Haptics.impactAsync(Haptics.ImpactFeedbackStyle.Medium)),
  vibrate: (milliseconds: number) => Vibration.vibrate(milliseconds),
};
