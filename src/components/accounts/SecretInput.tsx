/*
 * Renders a controlled multiline field for secret text and, below it, either advice or the
 * caller's own elements. The parent holds the text: typing and accepting a suggested correction
 * both report through the same change callback, and the new value comes back as a prop. The height
 * is computed from a number of lines, so that the words stay visible without scrolling.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { PressArea } from '@/components/UI/PressArea';
import { Text } from '@/components/UI/Text';
import { TextInput } from '@/components/UI/TextInput';
import { useReloadOnReturn } from '@/hooks/useReloadOnReturn';
import { W_WIDTH } from '@/platform/layout/constants';
import type { TypedKeyAdvice } from '@/services/keys/typedKeyAdvice';
import { Colors, FontFamily, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';

interface Props {
  value: string;
  /**
   * Receives the whole new text, whether it was typed or comes from the suggested correction.
   */
  onChange: (text: string) => void;
  onSubmit: () => void;
  placeholder: string;
  /**
   * Null means that there is no error. The field gets an empty string in that case.
   */
  errorMessage: string | null;
  advice?: TypedKeyAdvice;
  testID: string;
  /** Elements below the field, which are hidden while there is advice. */
  children?: ReactNode;
}

/** The field for a recovery phrase or private key, with advice below it if the input is wrong. */
export function SecretInput({ value, onChange, errorMessage, advice, ...props }: Props) {
  useReloadOnReturn();
  const translate = useTranslation();
  // Kept in a constant so that the check against undefined below still holds for TypeScript inside
  // the press handler. Advice without a correction shows its text but no link.
  const corrected = advice?.corrected;
  return (
    <>
      <TextInput
        value={value}
        handleInputChange={onChange}
        onSubmitHandler={props.onSubmit}
        placeholder={props.placeholder}
        errorMessages={errorMessage ?? ''}
        multiline
        withPrivateView
        autoCorrect={false}
        keyboardType="ascii-capable"
        returnKeyType="done"
        textContentType="none"
        wrapperStyle={styles.frame}
        inputStyle={styles.field}
        accessibilityLabel={props.placeholder}
        testID={props.testID}
      />
      {advice ? (
        <View style={styles.advice}>
          <Text style={styles.text}>{advice.text}</Text>
          {corrected !== undefined && (
            <PressArea onPress={() => onChange(corrected)} hitSlop={MetricsSizes.small}>
              <Text style={styles.correct}>{translate('typedKey.correct')}</Text>
            </PressArea>
          )}
        </View>
      ) : (
        props.children
      )}
    </>
  );
}

/**
 * The field's line height and the height computed from it must stay equal, or the last line would
 * be cut off.
 */
const LINE_HEIGHT = LineHeight.medium;
/** All 24 words must fit, since the user cannot check a word that is out of sight. */
const LINES = W_WIDTH < 360 ? 6 : 5;
/**
 * A window 359 wide gets 6 lines and one 360 wide gets 5, because narrow lines hold fewer words.
 * The padding is counted twice, for top and bottom, and the input is 2 lower than its frame.
 */
const FIELD_HEIGHT = LINES * LINE_HEIGHT + 2 * MetricsSizes.small + 2;

const styles = StyleSheet.create({
  frame: { height: FIELD_HEIGHT, marginTop: MetricsSizes.medium, marginBottom: MetricsSizes.small },
  field: {
    height: FIELD_HEIGHT - 2,
    lineHeight: LINE_HEIGHT,
    fontSize: FontSize.small,
    textAlignVertical: 'top',
  },
  advice: { alignItems: 'flex-start', gap: MetricsSizes.small, marginTop: MetricsSizes.small },
  text: {
    fontFamily: FontFamily.inter.normal,
    fontSize: FontSize.small,
    lineHeight: LineHeight.medium,
    color: Colors.white,
  },
  correct: {
    fontFamily: FontFamily.inter.semiBold,
    fontSize: FontSize.small,
    lineHeight: LineHeight.medium,
    color: Colors.white,
    textDecorationLine: 'underline',
  },
});
