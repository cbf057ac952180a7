import { isBusy, RpcError } from '@libs/chain-api/rpcError';
import { useIsFocused } from '@react-navigation/native';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { CrossIcon } from '@/components/Icons/CrossIcon';
import { Button } from '@/components/UI/Button';
import { ButtonIcon } from '@/components/UI/ButtonIcon';
import { LightTextInput } from '@/components/UI/LightTextInput';
import { Card } from '@/components/UI/overlay/Card';
import { Text } from '@/components/UI/Text';
import { TextLink } from '@/components/UI/TextLink';
import { useLogout } from '@/hooks/useLogout';
import { isEmailValid, isVerificationCodeValid, readVerificationCode } from '@/lib/email';
import { errorMessageKey, getErrorMessage } from '@/lib/errors';
import { UserCancelledError } from '@/platform/vault/userCancelledError';
import { toServiceError } from '@/repositories/webServices/serviceError';
import { toast } from '@/services/feedback/toast';
import { NORVIX_TERMS_URL, PRIVACY_POLICY_URL } from '@/services/networks/endpoints';
import { acceptTermsOfService, getAuthToken } from '@/store/account/terms';
import { useDispatch } from '@/store/hooks';
import { Colors, FontFamily, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';

type EAcceptTermsSteps = 'Initial' | 'EnterEmail' | 'ConfirmEmail';

/** The identity service returns these errors when it needs more data from the user. */
const stepAfterError = new Map<string, EAcceptTermsSteps>([
  ['Email required', 'EnterEmail'],
  ['Verification code required', 'ConfirmEmail'],
]);

const titles = {
  Initial: 'newTerms.modalTitle',
  EnterEmail: 'titles.emailRequired',
  ConfirmEmail: 'titles.verifyEmail',
} as const;

/** Returns whether the identity service has refused the e-mail address or the code, and is not just down. */
const isRefusal = (error: unknown): boolean =>
  error instanceof RpcError && error.json !== 'Error' && !isBusy(error) && error.status !== 500;

/** The card closes during this delay. */
const CLOSING_MS = 300;

/**
 * Asks the user to accept the new terms. A user who refuses is logged out. One who has accepted them, but cannot
 * read the service's e-mail, can close the card and use the wallet. The next start asks again.
 */
export function AcceptNewTermsModal({ onAccepted }: { onAccepted(): void }) {
  const translate = useTranslation();
  const dispatch = useDispatch();
  const { logout } = useLogout();
  // The card closes when the screen loses the focus, because it would cover the PIN screen that
  // signing opens.
  const isFocused = useIsFocused();
  const [step, setStep] = useState<EAcceptTermsSteps>('Initial');
  const [email, setEmail] = useState('');
  const [typedCode, setTypedCode] = useState('');
  const code = readVerificationCode(typedCode);
  const [isLoading, setLoading] = useState(false);
  const [isAccepted, setAccepted] = useState(false);

  const close = () => {
    setAccepted(true);
    setTimeout(onAccepted, CLOSING_MS);
  };

  const submit = async () => {
    if (isLoading || isAccepted) return;
    setLoading(true);
    try {
      const token = await dispatch(getAuthToken(email || undefined, code || undefined));
      await dispatch(acceptTermsOfService(token));
    } catch (error) {
      const nextStep = stepAfterError.get(getErrorMessage(error));
      const isCancelled = error instanceof UserCancelledError;
      if (nextStep) setStep(nextStep);
      // The service's own text could ask for the recovery phrase in the wallet's name.
      else if (!isCancelled) toast.error(translate(errorMessageKey(toServiceError(error).error)));
      if (nextStep || isCancelled || (step !== 'Initial' && isRefusal(error))) {
        setLoading(false);
        return;
      }
      // If the acceptance cannot be recorded, the user still needs the wallet. The next start asks again.
    }
    close();
  };
  const refuse = () => void logout().catch((error) => toast.error(getErrorMessage(error)));
  const leave = step === 'Initial' ? refuse : close;

  const title = translate(titles[step]);
  const isValid = {
    Initial: true,
    EnterEmail: isEmailValid(email),
    ConfirmEmail: isVerificationCodeValid(code),
  }[step];

  return (
    <Card isOpen={isFocused && !isAccepted} onClose={leave} label={title} style={styles.card}>
      <View style={styles.header}>
        <Text role="heading" style={styles.title} testID="modal-title">
          {title}
        </Text>
        <ButtonIcon
          icon={<CrossIcon size={20} color={Colors.eerieBlack} />}
          onPress={leave}
          accessibilityLabel={translate(step === 'Initial' ? 'buttons.signout' : 'buttons.close')}
          testID="modal-cross-button"
        />
      </View>
      {step === 'Initial' && <Agreement />}
      {step === 'EnterEmail' && (
        <>
          <Text style={styles.text} testID="modal-enterEmail-content-title">
            {translate('newTerms.provideEmail')}
          </Text>
          <LightTextInput
            value={email}
            handleInputChange={(text) => setEmail(text.trim())}
            onSubmitHandler={submit}
            placeholder={translate('placeholders.email')}
            autoCorrect={false}
            keyboardType="email-address"
            textContentType="emailAddress"
            returnKeyType="next"
            testID="modal-email-input"
          />
        </>
      )}
      {step === 'ConfirmEmail' && (
        <>
          <Text style={styles.text} testID="modal-verifyEmail-content-title">
            {translate('descriptions.verifyEmail')}
          </Text>
          <LightTextInput
            value={typedCode}
            handleInputChange={setTypedCode}
            onSubmitHandler={submit}
            placeholder={translate('placeholders.enterCode')}
            keyboardType="numeric"
            returnKeyType="done"
            testID="modal-code-input"
          />
        </>
      )}
      <Button
        title={translate(step === 'Initial' ? 'newTerms.buttonLabel' : 'buttons.continue')}
        onPress={submit}
        disabled={!isValid || isLoading}
        isLoading={isLoading}
        style={styles.button}
        testID="modal-button"
      />
    </Card>
  );
}

function Agreement() {
  const translate = useTranslation();
  return (
    <Text style={styles.text}>
      {translate('newTerms.beforeLinkPart')}
      <TextLink url={NORVIX_TERMS_URL} testID="modal-agreement-link">
        {translate('newTerms.termsLinkLabel')}
      </TextLink>
      {` ${translate('newTerms.middleLabelPart')} `}
      <TextLink url={PRIVACY_POLICY_URL} testID="modal-agreement-link">
        {translate('newTerms.policiesLinkLabel')}
      </TextLink>
      {`.${translate('newTerms.afterLinkPart')}`}
    </Text>
  );
}

const styles = StyleSheet.create({
  card: { gap: MetricsSizes.regular },
  header: { flexDirection: 'row', alignItems: 'center', gap: MetricsSizes.medium },
  title: {
    flex: 1,
    fontFamily: FontFamily.inter.semiBold,
    fontSize: FontSize.medium,
    lineHeight: LineHeight.large,
    color: Colors.eerieBlack,
  },
  text: { fontSize: FontSize.regular, lineHeight: LineHeight.large, color: Colors.gray52 },
  button: { marginTop: MetricsSizes.tiny },
});
