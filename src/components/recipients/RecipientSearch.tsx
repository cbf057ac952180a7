import { StyleSheet, TextInput, View } from 'react-native';
import { ScannerIcon } from '@/components/Icons/ScannerIcon';
import { SearchIcon } from '@/components/Icons/SearchIcon';
import { ButtonIcon } from '@/components/UI/ButtonIcon';
import { ErrorMessage } from '@/components/UI/ErrorMessage';
import { keepFocusOnSubmit } from '@/platform/input/pressable';
import { target } from '@/platform/target';
import { Colors, FontFamily, FontSize, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';

interface Props {
  value: string;
  onChangeText: (text: string) => void;
  onScannerPress: () => void;
  /** The translated error message. */
  error?: string;
  scannerTestID?: string;
}

/** The search field for a Norvix account. The web build has no scanner. */
export function RecipientSearch({
  value,
  onChangeText,
  onScannerPress,
  error,
  scannerTestID = 'AddRecipient-ScannerButton',
}: Props) {
  const translate = useTranslation();
  return (
    <View style={styles.block}>
      <View style={styles.row}>
        <SearchIcon />
        <TextInput
          {...keepFocusOnSubmit}
          value={value}
          onChangeText={onChangeText}
          placeholder={translate('placeholders.search')}
          placeholderTextColor={Colors.trolleyGrey}
          aria-label={translate('placeholders.search')}
          autoCapitalize="none"
          autoCorrect={false}
          autoComplete="off"
          returnKeyType="search"
          style={styles.field}
          testID="AddRecipient-Input"
        />
        {target !== 'web' && (
          <ButtonIcon
            icon={<ScannerIcon size={24} color={Colors.black} />}
            onPress={onScannerPress}
            accessibilityLabel={translate('buttons.scanQRCode')}
            testID={scannerTestID}
          />
        )}
      </View>
      {error ? <ErrorMessage message={error} /> : null}
    </View>
  );
}

const styles = StyleSheet.create({
  block: { gap: MetricsSizes.small, marginHorizontal: MetricsSizes.medium },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: MetricsSizes.small,
    paddingHorizontal: MetricsSizes.regular,
    borderWidth: 1,
    borderRadius: 8,
    borderColor: Colors.whisper,
  },
  field: {
    flex: 1,
    minWidth: 0,
    height: 46,
    paddingVertical: 0,
    fontFamily: FontFamily.inter.normal,
    fontSize: FontSize.regular,
    color: Colors.black,
    outlineWidth: 0,
  },
});
