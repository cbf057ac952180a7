/*
 * Collects the icon components from their directory and lays them out in grids of different sizes
 * and colours. The list is built once, when the module loads, and all the grids share it. A new
 * file that matches the pattern appears without a change here.
 */
import type { ComponentType } from 'react';
import { StyleSheet, View } from 'react-native';
import type { IconProps } from '@/components/Icons/Icon';
import { Text } from '@/components/UI/Text';
import { Colors } from '@/theme/theme';

/**
 * The bundler resolves this call at build time, so its arguments must be literals. The false keeps
 * subdirectories out, and the pattern takes CrossIcon.tsx but not a name that ends in Icons.tsx.
 */
const files = require.context('../../src/components/Icons', false, /Icon\.tsx$/);
/**
 * Each export of a matching file becomes a pair of name and component, so such a file must export
 * nothing else at run time. The two names filtered out would otherwise be drawn as icons too. The
 * names serve as keys and must be unique.
 */
const icons = files
  .keys()
  .flatMap((file) => Object.entries(files<Record<string, ComponentType<IconProps>>>(file)))
  .filter(([name]) => name !== 'Icon' && name !== 'TabIcon');

const IconGrid = ({ size, on }: { size?: number; on: 'light' | 'dark' }) => (
  <View style={[styles.sheet, on === 'dark' && styles.dark]}>
    {icons.map(([name, Icon]) => (
      <View key={name} style={styles.cell}>
        <Icon size={size} color={on === 'dark' ? Colors.white : Colors.black} />
        <Text style={styles.name}>{name.replace(/Icon$/, '')}</Text>
      </View>
    ))}
  </View>
);

export const Light = () => <IconGrid on="light" size={24} />;
export const Dark = () => <IconGrid on="dark" size={24} />;
export const Large = () => <IconGrid on="light" size={48} />;
export const LargeDark = () => <IconGrid on="dark" size={48} />;

/** The icons without any props. */
export const Plain = () => (
  <View style={[styles.sheet, styles.grey]}>
    {icons.map(([name, Icon]) => (
      <View key={name} style={styles.cell}>
        <Icon />
      </View>
    ))}
  </View>
);

const styles = StyleSheet.create({
  sheet: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  dark: { backgroundColor: Colors.black },
  grey: { backgroundColor: Colors.trolleyGrey },
  cell: { minWidth: 56, alignItems: 'center', justifyContent: 'center', gap: 4, padding: 4 },
  name: { fontSize: 7, color: Colors.trolleyGrey },
});
