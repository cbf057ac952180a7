/*
 * Shows checkboxes that can be switched, with and without a title, on a plain and on a black
 * background. Toggled owns the state that the checkbox receives through its props, and the stories
 * differ only in the theme and the layout around it.
 */
import { type ComponentProps, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Checkbox } from '@/components/UI/Checkbox';
import { Colors } from '@/theme/theme';

/**
 * The isChecked prop is only the starting value, as useState ignores it after the first render.
 * The other props are spread first, so the state and the handler set here win over an onPress from
 * the caller.
 */
function Toggled({ isChecked = false, ...props }: ComponentProps<typeof Checkbox>) {
  const [isOn, setOn] = useState(isChecked);
  return <Checkbox {...props} isChecked={isOn} onPress={() => setOn(!isOn)} />;
}

const AllStates = ({ theme }: { theme: 'light' | 'dark' }) => (
  <>
    <View style={styles.row}>
      <Toggled theme={theme} />
      <Toggled theme={theme} isChecked />
    </View>
    <Toggled theme={theme} title="Add this account" />
    <Toggled theme={theme} title="Add this account" isChecked />
    <Toggled
      theme={theme}
      title="I understand that nobody can restore my recovery phrase, and that whoever has it has my money"
    />
  </>
);

export const Light = () => (
  <View style={styles.column}>
    <AllStates theme="light" />
  </View>
);
export const Dark = () => (
  <View style={[styles.column, styles.onBlack]}>
    <AllStates theme="dark" />
  </View>
);
/**
 * No theme is passed here, so the checkbox uses its own default.
 */
export const LightOnBlack = () => (
  <View style={[styles.row, styles.onBlack]}>
    <Toggled />
    <Toggled isChecked />
  </View>
);

const styles = StyleSheet.create({
  column: { gap: 20 },
  row: { flexDirection: 'row', gap: 20 },
  onBlack: { padding: 20, backgroundColor: Colors.black },
});
