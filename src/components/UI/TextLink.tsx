import { StyleSheet } from 'react-native';
import { openUrl } from '@/lib/links';
import { openOnEnter } from '@/platform/input/pressable';
import { Text } from './Text';

interface Props {
  url: string;
  children: string;
  testID?: string;
}

/** A link within a text that opens a web page inside the app. */
export function TextLink({ url, children, testID }: Props) {
  const open = () => void openUrl(url, true);
  return (
    <Text role="link" onPress={open} {...openOnEnter(open)} style={styles.link} testID={testID}>
      {children}
    </Text>
  );
}

const styles = StyleSheet.create({ link: { textDecorationLine: 'underline' } });
