/*
 * Shows an icon and a translated label, and passes `value` unchanged to `copyString` on a press.
 */
import { StyleSheet } from 'react-native';
import { CopyIcon } from '@/components/Icons/CopyIcon';
import { useCopyString } from '@/hooks/useCopyString';
import { FontFamily, FontSize, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import { PressArea } from './PressArea';
import { Text } from './Text';

interface Props {
  value: string;
  /**
   * Colours both the icon and the label, so that they match.
   */
  color: string;
  testID?: string;
}

/** A centred "Copy" button, which belongs below the value that it copies. */
export function CopyButton({ value, color, testID }: Props) {
  const translate = useTranslation();
  const { copyString } = useCopyString();
  return (
    <PressArea onPress={() => copyString(value)} style={styles.button} testID={testID}>
      <CopyIcon size={18} color={color} />
      <Text style={[styles.title, { color }]}>{translate('buttons.copy')}</Text>
    </PressArea>
  );
}

/**
 * `alignSelf` keeps the button as narrow as its content. In a parent that stretches its children,
 * the empty space beside it would otherwise react to presses too. The capitals are only a matter
 * of style, so the translation keeps its own case.
 */
const styles = StyleSheet.create({
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'center',
    gap: 8,
    padding: MetricsSizes.regular,
    borderRadius: 8,
  },
  title: {
    fontFamily: FontFamily.inter.semiBold,
    fontSize: FontSize.small,
    letterSpacing: 0.6,
    textTransform: 'uppercase',
  },
});
