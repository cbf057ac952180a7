/*
 * Two result screens of the sign-up share one layout with an icon, the formatted account name, a
 * title, a sentence and a single button. Each screen hands its own content to the layout and
 * decides where the button leads: the first goes on to the request for the account, the second
 * replaces the navigation state of the parent. Nothing is registered here, because the account
 * exists by the time the second screen opens.
 */
import { type ReactNode, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { Icon } from '@/components/Icons/Icon';
import { onBackButton } from '@/platform/input/backButton';
import { formatNVXAccount } from '@/services/accounts/accountNames';
import { onlyTabs } from '@/services/navigation';
import { Colors, FontFamily, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import type { NewAccountScreenProps } from '@/types/routes';
import { EScreens } from '@/types/screens';
import { Description, Step, StepButton, Title } from './Step';

/**
 * Each string holds several subpaths that start with "M", so one icon draws the figure and its
 * tick with the same stroke.
 */
const SHIELD = 'M12 2.5l8 3v6c0 4.6-3.2 8.4-8 10c-4.8-1.6-8-5.4-8-10v-6ZM8.5 12l2.5 2.5l4.5-5';
const PERSON = 'M5.5 7.5a4 4 0 1 0 8 0a4 4 0 1 0-8 0ZM2.5 20.5a7 6 0 0 1 14 0M16.5 11l2 2l3.5-4';

/**
 * The parameters come from VerifyPhrase, which has taken the phrase out of them. They are passed
 * on whole, since the request for the account reads the names and keys from them.
 */
export function AccountBackupComplete({
  navigation,
  route,
}: NewAccountScreenProps<'AccountBackupComplete'>) {
  const translate = useTranslation();
  // This page stays mounted below all later steps, so Android's back button does nothing in those
  // steps either.
  useEffect(() => onBackButton(() => true), []);
  return (
    <Completion
      id="AccountBackupComplete"
      icon={SHIELD}
      username={route.params.username}
      note={translate('signUp.oneStepLeft')}
      button={translate('buttons.continue')}
      onPress={() => navigation.navigate(EScreens.CreateAccount, { ...route.params })}
    >
      {translate('titles.accountBackupComplete')}
    </Completion>
  );
}

/**
 * Opens after the e-mail code, or directly from CreateAccount if no code was needed. The reset
 * drops the sign-up steps, so nothing leads back into them. Without a parent navigator the button
 * does nothing.
 */
export function AccountCreated({ navigation, route }: NewAccountScreenProps<'AccountCreated'>) {
  const translate = useTranslation();
  return (
    <Completion
      id="AccountCreated"
      icon={PERSON}
      username={route.params.username}
      note={translate('signUp.signTerms')}
      button={translate('buttons.viewAccount')}
      onPress={() => navigation.getParent()?.reset(onlyTabs)}
    >
      {translate('titles.yourAccountCreated')}
    </Completion>
  );
}

interface Props {
  /**
   * Prefix of the test IDs: "AccountCreated" gives "AccountCreated-Title".
   */
  id: string;
  /** The SVG path of the icon. */
  icon: string;
  username: string;
  /** A sentence below the title. */
  note: string;
  button: string;
  onPress(): void;
  /** The text of the title. */
  children: ReactNode;
}

const Completion = ({ id, icon, username, note, button, onPress, children }: Props) => (
  <Step
    footer={
      <StepButton title={button} onPress={onPress} withEnterSubmit testID={`${id}-SubmitButton`} />
    }
  >
    <View style={styles.column}>
      <Icon size={72} lines={icon} strokeWidth={1.25} color={Colors.white} />
      <Description testID={`${id}-Username`}>{formatNVXAccount(username)}</Description>
      <Title style={styles.title} testID={`${id}-Title`}>
        {children}
      </Title>
      <Description style={styles.note}>{note}</Description>
    </View>
  </Step>
);

const styles = StyleSheet.create({
  column: { alignItems: 'center', gap: MetricsSizes.small, marginTop: 70 },
  title: { fontFamily: FontFamily.inter.bold, textAlign: 'center' },
  note: { textAlign: 'center', color: Colors.white },
});
