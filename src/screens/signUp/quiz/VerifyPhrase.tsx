import { StyleSheet } from 'react-native';
import { safelyGoBack } from '@/services/navigation';
import { useTranslation } from '@/translations/translate';
import type { NewAccountScreenProps } from '@/types/routes';
import { EScreens } from '@/types/screens';
import { Description, Note, Step, Title } from '../Step';
import { AnimatedWordChecker } from './AnimatedWordChecker';
import { isFailed } from './quiz';
import { ReviewRecoveryPhraseModal } from './ReviewRecoveryPhraseModal';
import { TwelveNumberKeyboard } from './TwelveNumberKeyboard';
import { useWordQuizHandler } from './useWordQuizHandler';

/**
 * Asks for the positions of three words in the phrase, which only a user who has written it down
 * can know.
 */
export function VerifyPhrase({ navigation, route }: NewAccountScreenProps<'VerifyPhrase'>) {
  const translate = useTranslation();
  const { phrase, ...params } = route.params;
  // The screen is replaced, so that the phrase leaves the navigation state and no swipe leads back
  // to a finished quiz.
  const { quiz, submit, restart } = useWordQuizHandler(phrase, () =>
    navigation.replace(EScreens.AccountBackupComplete, params),
  );

  return (
    <Step testID="VerifyPhrase-Wrapper">
      <Title testID="VerifyPhrase-Title">{translate('titles.verifyPhrase')}</Title>
      <Description testID="VerifyPhrase-Desc">{translate('descriptions.verifyPhrase')}</Description>
      <AnimatedWordChecker quiz={quiz} />
      <Note style={styles.hint} testID="VerifyNumberInPhrase-Desc">
        {translate('descriptions.verifyNumberInPhrase', { amount: phrase.split(' ').length })}
      </Note>
      <TwelveNumberKeyboard onPress={submit} disabled={isFailed(quiz)} />
      <ReviewRecoveryPhraseModal
        isOpen={isFailed(quiz)}
        onRestart={restart}
        onReview={safelyGoBack(navigation)}
      />
    </Step>
  );
}

const styles = StyleSheet.create({ hint: { textAlign: 'center' } });
