import { encodeQR } from 'qr';
import { useMemo } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { Path, Svg } from 'react-native-svg';
import { Colors } from '@/theme/theme';

interface Props {
  value: string;
  /** The width and height, including the quiet zone. */
  size: number;
  /** The width of the white margin that a camera needs to find the code. */
  quietZone?: number;
  style?: StyleProp<ViewStyle>;
  /** The label for screen readers. */
  label: string;
  testID?: string;
}

/** The smallest border that the encoder allows. The view box leaves it out: `quietZone` replaces it. */
const BORDER_MODULES = 1;

/**
 * Returns a path with a bar for each run of dark modules in a row. The bars overlap the next row, since
 * thin white lines would appear between them otherwise.
 */
const pathOf = (rows: boolean[][]): string =>
  rows
    .flatMap((row, y) =>
      row.map((isDark, x) => {
        if (!isDark || row[x - 1]) return '';
        const end = row.indexOf(false, x);
        const width = (end < 0 ? row.length : end) - x;
        return `M${x} ${y}h${width}v1.04h-${width}z`;
      }),
    )
    .join('');

export function QRCode({ value, size, quietZone = 0, style, label, testID }: Props) {
  const rows = useMemo(() => encodeQR(value, 'raw', { border: BORDER_MODULES }), [value]);
  const codeSize = size - 2 * quietZone;
  const modules = rows.length - 2 * BORDER_MODULES;
  const viewBox = `${BORDER_MODULES} ${BORDER_MODULES} ${modules} ${modules}`;
  return (
    <View
      accessible
      role="img"
      aria-label={label}
      style={[{ padding: quietZone, backgroundColor: Colors.white }, style]}
      testID={testID}
    >
      <Svg width={codeSize} height={codeSize} viewBox={viewBox}>
        <Path d={pathOf(rows)} fill={Colors.black} />
      </Svg>
    </View>
  );
}
