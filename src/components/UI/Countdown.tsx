import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { useSecondsLeft } from '@/hooks/useSecondsLeft';
import { ONE_SECOND, secondsToHms } from '@/lib/time';
import { Text } from './Text';

interface Props {
  /** The duration in seconds. */
  interval: number;
  /** Called when the time is over. */
  callback: () => void;
}

/** Counts down from its first render. It must be rendered at the end of a `Text`. */
export function Countdown({ interval, callback }: Props) {
  const [end] = useState(() => Date.now() + interval * ONE_SECOND);
  const secondsLeft = useSecondsLeft(end, callback);
  return <Text style={styles.digits}>{` (${secondsToHms(secondsLeft)})`}</Text>;
}

const styles = StyleSheet.create({
  // Digits of equal width keep the surrounding text from moving.
  digits: { fontVariant: ['tabular-nums'] },
});
