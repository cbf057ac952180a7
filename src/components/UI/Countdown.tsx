import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { useSecondsLeft } from '@/hooks/useSecondsLeft';
import { ONE_SECOND, secondsToHms } from '@/lib/time';
import { Text } from './Text';

interface Props {
  /** Seconds. */
  interval: number;
  callback: () => void;
}

/** The time left of a wait that begins with it, behind a text and within its line. */
export function Countdown({ interval, callback }: Props) {
  const [end] = useState(() => Date.now() + interval * ONE_SECOND);
  const left = useSecondsLeft(end, callback);
  return <Text style={styles.digits}>{` (${secondsToHms(left)})`}</Text>;
}

const styles = StyleSheet.create({
  // The text around it stands still.
  digits: { fontVariant: ['tabular-nums'] },
});
