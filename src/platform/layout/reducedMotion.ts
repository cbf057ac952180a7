import { AccessibilityInfo } from 'react-native';

let isReduced = false;
const remember = (value: boolean) => {
  isReduced = value;
};
AccessibilityInfo.isReduceMotionEnabled().then(remember, () => {});
AccessibilityInfo.addEventListener('reduceMotionChanged', remember);

/** Returns whether the user has asked the system for less motion. */
export const isMotionReduced = (): boolean => isReduced;
