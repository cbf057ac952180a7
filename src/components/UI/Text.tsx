import { createContext, type Ref, useContext } from 'react';
import { Text as NativeText, StyleSheet, type TextProps } from 'react-native';
import { arabicLine } from '@/lib/arabicLine';
import { Colors, FontFamily } from '@/theme/theme';
import { shownLanguage } from '@/translations/translate';

/** True for texts inside another text. */
const NestedContext = createContext(false);

const withDirectionMarks = (text: string) => (shownLanguage() === 'ar' ? arabicLine(text) : text);

/** A text in the wallet's font and colour. Nested texts inherit the style of the outer one. */
export function Text({ style, children, ...props }: TextProps & { ref?: Ref<NativeText> }) {
  const isNested = useContext(NestedContext);
  const isString = typeof children === 'string';
  return (
    <NativeText {...props} style={isNested ? style : [styles.text, style]}>
      {isString ? withDirectionMarks(children) : <NestedContext value>{children}</NestedContext>}
    </NativeText>
  );
}

const styles = StyleSheet.create({
  text: {
    fontFamily: FontFamily.inter.normal,
    color: Colors.black,
    // Rows are not mirrored for Arabic, so a label that is aligned to the right would touch its value.
    textAlign: 'left',
  },
});
