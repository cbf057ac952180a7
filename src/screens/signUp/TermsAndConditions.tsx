/*
 * Asks the user to accept two documents before the sign-up can go on. One set of keys ties
 * everything together: it names the checkbox states, the links and the translated labels, and its
 * order is the order of the rows. The hook owns the two flags, the screen passes each row its flag
 * and a toggle, and the continue button is enabled once both flags are true.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { NorvixLogoIcon } from '@/components/Icons/NorvixLogoIcon';
import { Checkbox } from '@/components/UI/Checkbox';
import { ProductName } from '@/components/UI/ProductName';
import { Text } from '@/components/UI/Text';
import { TextLink } from '@/components/UI/TextLink';
import { appService } from '@/services/appService';
import { PRIVACY_POLICY_URL } from '@/services/networks/endpoints';
import { Colors, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import type { NewAccountScreenProps } from '@/types/routes';
import { EScreens } from '@/types/screens';
import { Description, Note, Step, StepButton, Title } from './Step';

/**
 * A further key also needs a starting state, a part in the acceptance check, a document address
 * and a label under 'buttons.', or the user could continue without agreeing to it.
 */
const EUserAgreements = {
  termsOfService: 'termsOfService',
  privacyPolicy: 'privacyPolicy',
} as const;
/**
 * Shares its name with the object above, which TypeScript permits because types and values are
 * separate. It stands for the union of the two keys.
 */
type EUserAgreements = keyof typeof EUserAgreements;

/**
 * Holds the state of the checkboxes. It is not stored: once the account exists, the wallet reports
 * to the identity service that the terms were accepted.
 */
function useUserAgreement() {
  // Both start unaccepted, so agreeing takes an action by the user for each document.
  const [status, setStatus] = useState({ termsOfService: false, privacyPolicy: false });
  return {
    status,
    isAllTermsAccepted: status.termsOfService && status.privacyPolicy,
    // Works from the latest state instead of the rendered one, so two toggles in quick succession
    // both count. Toggling the privacy policy from false gives true and leaves the terms as they
    // were.
    toggle: (key: EUserAgreements) => setStatus((latest) => ({ ...latest, [key]: !latest[key] })),
  };
}

export function TermsAndConditions({ navigation }: NewAccountScreenProps<'TermsAndConditions'>) {
  const translate = useTranslation();
  const { status, isAllTermsAccepted, toggle } = useUserAgreement();
  // Has the same keys as the agreements, so a row finds its address by the key it is drawn for.
  const documents = {
    termsOfService: appService.constants.TERMS_URL,
    privacyPolicy: PRIVACY_POLICY_URL,
  };

  return (
    <Step
      testID="TermsOfService-TouchableArea"
      footer={
        <StepButton
          title={translate('buttons.continue')}
          onPress={() => navigation.navigate(EScreens.Username)}
          disabled={!isAllTermsAccepted}
          testID="TermsOfService-SubmitButton"
        />
      }
    >
      <View style={styles.logo}>
        <NorvixLogoIcon size={28} />
        <ProductName size={FontSize.large} />
      </View>
      <Title>{translate('titles.createAnAccount')}</Title>
      <Description>
        {translate('descriptions.termsAndConditions.accessMultipleBlockchains')}
      </Description>
      <Note style={styles.request}>
        {translate('descriptions.termsAndConditions.pleaseReadAndAgree')}
      </Note>
      {Object.values(EUserAgreements).map((key) => (
        <AgreementItem
          key={key}
          label={translate(`buttons.${key}`)}
          url={documents[key]}
          isAccepted={status[key]}
          handleAcceptToggle={() => toggle(key)}
        />
      ))}
    </Step>
  );
}

interface AgreementProps {
  label: string;
  url: string;
  isAccepted: boolean;
  handleAcceptToggle(): void;
}

/**
 * The row and its checkbox call the same handler, so a press on the text beside the checkbox
 * counts as well. The spoken label joins the agreement phrase and the document's name, because the
 * checkbox itself has no visible text.
 */
function AgreementItem({ label, url, isAccepted, handleAcceptToggle }: AgreementProps) {
  const agree = useTranslation()('descriptions.termsAndConditions.iReadAndAgree');
  return (
    // Keyboards and screen readers focus the checkbox and the link, but not the row around them.
    <Pressable
      onPress={handleAcceptToggle}
      accessible={false}
      tabIndex={-1}
      style={styles.row}
      testID={`AgreementItem-Touchable-${label}`}
    >
      <Checkbox
        isChecked={isAccepted}
        onPress={handleAcceptToggle}
        accessibilityLabel={`${agree} ${label}`}
      />
      <Text style={styles.agreement} testID="AgreementItem-Text">
        {`${agree} `}
        <TextLink url={url} testID="AgreementItem-Link">
          {label}
        </TextLink>
      </Text>
    </Pressable>
  );
}

/**
 * The automatic top margin of the request pushes it and the rows after it to the bottom of the
 * page when there is room. Its top padding keeps a gap to the description when there is none.
 */
const styles = StyleSheet.create({
  logo: { flexDirection: 'row', alignItems: 'center', gap: 8, marginBottom: MetricsSizes.large },
  request: { marginTop: 'auto', paddingTop: MetricsSizes.large, marginBottom: MetricsSizes.small },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: MetricsSizes.regular,
    paddingVertical: MetricsSizes.small,
  },
  agreement: {
    flex: 1,
    fontSize: FontSize.small,
    lineHeight: LineHeight.medium,
    color: Colors.white,
  },
});
