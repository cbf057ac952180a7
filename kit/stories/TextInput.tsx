import { type ComponentProps, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ErrorMessage } from '@/components/UI/ErrorMessage';
import { KeyboardDismissWrapper } from '@/components/UI/KeyboardDismissWrapper';
import { TextInput } from '@/components/UI/TextInput';
import { Colors } from '@/theme/theme';

function Field({ value = '', ...props }: Partial<ComponentProps<typeof TextInput>>) {
  const [text, setText] = useState(value);
  return <TextInput placeholder="User name" {...props} value={text} handleInputChange={setText} />;
}

export const States = () => (
  <KeyboardDismissWrapper>
    <View style={styles.onBlack}>
      <Field />
      <Field value="alice" />
      <Field value="alice" withValidityIcon isValid />
      <Field value="Alice!" withValidityIcon errorMessages="Only a to z and 1 to 5" />
      <Field withScanner placeholder="X-Chain Address" />
      <Field withScanner value="X-tavro1dy0c0yv3m4n5l6k7j8h9g0f1d2s3a4p5o6i7u8" />
      <Field withScanner value="X-tavro1dy0c0yv3m4n5l6k7j8h9g0f1d2s3a4p5o6i7u8" editable={false} />
      <Field
        value="a"
        errorMessages={[
          'The name needs at least 4 letters.',
          'An account with this name exists on the network already, and its owner has not given it up.',
        ]}
      />
      <Field
        value="abandon ability able about above absent absorb abstract absurd abuse access accident"
        multiline
        withPrivateView
        wrapperStyle={styles.phraseFrame}
        inputStyle={styles.phraseField}
      />
      <ErrorMessage message="An error on its own" />
    </View>
  </KeyboardDismissWrapper>
);

const styles = StyleSheet.create({
  onBlack: { padding: 20, backgroundColor: Colors.black },
  phraseFrame: { height: 74 },
  phraseField: { height: 74, lineHeight: 17.5 },
});
