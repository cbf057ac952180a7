/*
 * Tries out two functions of the device from buttons: requesting permissions and copying a string.
 * Permissions looks up the pressed name in what usePermission returns, and the outcome comes back
 * through callbacks that replace the text above the buttons.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '@/components/UI/Button';
import { Text } from '@/components/UI/Text';
import { useCopyString } from '@/hooks/useCopyString';
import { usePermission } from '@/hooks/usePermission';

/** Requests the permissions of the phone. */
export const Permissions = () => {
  const permissions = usePermission();
  const [result, setResult] = useState('Not requested');
  // The order of the callbacks matters: the first reports a refusal, the second a grant. The keyof
  // type limits the name to permissions that the hook offers.
  const ask = (name: keyof typeof permissions) =>
    permissions[name].checkWithRequest(
      () => setResult(`No ${name}`),
      () => setResult(`The ${name} may be used`),
    );
  return (
    <View style={styles.column}>
      <Text>{result}</Text>
      <Button title="Camera" onPress={() => ask('camera')} />
      <Button title="Storage" onPress={() => ask('storage')} />
      <Button title="Contacts" onPress={() => ask('contacts')} />
    </View>
  );
};

export const Copy = () => {
  const { copyString } = useCopyString();
  return <Button title="Copy" onPress={() => copyString('X-tavro1dy0c0yv3m4n5')} />;
};

const styles = StyleSheet.create({ column: { gap: 10 } });
