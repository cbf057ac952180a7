import { useState } from 'react';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { CheckIcon } from '@/components/Icons/CheckIcon';
import { KeyIcon } from '@/components/Icons/KeyIcon';
import { PressArea } from '@/components/UI/PressArea';
import { Colors, FontFamily, FontSize, LineHeight, MetricsSizes } from '@/types/theme';

interface Props {
  title: string;
  subtitle?: string;
  isSelected: boolean;
  onPress: () => Promise<void>;
}

/** One of the keys that can sign. */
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
      style={[styles.row, isSelected && styles.selected]}
    >
      <KeyIcon size={20} color={Colors.white} />
      <View style={styles.texts}>
        <Text style={styles.title}>{title}</Text>
        {subtitle !== undefined && <Text style={styles.subtitle}>{subtitle}</Text>}
      </View>
      {isLoading && <ActivityIndicator size="small" color={Colors.white} />}
      {isSelected && <CheckIcon color={Colors.white} />}
    </PressArea>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: MetricsSizes.regular,
    minHeight: 68,
    padding: MetricsSizes.regular,
    borderWidth: 1,
    borderRadius: 12,
    borderColor: Colors.darkCharcoalGray,
    backgroundColor: Colors.aestheticBlack,
  },
  selected: { borderColor: Colors.white },
  texts: { flex: 1, gap: MetricsSizes.extraTiny },
  title: {
    fontFamily: FontFamily.inter.medium,
    fontSize: FontSize.regular,
    lineHeight: LineHeight.medium,
    color: Colors.white,
  },
  subtitle: {
    fontFamily: FontFamily.inter.normal,
    fontSize: FontSize.small,
    lineHeight: LineHeight.normal,
    color: Colors.nickel,
  },
});
