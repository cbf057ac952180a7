/*
 * Lets the user choose an end date with three wheels, or jump to the latest one with a button. The
 * component stores no date: `wheelDates` lists the dates of each wheel around `endDate`, and a
 * turn reports one of them through `onDateChange`. The parent must pass that date back as
 * `endDate`, from which all three wheels are then computed again. `Wheel` knows only row numbers,
 * so `wheel` translates between rows and dates.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { StyleSheet, View } from 'react-native';
import { MaxButton } from '@/components/staking/MaxButton';
import { Text } from '@/components/UI/Text';
import { time } from '@/lib/time';
import { Colors, FontSize, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import { ROW_HEIGHT, Wheel } from './Wheel';
import { type Unit, wheelDates } from './wheelDates';

/** All dates are in milliseconds since the epoch. */
interface Props {
  /**
   * Must already lie within the bounds, because `wheelDates` puts it into each list unchanged.
   */
  endDate: number;
  endDateMin: number;
  endDateMax: number;
  onDateChange: (date: number) => void;
}

/**
 * The hour and minute patterns must produce plain digits, because `wheel` reads the first label
 * back with `Number`.
 */
const patterns = { day: 'ddd, MMM D, YYYY', hour: 'HH', minute: 'mm' };
const fading = [Colors.black, Colors.blackWithOpacity30] as const;

/**
 * Picks the day, hour and minute in the device's time zone. The wheels have no rows outside the
 * bounds.
 */
export function StakingDatePicker({ endDate, endDateMin, endDateMax, onDateChange }: Props) {
  const translate = useTranslation();

  function wheel(unit: Unit) {
    const dates = wheelDates(unit, endDate, endDateMin, endDateMax);
    const labelOf = (date?: number) => time(date).format(patterns[unit]);
    // The first hour or minute is also the number of its row, such as 14 for 14:00. Rows therefore
    // keep their numbers when a bound removes earlier ones.
    const firstRow = unit === 'day' ? 0 : Number(labelOf(dates[0]));
    // `indexOf` finds `endDate` because each list contains it. If the hours start at 14:30, the
    // first row is 14, and 20:10 is six rows further, at row 20. Labels come from the dates and
    // not from the row numbers: on a day with two 02:00 hours, rows 2 and 3 both read 02.
    return (
      <Wheel
        value={firstRow + dates.indexOf(endDate)}
        minimum={firstRow}
        maximum={firstRow + dates.length - 1}
        labelOf={(row) => labelOf(dates[row - firstRow])}
        onChange={(row) => onDateChange(dates[row - firstRow] ?? endDate)}
        label={translate(`datePicker.${unit}`)}
        style={unit === 'day' ? styles.day : styles.clock}
      />
    );
  }

  // The order of the children matters: the bar for the chosen row is drawn behind the wheels, and
  // the gradients over them. The gradients ignore the pointer, so drags and taps still reach the
  // wheels.
  return (
    <View style={styles.picker} testID="Staking-DatePicker-Wrapper">
      <View style={styles.max}>
        <MaxButton
          title={`${translate('buttons.select')} ${translate('max')}`}
          onPress={() => onDateChange(endDateMax)}
          testID="Staking-DatePicker-Max_Button"
        />
      </View>
      <View style={styles.wheels} testID="Staking-DatePicker-DatePicker_Component">
        <View style={styles.chosen} />
        {wheel('day')}
        {wheel('hour')}
        <Text style={styles.colon} aria-hidden>
          :
        </Text>
        {wheel('minute')}
        <LinearGradient colors={fading} style={[styles.fade, styles.above]} />
        <LinearGradient colors={[fading[1], fading[0]]} style={[styles.fade, styles.below]} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  picker: { flexGrow: 1, justifyContent: 'center', gap: MetricsSizes.small },
  max: { alignSelf: 'flex-end' },
  wheels: { flexDirection: 'row', alignItems: 'center' },
  chosen: {
    position: 'absolute',
    left: 0,
    right: 0,
    top: '50%',
    height: ROW_HEIGHT,
    marginTop: -ROW_HEIGHT / 2,
    borderRadius: 8,
    backgroundColor: Colors.neroBlack,
  },
  day: { flex: 4 },
  clock: { flex: 1 },
  colon: { fontSize: FontSize.medium, color: Colors.white },
  fade: { position: 'absolute', left: 0, right: 0, pointerEvents: 'none' },
  above: { top: 0, bottom: '50%', marginBottom: ROW_HEIGHT / 2 },
  below: { top: '50%', bottom: 0, marginTop: ROW_HEIGHT / 2 },
});
