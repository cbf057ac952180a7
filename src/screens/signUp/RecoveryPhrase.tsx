/*
 * Displays the words of a recovery phrase as a numbered list, with a button to copy them and one
 * to continue. The hook supplies the phrase and handles the continuation, including its loading
 * and failure states. A failure is shown just above the button, which stays in place so that the
 * user can press it again.
 */
import { useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { AnimatedOrderedList } from '@/components/UI/AnimatedOrderedList/AnimatedOrderedList';
import { CopyButton } from '@/components/UI/CopyButton';
import { ErrorMessage } from '@/components/UI/ErrorMessage';
import { usePreventScreenshot } from '@/hooks/usePreventScreenshot';
import { Colors, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import type { NewAccountScreenProps } from '@/types/routes';
import { Description, Step, StepButton, Title } from './Step';
import { useRecoveryPhraseHandler } from './useRecoveryPhraseHandler';

/** Shows the new account's recovery phrase for the user to write down. */
export function RecoveryPhrase(props: NewAccountScreenProps<'RecoveryPhrase'>) {
  // Called before anything is rendered, since the words are visible from the first frame on.
  usePreventScreenshot();
  const translate = useTranslation();
  const { phrase, processNavigation, isLoading, hasFailed } = useRecoveryPhraseHandler(props);
  // One item per word, so 'a b c' gives three, and the description takes its word count from this
  // list. The memo keeps the same array while the phrase is unchanged, so a change of the loading
  // or error state does not hand the animated list new items.
  const items = useMemo(() => phrase.split(' ').map((word) => ({ word, hidden: false })), [phrase]);

  return (
    <Step testID="RecoveryPhrase">
      <Title testID="RecoveryPhrase-Title">{translate('titles.recoveryPhrase')}</Title>
      <Description testID="RecoveryPhrase-Desc">
        {translate('descriptions.recoveryPhrase', { amount: items.length })}
      </Description>
      <AnimatedOrderedList items={items} wrapperStyle={styles.words} />
      <CopyButton value={phrase} color={Colors.white} testID="RecoveryPhrase_Copy-Phrase" />
      {/* In a footer, the button would cover the last words on a small screen. */}
      <View style={styles.end}>
        {hasFailed && (
          <View testID="RecoveryPhrase_error">
            <ErrorMessage message={translate('errors.savingKeys')} />
          </View>
        )}
        <StepButton
          title={translate('buttons.continue')}
          onPress={processNavigation}
          isLoading={isLoading}
          testID="RecoveryPhrase-Button"
        />
      </View>
    </Step>
  );
}

/**
 * The automatic top margin pushes the button to the bottom when the words leave room, which works
 * because the page's content grows to fill the screen. On a small screen it shrinks to nothing and
 * the button scrolls with the words.
 */
const styles = StyleSheet.create({
  // The padding leaves room for the focus ring.
  end: { gap: MetricsSizes.regular, marginTop: 'auto', paddingBottom: 4 },
  words: {
    marginTop: MetricsSizes.medium,
    marginBottom: MetricsSizes.tiny,
    padding: MetricsSizes.medium,
    borderWidth: 1,
    borderRadius: 12,
    borderColor: Colors.gray34,
  },
});
