import { encodeQR } from 'qr';
import { useMemo } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { Path, Svg } from 'react-native-svg';
import { Colors } from '@/theme/theme';

interface Props {
  value: string;
  /** With the quiet zone. */
  size: number;
  /** The white edge that a camera needs to find the code. */
  quietZone?: number;
  style?: StyleProp<ViewStyle>;
  /** Read aloud. */
  label: string;
  testID?: string;
}

/** Modules of the quiet zone that the encoder adds at least. */
const EDGE = 1;

/** All dark modules as one path, each run of a row as a bar. A bar overlaps the next row, or light would shine through. */
const draw = (rows: boolean[][]): string =>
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
  const rows = useMemo(() => encodeQR(value, 'raw', { border: EDGE }), [value]);
  const inner = size - 2 * quietZone;
  const modules = rows.length - 2 * EDGE;
  return (
    <View
      accessible
      role="img"
      aria-label={label}
      style={[{ padding: quietZone, backgroundColor: Colors.white }, style]}
      testID={testID}
    >
      <Svg width={inner} height={inner} viewBox={`${EDGE} ${EDGE} ${modules} ${modules}`}>
        <Path d={draw(rows)} fill={Colors.black} />
      </Svg>
    </View>
  );
}
