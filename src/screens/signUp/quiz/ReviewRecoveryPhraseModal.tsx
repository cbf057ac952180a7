/*
 * Shows a title, an explanation and two ways to go on after a failed quiz. It keeps no state: the
 * caller opens it through `isOpen`, and a restart closes it because the new quiz has no errors.
 */
import { StyleSheet, View } from 'react-native';
import { Button, EButtonTheme } from '@/components/UI/Button';
import { Sheet } from '@/components/UI/overlay/Sheet';
import { Text } from '@/components/UI/Text';
import { MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import { sheetStyles } from '../sheetStyles';

const TEST_ID = 'ReviewRecoveryPhraseModal';

interface Props {
  isOpen: boolean;
  /**
   * Also serves as the sheet's `onClose`. Closing without a restart would leave a failed quiz,
   * whose keypad is disabled.
   */
  onRestart(): void;
  /**
   * Does not reset the quiz, so the sheet stays open until the screen is left.
   */
  onReview(): void;
}

/**
 * The sheet that opens after two wrong answers. It closes only with its buttons or when the user
 * leaves the quiz.
 */
export function ReviewRecoveryPhraseModal({ isOpen, onRestart, onReview }: Props) {
  const translate = useTranslation();
  // Used twice, as the visible heading and as the label of the sheet.
  const title = translate('titles.reviewRecoveryPhraseModal');
  return (
    <Sheet
      isOpen={isOpen}
      onClose={onRestart}
      label={title}
      isDismissable={false}
      letsBackThrough
      isDark
      style={sheetStyles.sheet}
    >
      <Text role="heading" style={sheetStyles.title} testID={`${TEST_ID}-Title`}>
        {title}
      </Text>
      <Text style={sheetStyles.text} testID={`${TEST_ID}-Description`}>
        {translate('descriptions.reviewRecoveryPhraseModal')}
      </Text>
      <View style={styles.buttons}>
        <Button
          title={translate('buttons.restartQuiz')}
          theme={EButtonTheme.lightOutline}
          onPress={onRestart}
          style={styles.button}
          testID={`${TEST_ID}-RestartButton`}
        />
        <Button
          title={translate('buttons.reviewPhrase')}
          theme={EButtonTheme.light}
          onPress={onReview}
          style={styles.button}
          testID={`${TEST_ID}-ReviewButton`}
        />
      </View>
    </Sheet>
  );
}

/**
 * With `flex: 1` both buttons get the same width, whatever the length of their titles.
 */
const styles = StyleSheet.create({
  buttons: { flexDirection: 'row', gap: MetricsSizes.small },
  button: { flex: 1, paddingHorizontal: MetricsSizes.tiny },
});
