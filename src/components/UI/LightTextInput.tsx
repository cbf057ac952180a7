import type { ComponentProps } from 'react';
import { StyleSheet } from 'react-native';
import { Colors } from '@/theme/theme';
import { TextInput } from './TextInput';

/** The text field of white screens, which has no margins. */
export const LightTextInput = (props: ComponentProps<typeof TextInput>) => (
  <TextInput
    {...props}
    wrapperStyle={[styles.frame, props.editable === false && styles.locked]}
    inputStyle={props.editable === false ? styles.lockedText : styles.text}
  />
);

const styles = StyleSheet.create({
  frame: {
    marginTop: 0,
    marginBottom: 0,
    borderColor: Colors.lightGray,
    outlineColor: Colors.eerieBlack,
    outlineOffset: -1,
  },
  locked: { borderColor: Colors.whiteSmoke, backgroundColor: Colors.whiteSmoke },
  text: { color: Colors.eerieBlack },
  lockedText: { color: Colors.gray6f },
});
