/*
 * Shows the search bar on a plain and on a black background. Light prints the text passed to
 * onSearch below the bar, so it can be seen when the handler is called, while Dark ignores it and
 * adds a long placeholder.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { SearchBar } from '@/components/UI/SearchBar';
import { Text } from '@/components/UI/Text';
import { Colors } from '@/theme/theme';

export const Light = () => {
  const [text, setText] = useState('');
  return (
    <View style={styles.column}>
      <SearchBar light onSearch={setText} testID="Light" />
      <Text>{text}</Text>
    </View>
  );
};

export const Dark = () => (
  <View style={[styles.column, styles.onBlack]}>
    <SearchBar onSearch={() => {}} />
    <SearchBar onSearch={() => {}} placeholder="A name, an address or the account of a friend" />
  </View>
);

const styles = StyleSheet.create({
  column: { gap: 20 },
  onBlack: { padding: 20, backgroundColor: Colors.black },
});
