/*
 * Renders buttons with fixed props so that their themes, states, text lengths and sizes can be
 * compared. ButtonStates draws one block per theme, while OnLight and OnDark choose the themes and
 * the background. Presses go to an empty handler or to none at all, except in EnterSubmits, which
 * keeps a count of them.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { CopyIcon } from '@/components/Icons/CopyIcon';
import { CrossIcon } from '@/components/Icons/CrossIcon';
import { PlaybackIcon } from '@/components/Icons/PlaybackIcon';
import { ShareIcon } from '@/components/Icons/ShareIcon';
import { SmallArrowLeftIcon } from '@/components/Icons/SmallArrowLeftIcon';
import { Button, EButtonTheme } from '@/components/UI/Button';
import { ButtonIcon } from '@/components/UI/ButtonIcon';
import { CircleButtonIcon } from '@/components/UI/CircleButtonIcon';
import { Colors, FontFamily } from '@/theme/theme';

const { dark, darkOutline, light, lightOutline } = EButtonTheme;
const noop = () => {};

/**
 * Returns an array without a wrapper, so each block needs the theme as its key; a theme listed
 * twice would give two equal keys. The four buttons of a block are enabled, disabled, loading and
 * disabled, and loading alone.
 */
const ButtonStates = ({ themes }: { themes: EButtonTheme[] }) =>
  themes.map((theme) => (
    <View key={theme} style={styles.states}>
      <Button theme={theme} title="Continue" onPress={noop} />
      <Button theme={theme} title="Continue" onPress={noop} disabled />
      <Button theme={theme} title="Continue" onPress={noop} isLoading disabled />
      <Button theme={theme} title="Continue" onPress={noop} isLoading />
    </View>
  ));

export const OnLight = () => <ButtonStates themes={[dark, darkOutline]} />;
export const OnDark = () => (
  <View style={styles.onBlack}>
    <ButtonStates themes={[light, lightOutline]} />
  </View>
);

/**
 * Both buttons in the row get flex: 1, which asks for equal shares of the width that is left after
 * the gap of 20.
 */
export const LongTexts = () => (
  <View style={styles.states}>
    <Button title="Ich habe die Nutzungsbedingungen gelesen und möchte fortfahren" onPress={noop} />
    <View style={styles.row}>
      <Button theme={darkOutline} title="Cancel" onPress={noop} style={styles.half} />
      <Button title="Send now" onPress={noop} style={styles.half} />
    </View>
  </View>
);

/** Enter presses this button, unless another one has the keyboard's focus. */
export const EnterSubmits = () => {
  // The title is built from this count, so a press that reached the handler can be seen: after two
  // of them it reads "Pressed 2 times".
  const [count, setCount] = useState(0);
  return (
    <Button title={`Pressed ${count} times`} onPress={() => setCount(count + 1)} withEnterSubmit />
  );
};

export const Icons = () => (
  <View style={styles.row}>
    <ButtonIcon icon={<SmallArrowLeftIcon />} onPress={noop} accessibilityLabel="Back" />
    <ButtonIcon icon={<CrossIcon />} onPress={noop} accessibilityLabel="Close" />
    <ButtonIcon
      text="Copy"
      textStyle={styles.text}
      icon={<CopyIcon size={17} />}
      style={styles.withText}
      onPress={noop}
    />
  </View>
);

/**
 * The icon's size is set apart from the circle's: 20 in a circle of 65, 14 in one of 24. The last
 * circle repeats the size of 35 with its own background.
 */
export const Circles = () => (
  <View style={[styles.row, styles.onBlack]}>
    <CircleButtonIcon
      size={65}
      icon={<PlaybackIcon size={20} color={Colors.black} />}
      accessibilityLabel="Play"
    />
    <CircleButtonIcon size={35} icon={<SmallArrowLeftIcon />} accessibilityLabel="Back" />
    <CircleButtonIcon size={24} icon={<ShareIcon size={14} />} accessibilityLabel="Share" />
    <CircleButtonIcon
      size={35}
      icon={<ShareIcon size={18} color={Colors.white} />}
      style={styles.grey}
      accessibilityLabel="Share"
    />
  </View>
);

/**
 * The components above read this only when they render, so it may be defined after them. The
 * bottom padding of onBlack is smaller because a block of states brings its own margin of 20,
 * which makes 28 below the last button.
 */
const styles = StyleSheet.create({
  states: { gap: 12, marginBottom: 20 },
  onBlack: { padding: 20, paddingBottom: 8, backgroundColor: Colors.black },
  row: { flexDirection: 'row', alignItems: 'center', gap: 20 },
  half: { flex: 1 },
  withText: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  text: { fontFamily: FontFamily.inter.medium },
  grey: { backgroundColor: Colors.gray34 },
});
