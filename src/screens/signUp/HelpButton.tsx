/*
 * Shows a help button and, from the same component, the sheet it opens. The button sets a local
 * flag, and the sheet gets that flag along with a callback that clears it. Both the sheet's own
 * close action and its footer button go through this callback, so the flag stays the one source of
 * whether the sheet is open.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { CircleQuestionMarkIcon } from '@/components/Icons/CircleQuestionMarkIcon';
import { Button, EButtonTheme } from '@/components/UI/Button';
import { ButtonIcon } from '@/components/UI/ButtonIcon';
import { Sheet } from '@/components/UI/overlay/Sheet';
import { Text } from '@/components/UI/Text';
import { TextLink } from '@/components/UI/TextLink';
import { inBrowser } from '@/platform/target';
import { TOLVANE_UNIFIED_ACCOUNT_MODEL_INFO_URL } from '@/services/networks/endpoints';
import { Colors, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import { sheetStyles } from './sheetStyles';

/** The "?" button of the first step, with the sheet that explains what an account is. */
export function HelpButton() {
  const translate = useTranslation();
  // The sheet stays rendered while this is false and is told through its prop to be closed,
  // instead of being mounted and unmounted here.
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      <ButtonIcon
        icon={<CircleQuestionMarkIcon color={Colors.white} />}
        onPress={() => setOpen(true)}
        style={inBrowser && styles.besideEdge}
        accessibilityLabel={translate('signUp.help')}
      />
      <TermsAndConditionsInfoModal isOpen={isOpen} onClose={() => setOpen(false)} />
    </>
  );
}

/**
 * Prefix of the translation keys below: with '.titles.creatingAccount' it gives
 * 'termsAndConditionsInfoModal.titles.creatingAccount'.
 */
const TEXTS = 'termsAndConditionsInfoModal';
/**
 * Differs from the translation prefix in its capital first letter, so one constant cannot serve
 * for both.
 */
const TEST_ID = 'TermsAndConditionsInfoModal';

function TermsAndConditionsInfoModal({ isOpen, onClose }: { isOpen: boolean; onClose(): void }) {
  const translate = useTranslation();
  // Used twice: as the label of the sheet and as its first visible heading, so the two cannot
  // drift apart.
  const title = translate(`${TEXTS}.titles.creatingAccount`);
  return (
    <Sheet
      isOpen={isOpen}
      onClose={onClose}
      label={title}
      isDark
      style={sheetStyles.sheet}
      footer={
        <Button
          title={translate('buttons.close')}
          theme={EButtonTheme.light}
          onPress={onClose}
          testID={`${TEST_ID}-CloseButton`}
        />
      }
    >
      <Text role="heading" style={sheetStyles.title} testID={`${TEST_ID}-Title1`}>
        {title}
      </Text>
      <Text style={sheetStyles.text}>
        {`${translate(`${TEXTS}.descriptions.accountIsMasterKey`)} `}
        <TextLink url={TOLVANE_UNIFIED_ACCOUNT_MODEL_INFO_URL}>
          {translate(`${TEXTS}.descriptions.learnMoreHere`)}
        </TextLink>
        {` ${translate(`${TEXTS}.descriptions.unlockTheEcosystem`)}`}
      </Text>
      <Text role="heading" style={sheetStyles.title} testID={`${TEST_ID}-Title2`}>
        {translate(`${TEXTS}.titles.whatCanYouDo`)}
      </Text>
      <Text style={sheetStyles.text} testID={`${TEST_ID}-Description`}>
        {translate(`${TEXTS}.descriptions.securelyBuyStoreSend`)}
      </Text>
    </Sheet>
  );
}

/**
 * Applied in the browser build alone. Elsewhere the style expression is false, which React Native
 * ignores.
 */
const styles = StyleSheet.create({ besideEdge: { marginRight: MetricsSizes.medium } });
