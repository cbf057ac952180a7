import { memo, useRef, useState } from 'react';
import {
  TextInput as Field,
  type TextInputProps as FieldProps,
  type StyleProp,
  StyleSheet,
  type TextStyle,
  View,
  type ViewStyle,
} from 'react-native';
import { ScannerIcon } from '@/components/Icons/ScannerIcon';
import { SmallCrossIcon } from '@/components/Icons/SmallCrossIcon';
import { TickIcon } from '@/components/Icons/TickIcon';
import { useAfterRender } from '@/hooks/useAfterRender';
import { useInstabugPrivateView } from '@/hooks/useInstabugPrivateView';
import { keepFocusOnSubmit, submitOnEnter } from '@/platform/input/pressable';
import { target } from '@/platform/target';
import { Colors, FontFamily, FontSize, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import { ButtonIcon } from './ButtonIcon';
import { ErrorMessage } from './ErrorMessage';

type PassedFieldProp =
  | 'placeholder'
  | 'editable'
  | 'autoFocus'
  | 'autoCapitalize'
  | 'autoCorrect'
  | 'caretHidden'
  | 'multiline'
  | 'returnKeyType'
  | 'textContentType'
  | 'keyboardType'
  | 'onBlur'
  | 'onKeyPress'
  | 'testID'
  | 'accessibilityLabel';

interface Props extends Pick<FieldProps, PassedFieldProp> {
  value: string;
  handleInputChange: (text: string) => void;
  /** Called when the return key is pressed. */
  onSubmitHandler?: () => void;
  /** Shows an icon for valid or invalid input, unless there is a scanner button. */
  withValidityIcon?: boolean;
  isValid?: boolean;
  /** Use this on white screens. */
  onLight?: boolean;
  withScanner?: boolean;
  onScannerPress?: () => void;
  /** Set this for secrets: bug reports mask the field, and spellcheckers and autofill do not read it. */
  withPrivateView?: boolean;
  errorMessages?: string | readonly string[];
  /** The style of the view that contains the frame and the error messages. */
  containerStyle?: StyleProp<ViewStyle>;
  /** The style of the frame. */
  wrapperStyle?: StyleProp<ViewStyle>;
  inputStyle?: StyleProp<TextStyle>;
}

/** A text field for dark screens, or with `onLight` for white ones. */
export const TextInput = memo(function TextInput({
  value,
  handleInputChange,
  onSubmitHandler,
  withValidityIcon = false,
  isValid = false,
  onLight = false,
  withScanner = false,
  onScannerPress,
  withPrivateView = false,
  errorMessages,
  containerStyle,
  wrapperStyle,
  inputStyle,
  editable = true,
  onBlur,
  autoCapitalize = 'none',
  accessibilityLabel,
  ...fieldProps
}: Props) {
  const field = useRef<Field>(null);
  const skipsMasking = !withPrivateView;
  useInstabugPrivateView(field, skipsMasking);
  const [isFocused, setFocused] = useState(false);
  const submit = useAfterRender(() => onSubmitHandler?.());
  const translate = useTranslation();
  const color = onLight ? Colors.black : Colors.white;

  return (
    <View style={containerStyle}>
      <View
        style={[
          styles.frame,
          !editable && (onLight ? styles.lockedOnLight : styles.locked),
          isFocused && [styles.focused, { borderColor: color, outlineColor: color }],
          wrapperStyle,
        ]}
      >
        <Field
          {...keepFocusOnSubmit}
          {...fieldProps}
          ref={field}
          value={value}
          onChangeText={handleInputChange}
          onSubmitEditing={submit}
          onFocus={() => setFocused(true)}
          onBlur={(event) => {
            setFocused(false);
            onBlur?.(event);
          }}
          editable={editable}
          aria-label={accessibilityLabel}
          autoCapitalize={autoCapitalize}
          // Browsers write the content of fields with autocompletion to the disk, to restore the page later.
          // "sms-otp" tells Android to suggest codes from text messages, and no names or passwords.
          autoComplete={withPrivateView ? 'off' : 'sms-otp'}
          importantForAutofill={withPrivateView ? 'no' : undefined}
          spellCheck={withPrivateView ? false : undefined}
          {...(fieldProps.multiline && onSubmitHandler && submitOnReturn(onSubmitHandler))}
          enablesReturnKeyAutomatically
          placeholderTextColor={Colors.trolleyGrey}
          style={[
            styles.field,
            fieldProps.multiline && styles.multiline,
            value !== '' && { color },
            inputStyle,
          ]}
        />
        {withValidityIcon && !withScanner && value !== '' && <ValidityMark isValid={isValid} />}
        {withScanner && target !== 'web' && (
          <ButtonIcon
            icon={<ScannerIcon size={24} color={color} />}
            onPress={onScannerPress}
            isDisabled={!editable}
            accessibilityLabel={translate('buttons.scanQRCode')}
            style={styles.scanner}
          />
        )}
      </View>
      <Errors messages={errorMessages} />
    </View>
  );
});

const ValidityMark = ({ isValid }: { isValid: boolean }) => (
  <View style={[styles.mark, isValid ? styles.valid : styles.invalid]}>
    {isValid ? (
      <TickIcon color={Colors.white} testID="TextInput-TickIcon" />
    ) : (
      <SmallCrossIcon size={12} color={Colors.white} testID="TextInput-CrossIcon" />
    )}
  </View>
);

function Errors({ messages }: { messages: Props['errorMessages'] }) {
  if (!messages) return null;
  if (typeof messages === 'string') return <ErrorMessage message={messages} />;
  return (
    <View style={styles.errors} testID="TextInput-ErrorMessage">
      {messages.map((message) => (
        <ErrorMessage key={message} message={message} />
      ))}
    </View>
  );
}

/** Returns props that make the return key submit a multiline field instead of adding a line. */
const submitOnReturn = (submit: () => void) =>
  ({ submitBehavior: 'blurAndSubmit', blurOnSubmit: true, ...submitOnEnter(submit) }) as const;

const HEIGHT = 48;

const styles = StyleSheet.create({
  frame: {
    flexDirection: 'row',
    alignItems: 'center',
    height: HEIGHT,
    marginTop: MetricsSizes.extraLarge,
    marginBottom: MetricsSizes.regular,
    borderWidth: 1,
    borderRadius: 8,
    borderColor: Colors.whisper,
  },
  locked: { backgroundColor: Colors.whiteWithOpacity30 },
  lockedOnLight: { backgroundColor: Colors.whiteSmoke },
  focused: { outlineWidth: 1, outlineStyle: 'solid' },
  field: {
    flex: 1,
    minWidth: 0,
    height: HEIGHT,
    paddingVertical: 0,
    paddingHorizontal: MetricsSizes.regular,
    fontFamily: FontFamily.inter.normal,
    fontSize: FontSize.regular,
    color: Colors.trolleyGrey,
    // The frame shows the focus instead.
    outlineWidth: 0,
  },
  multiline: { paddingVertical: MetricsSizes.small },
  mark: {
    alignItems: 'center',
    justifyContent: 'center',
    width: 18,
    height: 18,
    marginRight: MetricsSizes.regular,
    borderRadius: 9,
  },
  valid: { backgroundColor: Colors.positive },
  invalid: { backgroundColor: Colors.negative },
  errors: { gap: MetricsSizes.tiny },
  scanner: {
    alignItems: 'center',
    justifyContent: 'center',
    width: HEIGHT,
    height: HEIGHT,
    marginLeft: -MetricsSizes.small,
    borderRadius: 8,
    outlineOffset: -4,
  },
});
