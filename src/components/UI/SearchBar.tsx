/*
 * Renders a text field with an icon and hands each change of its text to the parent. The text
 * lives only in this component's state, so a parent can follow it but cannot set or clear it.
 * `light` picks one of two themes, which supply both styles and plain colours. `memo` saves a
 * render only if the parent passes the same `onSearch` function again.
 */
import { memo, useState } from 'react';
import { StyleSheet, TextInput, View } from 'react-native';
import { SearchIcon } from '@/components/Icons/SearchIcon';
import { keepFocusOnSubmit } from '@/platform/input/pressable';
import { inBrowser, target } from '@/platform/target';
import { Colors, FontFamily, FontSize, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';

interface Props {
  /** Called immediately at every change. */
  onSearch: (text: string) => void;
  /** Use this on white screens. */
  light?: boolean;
  placeholder?: string;
  testID?: string;
}

/** A search field that stores its own text. */
export const SearchBar = memo(function SearchBar({
  onSearch,
  light = false,
  placeholder,
  testID,
}: Props) {
  const translate = useTranslation();
  const [text, setText] = useState('');
  const [isFocused, setFocused] = useState(false);
  const theme = themes[light ? 'light' : 'dark'];
  // `||` also replaces an empty placeholder. The same words serve as the accessible name, which
  // remains when typed text hides the placeholder.
  const label = placeholder || translate('placeholders.search');

  return (
    <View style={[styles.row, theme.row, isFocused && theme.focused]}>
      <SearchIcon color={theme.icon} />
      <TextInput
        {...keepFocusOnSubmit}
        value={text}
        onChangeText={(changed) => {
          // The field is controlled, so without this update it would not keep what was typed. The
          // parent gets the same text, untrimmed and without delay; one that filters a long list
          // can pass a debounced function, as `SearchableList` does.
          setText(changed);
          onSearch(changed);
        }}
        onFocus={() => setFocused(true)}
        onBlur={() => setFocused(false)}
        placeholder={label}
        placeholderTextColor={theme.placeholder}
        autoCapitalize="none"
        autoCorrect={false}
        returnKeyType="search"
        aria-label={label}
        testID={testID}
        style={[styles.field, theme.text]}
      />
    </View>
  );
});

/** Text fields of Android phones have a vertical padding of their own. */
const hasOwnPadding = target === 'android' && !inBrowser;

/**
 * `minWidth: 0` lets the field shrink in a narrow row, where a browser would otherwise hold an
 * input at its default width.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingVertical: hasOwnPadding ? 0 : MetricsSizes.small + 2,
    paddingHorizontal: MetricsSizes.regular,
    borderRadius: 8,
  },
  field: {
    flex: 1,
    minWidth: 0,
    marginLeft: MetricsSizes.small,
    fontFamily: FontFamily.inter.normal,
    fontSize: FontSize.regular,
    // The row shows the focus instead.
    outlineWidth: 0,
  },
});

/**
 * Focus must not change the size of the row. The dark row has a border at all times and only
 * recolours it, while the light row has none and gets an outline, which takes up no space.
 */
const themes = {
  light: {
    ...StyleSheet.create({
      row: { backgroundColor: Colors.whiteSmoke },
      focused: { outlineWidth: 1, outlineStyle: 'solid', outlineColor: Colors.philippineSilver },
      text: { color: Colors.eerieBlack },
    }),
    icon: Colors.black,
    placeholder: Colors.trolleyGrey,
  },
  dark: {
    ...StyleSheet.create({
      row: { borderWidth: 1, borderColor: Colors.gray34, backgroundColor: Colors.black },
      focused: { borderColor: Colors.philippineSilver },
      text: { color: Colors.white },
    }),
    icon: Colors.grey,
    placeholder: Colors.grey,
  },
};
