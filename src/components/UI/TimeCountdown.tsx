import { StyleSheet } from 'react-native';
import { useSecondsLeft } from '@/hooks/useSecondsLeft';
import { secondsToHms, time } from '@/lib/time';
import { Text } from './Text';

interface Props {
  /** An ISO text. */
  endtime: string;
  callback?: () => void;
}

/** The time left until an instant, within a line of text. */
export function TimeCountdown({ endtime, callback }: Props) {
  const left = useSecondsLeft(time(endtime).valueOf(), () => callback?.());
  return <Text style={styles.digits}>{secondsToHms(left)}</Text>;
}

const styles = StyleSheet.create({
  // The text around it stands still.
  digits: { fontVariant: ['tabular-nums'] },
});
