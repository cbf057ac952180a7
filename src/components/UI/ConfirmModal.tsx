/*
 * Lays out a title, a description and a row of buttons, with the cancel buttons on the left and
 * the others in bold on the right. A press passes the whole button object to `onPress`. Running
 * its action and closing the dialog are left to the parent.
 */
import { StyleSheet, View } from 'react-native';
import type { ConfirmAlertButton } from '@/services/feedback/confirmAlert';
import { Colors, FontFamily, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { EConfirmButtonStyle } from '@/types/feedback';
import { PressArea } from './PressArea';
import { Text } from './Text';

interface Props {
  title: string;
  /**
   * An empty string leaves out the text together with its margin.
   */
  description: string;
  buttons: ConfirmAlertButton[];
  onPress: (button: ConfirmAlertButton) => void;
}

const isCancel = ({ style }: ConfirmAlertButton) => style === EConfirmButtonStyle.cancel;

/** The content of a confirm dialog in the browser. Phones show a system dialog instead. */
export function ConfirmModal({ title, description, buttons, onPress }: Props) {
  // Each group keeps the given order: OK, Cancel, Delete becomes Cancel on the left, then OK and
  // Delete on the right. The text is the React key, so it must be unique within its group.
  const others = buttons.filter((button) => !isCancel(button));
  return (
    <>
      <Text role="heading" style={styles.title}>
        {title}
      </Text>
      {description !== '' && <Text style={styles.description}>{description}</Text>}
      <View style={styles.row}>
        <View style={styles.cancels}>
          {buttons.filter(isCancel).map((button) => (
            <ConfirmButton key={button.text} button={button} onPress={onPress} />
          ))}
        </View>
        {others.map((button) => (
          <ConfirmButton key={button.text} button={button} onPress={onPress} isEmphasised />
        ))}
      </View>
    </>
  );
}

interface ButtonProps {
  button: ConfirmAlertButton;
  onPress: (button: ConfirmAlertButton) => void;
  isEmphasised?: boolean;
}

function ConfirmButton({ button, onPress, isEmphasised }: ButtonProps) {
  return (
    <PressArea onPress={() => onPress(button)} hitSlop={MetricsSizes.small}>
      <Text style={[styles.label, isEmphasised && styles.emphasised]}>{button.text}</Text>
    </PressArea>
  );
}

/**
 * The automatic margin of `cancels` takes up the free width and so pushes the other buttons to the
 * right edge. If the row wraps, `flex-end` keeps further lines on the right too.
 */
const styles = StyleSheet.create({
  title: {
    fontFamily: FontFamily.inter.semiBold,
    fontSize: FontSize.medium,
    lineHeight: LineHeight.large,
    color: Colors.eerieBlack,
  },
  description: {
    marginTop: MetricsSizes.small,
    fontSize: FontSize.small,
    lineHeight: LineHeight.medium,
    color: Colors.gray34,
  },
  row: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'flex-end',
    gap: MetricsSizes.medium,
    marginTop: MetricsSizes.large,
  },
  cancels: { flexDirection: 'row', gap: MetricsSizes.medium, marginRight: 'auto' },
  label: {
    fontSize: FontSize.regular,
    lineHeight: LineHeight.large,
    color: Colors.eerieBlack,
  },
  emphasised: { fontFamily: FontFamily.inter.bold },
});
