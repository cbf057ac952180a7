import { utf8ToBytes } from '@noble/hashes/utils.js';
import { StyleSheet } from 'react-native';
import { TextInput } from '@/components/UI/TextInput';
import { MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';

/** The limit of both the Norvix contracts and the X-Chain. */
export const MAX_MEMO_BYTES = 256;

export const isMemoTooLong = (memo: string): boolean => utf8ToBytes(memo).length > MAX_MEMO_BYTES;

interface Props {
  value: string;
  onChangeText: (memo: string) => void;
  /** Set this while a payment runs or its outcome is unknown: with another memo it would be a new payment. */
  isLocked: boolean;
  testID: string;
}

export function MemoInput({ value, onChangeText, isLocked, testID }: Props) {
  const translate = useTranslation();
  return (
    <TextInput
      value={value}
      handleInputChange={onChangeText}
      editable={!isLocked}
      placeholder={translate('send.addMemo')}
      errorMessages={
        isMemoTooLong(value) ? translate('send.memoTooLong', { bytes: MAX_MEMO_BYTES }) : undefined
      }
      autoCorrect={false}
      returnKeyType="done"
      onLight
      wrapperStyle={styles.frame}
      accessibilityLabel={translate('send.addMemo')}
      testID={testID}
    />
  );
}

const styles = StyleSheet.create({ frame: { marginTop: 0, marginBottom: MetricsSizes.small } });
