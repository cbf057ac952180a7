/*
 * Asks for an account name and shows, while the user types, which rules it meets. The hook judges
 * the current text and returns the rules along with the state of the availability lookup. The
 * button and the submission depend on the availability rule alone, and the other rules are there
 * to explain. An accepted name becomes the first parameter that the following steps carry along.
 */
import { useState } from 'react';
import { ActivityIndicator, Keyboard, StyleSheet, View } from 'react-native';
import { SmallCrossIcon } from '@/components/Icons/SmallCrossIcon';
import { TickIcon } from '@/components/Icons/TickIcon';
import { ErrorMessage } from '@/components/UI/ErrorMessage';
import { TextInput } from '@/components/UI/TextInput';
import { inBrowser } from '@/platform/target';
import { Colors, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import type { NewAccountScreenProps } from '@/types/routes';
import { EScreens } from '@/types/screens';
import { Description, Note, Step, StepButton, Title } from './Step';
import { useUsername } from './useUsername';

/**
 * Each entry is both a key of the hook's rules and the last part of a key under 'validators.'.
 * Availability is drawn separately, because it can also be pending or broken and changes its label
 * when the name is taken.
 */
const FORM_RULES = ['minTextLength', 'maxTextLength', 'lowerCase'] as const;

/** The step that asks for the name of the account on the chain. */
export function Username({ navigation }: NewAccountScreenProps<'Username'>) {
  const translate = useTranslation();
  const [username, setUsername] = useState('');
  const { rules, isTaken, isLookingUp, hasFailed } = useUsername(username);
  const submit = () => {
    // The keyboard's submit key gets here even while the button is disabled, for instance during a
    // lookup.
    if (!rules.usernameAvailable) return;
    Keyboard.dismiss();
    navigation.navigate(EScreens.PublicName, { username });
  };

  return (
    <Step
      testID="Username-TouchableArea"
      footer={
        <StepButton
          title={translate('buttons.continue')}
          onPress={submit}
          disabled={!rules.usernameAvailable}
          testID="Username-SubmitButton"
        />
      }
    >
      <Title>{translate('titles.username')}</Title>
      <Description>{translate('descriptions.username')}</Description>
      <TextInput
        autoFocus={inBrowser}
        value={username}
        // Keyboards add a space to a suggested word.
        handleInputChange={(text) => setUsername(text.trim())}
        onSubmitHandler={submit}
        placeholder={translate('placeholders.username')}
        autoCorrect={false}
        textContentType="nickname"
        returnKeyType="next"
        accessibilityLabel={translate('titles.username')}
        testID="Username-TextInput"
      />
      {FORM_RULES.map((rule) => (
        <Rule key={rule} label={translate(`validators.${rule}`)} isMet={rules[rule]} />
      ))}
      <Rule
        label={
          isTaken
            ? translate('signUp.usernameTaken', { account: `@${username}` })
            : translate('validators.usernameAvailable')
        }
        isMet={rules.usernameAvailable}
        isBroken={isTaken}
        isPending={isLookingUp}
      />
      {hasFailed && <ErrorMessage message={translate('signUp.usernameNotChecked')} />}
    </Step>
  );
}

/**
 * The two optional flags are for a rule that needs a lookup. Without them a rule is either met or
 * still open.
 */
interface RuleProps {
  label: string;
  isMet: boolean;
  isBroken?: boolean;
  isPending?: boolean;
}

/**
 * Draws one line of the checklist. It has the role of a checkbox so that screen readers announce
 * whether the rule is met, and is marked disabled and kept out of the tab order because the user
 * cannot tick it.
 */
function Rule({ label, isMet, isBroken, isPending }: RuleProps) {
  // A met rule shows the tick regardless of this value. A cross means that the rule has definitely
  // failed, an empty circle that it is not met yet.
  const unmet = isBroken ? <SmallCrossIcon /> : <View style={styles.circle} />;
  return (
    <View
      accessible
      role="checkbox"
      aria-checked={isMet}
      aria-disabled
      tabIndex={-1}
      style={styles.rule}
    >
      <View style={styles.mark}>{isMet ? <TickIcon color={Colors.white} /> : unmet}</View>
      <Note style={[styles.label, isMet && styles.met, isBroken && styles.broken]}>{label}</Note>
      {isPending && <ActivityIndicator size="small" color={Colors.nickel} />}
    </View>
  );
}

/**
 * The mark's fixed width of 14 holds the 12 wide circle and its replacements alike, so the label
 * does not shift when the mark changes. In the label's style list the broken colour comes last and
 * would win over the met one.
 */
const styles = StyleSheet.create({
  rule: { flexDirection: 'row', alignItems: 'center', gap: MetricsSizes.small, minHeight: 30 },
  mark: { width: 14, alignItems: 'center' },
  circle: { width: 12, height: 12, borderWidth: 1.5, borderRadius: 6, borderColor: Colors.grey },
  label: { flexShrink: 1 },
  met: { color: Colors.white },
  broken: { color: Colors.errorText },
});
