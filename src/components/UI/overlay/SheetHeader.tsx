/*
 * Puts the title in the normal flow and the close button over it with absolute positioning, so the
 * button's side never shifts the title. The caller owns the open state: a press only calls
 * `onClose`.
 */
import { StyleSheet, View } from 'react-native';
import { CrossIcon } from '@/components/Icons/CrossIcon';
import { Text } from '@/components/UI/Text';
import { Colors, FontFamily, FontSize, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import { ButtonIcon } from '../ButtonIcon';

interface Props {
  /** The translated title. */
  title: string;
  onClose: () => void;
  closeButtonSide?: 'left' | 'right';
  /**
   * Turns the title and the cross white. The header paints no background, so the dark surface must
   * come from the parent.
   */
  isDark?: boolean;
  closeTestID?: string;
}

/** The usual header of a sheet: a centred title, and a close button at one side. */
export function SheetHeader({
  title,
  onClose,
  closeButtonSide = 'right',
  isDark,
  closeTestID,
}: Props) {
  const translate = useTranslation();
  return (
    <View style={styles.header}>
      <Text role="heading" numberOfLines={2} style={[styles.title, isDark && styles.light]}>
        {title}
      </Text>
      <ButtonIcon
        icon={<CrossIcon size={20} color={isDark ? Colors.white : Colors.eerieBlack} />}
        onPress={onClose}
        accessibilityLabel={translate('buttons.close')}
        testID={closeTestID}
        style={[styles.close, closeButtonSide === 'left' ? styles.left : styles.right]}
      />
    </View>
  );
}

/**
 * The horizontal padding of 60 is the same on both sides, although only one holds the button. This
 * keeps a long title clear of the button and centred on the sheet.
 */
const styles = StyleSheet.create({
  header: {
    justifyContent: 'center',
    minHeight: 60,
    paddingVertical: MetricsSizes.small,
    paddingHorizontal: 60,
  },
  title: {
    textAlign: 'center',
    fontFamily: FontFamily.inter.semiBold,
    fontSize: FontSize.regular,
    color: Colors.eerieBlack,
  },
  light: { color: Colors.white },
  close: { position: 'absolute' },
  left: { left: MetricsSizes.medium },
  right: { right: MetricsSizes.medium },
});
