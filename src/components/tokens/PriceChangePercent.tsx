import type { StyleProp, TextStyle } from 'react-native';
import { Text } from '@/components/UI/Text';
import { toNumbro } from '@/lib/numbers/display';
import { Colors } from '@/theme/theme';

interface Props {
  percent?: number;
  style?: StyleProp<TextStyle>;
}

/** The change of a price in per cent, green if it has risen and red if it has fallen. */
export function PriceChangePercent({ percent = Number.NaN, style }: Props) {
  const color = (percent > 0 && Colors.positive) || (percent < 0 && Colors.negative) || undefined;
  return (
    <Text style={[color && { color }, style]} testID="PriceChangePercent">
      {Number.isFinite(percent) ? `${toNumbro(percent).format({ mantissa: 2 })}%` : '-'}
    </Text>
  );
}
