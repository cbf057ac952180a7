import { StyleSheet } from 'react-native';
import { TextInput } from '@/components/UI/TextInput';
import { MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';

interface Props {
  value: string;
  error?: string;
  onChangeText: (memo: string) => void;
  /** Set this while a payment runs or its outcome is unknown: with another memo it would be a new payment. */
  isLocked: boolean;
  testID: string;
}

export function MemoInput({ value, error, onChangeText, isLocked, testID }: Props) {
  const translate = useTranslation();
  return (
    <TextInput
      value={value}
      handleInputChange={onChangeText}
      editable={!isLocked}
      placeholder={translate('send.addMemo')}
      errorMessages={error}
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
