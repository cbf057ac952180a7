/*
 * Renders a caption above a bordered box that holds a value and a button to copy it; the button
 * copies the same string that is displayed, and the text can also be selected by hand.
 */
import type { ReactNode } from 'react';
import { StyleSheet, type TextStyle, View } from 'react-native';
import { CopyIcon } from '@/components/Icons/CopyIcon';
import { ButtonIcon } from '@/components/UI/ButtonIcon';
import { Text } from '@/components/UI/Text';
import { useCopyString } from '@/hooks/useCopyString';
import { inBrowser } from '@/platform/target';
import { Colors, FontFamily, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';

interface Props {
  /**
   * A node rather than a string, so that a caller can style part of it, as the receive screen does
   * for the memo.
   */
  caption: ReactNode;
  /**
   * Displayed and copied unchanged. If it is empty, pressing the button does nothing.
   */
  value: string;
}

/** Shows a string that the user copies to another app. */
export function CopyRow({ caption, value }: Props) {
  const translate = useTranslation();
  const { copyString } = useCopyString();
  return (
    <View style={styles.row}>
      <Text style={styles.caption}>{caption}</Text>
      <View style={styles.box}>
        <Text
          selectable
          style={[styles.value, inBrowser && breakAnywhere]}
          testID="ReceiveAsset_AddressText"
        >
          {value}
        </Text>
        <ButtonIcon
          icon={<CopyIcon size={22} />}
          onPress={() => value && copyString(value)}
          accessibilityLabel={`${translate('buttons.copy')} ${value}`}
          testID="ReceiveAsset_CopyButton"
        />
      </View>
    </View>
  );
}

// Without this, a browser would put the "X-" of a Tavro address on a line of its own.
const breakAnywhere = { wordBreak: 'break-all' } as TextStyle;

/**
 * `flex: 1` with `minWidth: 0` lets the value become narrower than its content, so that a long
 * address wraps inside the box and leaves room for the copy button.
 */
const styles = StyleSheet.create({
  row: { alignSelf: 'stretch', marginTop: MetricsSizes.regular },
  caption: {
    marginBottom: MetricsSizes.small,
    fontSize: FontSize.small,
    color: Colors.grey,
  },
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: MetricsSizes.regular,
    padding: MetricsSizes.regular,
    borderWidth: 1,
    borderColor: Colors.whisper,
    borderRadius: 10,
  },
  value: {
    flex: 1,
    minWidth: 0,
    fontFamily: FontFamily.inter.medium,
    fontSize: FontSize.regular,
    lineHeight: LineHeight.large,
    color: Colors.eerieBlack,
  },
});
