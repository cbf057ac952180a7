import { StyleSheet } from 'react-native';
import { useSecondsLeft } from '@/hooks/useSecondsLeft';
import { secondsToHms, time } from '@/lib/time';
import { Text } from './Text';

interface Props {
  /** The end as an ISO string. */
  endtime: string;
  /** Called when the time is up. */
  callback?: () => void;
}

/** Shows the time that is left until `endtime`. Render it inside a `Text`, whose style it inherits. */
export function TimeCountdown({ endtime, callback }: Props) {
  const secondsLeft = useSecondsLeft(time(endtime).valueOf(), () => callback?.());
  return <Text style={styles.digits}>{secondsToHms(secondsLeft)}</Text>;
}

const styles = StyleSheet.create({
  // Digits of equal width keep the surrounding text from moving.
  digits: { fontVariant: ['tabular-nums'] },
});
