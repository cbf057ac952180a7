import { useState } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { choiceStyles } from '@/components/accounts/choiceStyles';
import { CheckIcon } from '@/components/Icons/CheckIcon';
import { KeyIcon } from '@/components/Icons/KeyIcon';
import { PressArea } from '@/components/UI/PressArea';
import { Text } from '@/components/UI/Text';
import { Colors, MetricsSizes } from '@/theme/theme';

interface Props {
  title: string;
  subtitle?: string;
  isSelected: boolean;
  onPress: () => Promise<void>;
}

/** The row of a key that can sign. */
export function KeyRow({ title, subtitle, isSelected, onPress }: Props) {
  const [isLoading, setLoading] = useState(false);
  const press = async () => {
    setLoading(true);
    await onPress();
    setLoading(false);
  };
  return (
    <PressArea
      onPress={press}
      disabled={isSelected || isLoading}
      aria-current={isSelected}
      style={[choiceStyles.row, styles.row, isSelected && choiceStyles.current]}
    >
      <KeyIcon size={20} color={Colors.white} />
      <View style={choiceStyles.texts}>
        <Text style={choiceStyles.title}>{title}</Text>
        {subtitle !== undefined && <Text style={choiceStyles.subtitle}>{subtitle}</Text>}
      </View>
      {isLoading && <ActivityIndicator size="small" color={Colors.white} />}
      {isSelected && <CheckIcon color={Colors.white} />}
    </PressArea>
  );
}

// The names of keys can be long and wrap.
const styles = StyleSheet.create({ row: { paddingVertical: MetricsSizes.regular } });
