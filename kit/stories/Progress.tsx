/*
 * Shows progress bars at fixed values and two countdowns placed inside running text.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { Countdown } from '@/components/UI/Countdown';
import { ItemRow } from '@/components/UI/ItemRow';
import { ProgressBar } from '@/components/UI/ProgressBar';
import { Text } from '@/components/UI/Text';
import { TimeCountdown } from '@/components/UI/TimeCountdown';
import { ONE_DAY, time } from '@/lib/time';
import { FontFamily } from '@/theme/theme';

/**
 * The values -20 and 130 lie outside 0 to 100 and show how the bar treats them. Each value is also
 * the key, so none may be repeated.
 */
export const Bars = () =>
  [-20, 0, 1, 50, 99, 130].map((progress) => (
    <ProgressBar key={progress} progress={progress} style={styles.bar} />
  ));

/** Every press renders the countdown again, which must not restart it. */
export const CountdownInText = () => {
  // The count is not displayed. Changing it only forces a render, in which the countdown also
  // receives a new callback function.
  const [presses, setPresses] = useState(0);
  const [isOver, setOver] = useState(false);
  return (
    <Text style={styles.text} onPress={() => setPresses(presses + 1)}>
      Resend email
      {!isOver && <Countdown interval={30} callback={() => setOver(true)} />}
    </Text>
  );
};

export const TimeLeft = () => {
  // The initialiser runs once, so the end stays one day after the first render. Computed on every
  // render, it would keep moving away.
  const [end] = useState(() => time(Date.now() + ONE_DAY).format());
  return (
    <ItemRow
      title="Staking rewards"
      subtitle={
        <Text>
          12.5 NVX / Next claim in <TimeCountdown endtime={end} callback={() => {}} />
        </Text>
      }
    />
  );
};

const styles = StyleSheet.create({
  bar: { marginVertical: 10 },
  text: { fontFamily: FontFamily.inter.medium },
});
