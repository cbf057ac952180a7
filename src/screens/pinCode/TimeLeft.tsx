import { StyleSheet } from 'react-native';
import { Text } from '@/components/UI/Text';
import { ONE_MINUTE } from '@/lib/time';
import { Colors, FontSize, LineHeight } from '@/theme/theme';
import { type Translate, useTranslation } from '@/translations/translate';

const MINUTES_PER_HOUR = 60;
const MINUTES_PER_DAY = 24 * MINUTES_PER_HOUR;

/**
 * Formats a duration in a fitting unit, with at least one minute: "0 minutes" would be wrong for
 * somebody who still has to wait.
 */
function durationText(milliseconds: number, translate: Translate): string {
  const minutes = Math.max(1, Math.round(milliseconds / ONE_MINUTE));
  if (minutes > MINUTES_PER_DAY)
    return translate('time.day', { count: Math.round(minutes / MINUTES_PER_DAY) });
  if (minutes > MINUTES_PER_HOUR)
    return translate('time.hour', { count: Math.round(minutes / MINUTES_PER_HOUR) });
  return translate('time.minute', { count: minutes });
}

interface Props {
  /** The remaining time in milliseconds. */
  interval: number;
  testID: string;
}

/** Tells how long the keypad stays blocked. */
export function TimeLeft({ interval, testID }: Props) {
  const translate = useTranslation();
  return (
    <Text style={styles.text} aria-live="polite" testID={`${testID}-TimeLeft`}>
      {`${translate('descriptions.appBlocked')} ${durationText(interval, translate)}`}
    </Text>
  );
}

const styles = StyleSheet.create({
  text: {
    fontSize: FontSize.regular,
    lineHeight: LineHeight.medium,
    textAlign: 'center',
    color: Colors.white,
  },
});
