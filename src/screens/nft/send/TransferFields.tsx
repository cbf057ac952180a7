import { useState } from 'react';
import { StyleSheet, TextInput, View } from 'react-native';
import { RecipientAvatar } from '@/components/recipients/RecipientAvatar';
import { ErrorMessage } from '@/components/UI/ErrorMessage';
import { MiddleEllipsisText } from '@/components/UI/MiddleEllipsisText';
import { Text } from '@/components/UI/Text';
import { creatorName } from '@/lib/creatorText';
import { W_HEIGHT } from '@/platform/layout/constants';
import { Colors, FontFamily, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import type { Recipient } from '@/types/sendRoutes';

export const displayName = ({ name }: Recipient): string => creatorName(name ?? '');

export function RecipientBox({ recipient }: { recipient: Recipient }) {
  const translate = useTranslation();
  const name = displayName(recipient);
  // The Turkish text already has a colon.
  const label = `${translate('titles.to').replace(':', '')}:`;
  return (
    <View style={[styles.box, styles.row]}>
      <Text style={styles.label}>{label}</Text>
      <View style={styles.names}>
        {name ? <MiddleEllipsisText style={styles.name}>{name}</MiddleEllipsisText> : null}
        <Text style={name ? styles.label : styles.name}>{`@${recipient.acc}`}</Text>
      </View>
      <RecipientAvatar recipient={recipient} size={30} />
    </View>
  );
}

interface MemoProps {
  value: string;
  error?: string;
  onChangeText: (memo: string) => void;
  isLocked: boolean;
}

export function MemoBox({ value, error, onChangeText, isLocked }: MemoProps) {
  const translate = useTranslation();
  const [isFocused, setFocused] = useState(false);
  return (
    <>
      <View style={[styles.box, isFocused && styles.focused]}>
        <Text style={styles.label}>{`${translate('titles.memo')}:`}</Text>
        <TextInput
          value={value}
          onChangeText={onChangeText}
          editable={!isLocked}
          multiline
          maxLength={255}
          autoCorrect={false}
          placeholder={translate('backupWallet.typeHere')}
          placeholderTextColor={Colors.nickel}
          onFocus={() => setFocused(true)}
          onBlur={() => setFocused(false)}
          aria-label={translate('titles.memo')}
          style={styles.field}
        />
      </View>
      {error && <ErrorMessage message={error} />}
    </>
  );
}

const styles = StyleSheet.create({
  box: {
    paddingVertical: 12,
    paddingHorizontal: MetricsSizes.regular,
    borderWidth: 1,
    borderRadius: 8,
    borderColor: Colors.whisper,
  },
  focused: { borderColor: Colors.black },
  row: { flexDirection: 'row', alignItems: 'center', gap: MetricsSizes.small },
  label: { fontSize: FontSize.small, lineHeight: LineHeight.medium, color: Colors.grey },
  names: { flex: 1, alignItems: 'flex-end' },
  name: {
    fontFamily: FontFamily.inter.medium,
    fontSize: FontSize.regular,
    lineHeight: LineHeight.medium,
    color: Colors.eerieBlack,
  },
  field: {
    maxHeight: W_HEIGHT / 6,
    marginTop: MetricsSizes.tiny,
    padding: 0,
    fontFamily: FontFamily.inter.normal,
    fontSize: FontSize.regular,
    color: Colors.eerieBlack,
    // The box around the field shows the focus.
    outlineWidth: 0,
  },
});
