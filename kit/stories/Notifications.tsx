/*
 * Triggers toasts and confirmation questions from a list of buttons and from inside an open sheet.
 * The entries of actions give the list its labels as well as its handlers, so a new entry adds a
 * button. OverSheet reuses two of them to show how messages appear while another layer is open.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, TextInput, View } from 'react-native';
import { Sheet } from '@/components/UI/overlay/Sheet';
import { PressArea } from '@/components/UI/PressArea';
import { Text } from '@/components/UI/Text';
import { confirmAlert } from '@/services/feedback/confirmAlert';
import { toast, toastOptions, styles as toastStyles } from '@/services/feedback/toast';
import { EConfirmButtonStyle } from '@/types/feedback';

export const fullScreen = true;

const actions = {
  success: () => toast.success('Successfully copied!'),
  error: () => toast.error('The account could not be loaded. Check your connection and try again.'),
  // The shared options are spread first, so the duration and the style given here replace theirs.
  // The style is replaced as a whole, which is why the common part has to be listed again beside
  // the warning.
  warning: () =>
    toast.show('You have a pending transaction', {
      ...toastOptions,
      duration: 1_000_000,
      style: [toastStyles.common, toastStyles.warning],
    }),
  'on top': () => toast.show('Plain', { placement: 'top' }),
  question: () => {
    // The name tells what the bare true in the last argument would mean.
    const closeOnOverlayClick = true;
    confirmAlert(
      'Camera permission is denied',
      'You can grant camera access in settings',
      [
        { text: 'Open settings', onPress: () => toast.success('Opened') },
        { text: 'Cancel', style: EConfirmButtonStyle.cancel },
      ],
      closeOnOverlayClick,
    );
  },
  'two questions': () => {
    // Both questions are asked in the same press, without waiting for an answer, so confirmAlert
    // has to deal with the second while the first is still unanswered.
    confirmAlert('First?', '', [{ text: 'Yes' }]);
    confirmAlert('Second?', '', [{ text: 'Yes' }]);
  },
  'long question': () =>
    confirmAlert(
      'Would you like to restake the rewards that you have just claimed from all validators?',
      '',
      [{ text: 'No, I would rather keep them' }, { text: 'Yes, restake all of my rewards' }],
    ),
};

/**
 * The names are keys of one object, so they are unique and can serve as React keys. The buttons
 * appear in the order in which the entries are written.
 */
export const All = () => (
  <View style={styles.page}>
    {Object.entries(actions).map(([name, action]) => (
      <Pressable key={name} role="button" onPress={action}>
        <Text>{name}</Text>
      </Pressable>
    ))}
  </View>
);

export function OverSheet() {
  // The sheet depends on this state alone, so onClose has to set it back to false or the sheet
  // would stay open.
  const [isOpen, setOpen] = useState(false);
  return (
    <View style={styles.page}>
      <PressArea onPress={() => setOpen(true)}>
        <Text>Open the sheet</Text>
      </PressArea>
      <Sheet isOpen={isOpen} onClose={() => setOpen(false)} label="Account">
        <View style={styles.page}>
          <TextInput aria-label="Name" placeholder="Name" />
          <PressArea onPress={actions.success}>
            <Text>Copy</Text>
          </PressArea>
          <PressArea onPress={actions.question}>
            <Text>Ask</Text>
          </PressArea>
        </View>
      </Sheet>
    </View>
  );
}

const styles = StyleSheet.create({ page: { padding: 20, gap: 16 } });
