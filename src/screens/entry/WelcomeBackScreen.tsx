/*
 * Shows a login form with two tabs, one for each way to type a secret, above a single login
 * button. The typed text is kept per tab, while the error message and the advice come from
 * `useLogin` and are shared by both tabs. A submit takes the text of the named tab, cleans it,
 * locks the form and hands it to `tryLogin`, which does the navigation and reports failures
 * through its own state. The form therefore only has to manage the text, the chosen tab and the
 * lock.
 */
import { useHeaderHeight } from '@react-navigation/elements';
import { useRef, useState } from 'react';
import { Keyboard, KeyboardAvoidingView, StyleSheet, View } from 'react-native';
import { BlurredCirclesBackground } from '@/components/UI/BlurredCirclesBackground';
import { Button, EButtonTheme } from '@/components/UI/Button';
import { KeyboardDismissWrapper } from '@/components/UI/KeyboardDismissWrapper';
import { Text } from '@/components/UI/Text';
import { CollapsibleTabs } from '@/components/UI/tabs/CollapsibleTabs';
import { CustomTabBar, type TabBarProps } from '@/components/UI/tabs/CustomTabBar';
import { useInstabugPrivateView } from '@/hooks/useInstabugPrivateView';
import { usePreventScreenshot } from '@/hooks/usePreventScreenshot';
import { cleanInput } from '@/lib/visibleText';
import { waitForSpinner } from '@/lib/wait';
import { dismissScreenKeyboard } from '@/platform/input/pressable';
import { layoutHelper } from '@/platform/layout/layoutHelper';
import { inBrowser } from '@/platform/target';
import { Colors, FontFamily, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import { ERequestStatusType, EWelcomeBackTabs } from '@/types/enums';
import type { ImportAccountScreenProps } from '@/types/routes';
import { PrivateKey } from './PrivateKey';
import { RecoveryPhrase } from './RecoveryPhrase';
import { useLogin } from './useLogin';

/**
 * This is the starting state, the value that clears both fields, and the list of names that
 * `changeTab` accepts. Updates copy it instead of changing it, so it stays empty.
 */
const nothingTyped = { [EWelcomeBackTabs.RecoveryPhrase]: '', [EWelcomeBackTabs.PrivateKey]: '' };
/**
 * `submit` looks up the kind with the value of the enum, so the enum values must equal these keys.
 * In `useLogin` the kind selects the message for a secret without accounts.
 */
const secretKinds = { RecoveryPhrase: 'recoveryPhrase', PrivateKey: 'privateKey' } as const;

/** The form for logging in with a recovery phrase or a private key. */
export function WelcomeBackScreen({ navigation }: ImportAccountScreenProps<'WelcomeBack'>) {
  usePreventScreenshot();
  const form = useRef<View>(null);
  useInstabugPrivateView(form);
  const translate = useTranslation();
  const paddingTop = useHeaderHeight() + MetricsSizes.medium;

  const [tab, setTab] = useState<EWelcomeBackTabs>(EWelcomeBackTabs.RecoveryPhrase);
  const [typed, setTyped] = useState(nothingTyped);
  const [isLoading, setLoading] = useState(false);
  // The callback empties both fields once the secret is stored. If the login fails before that,
  // the text remains, so that the user can correct it.
  const { requestStatus, errorMessage, advice, tryLogin, setErrorMessage } = useLogin(
    navigation,
    () => setTyped(nothingTyped),
  );

  // The first call binds the tab, the second receives its text. Input is dropped during a login,
  // so that the field keeps showing the text that is being checked.
  const changeText = (name: EWelcomeBackTabs) => (text: string) => {
    if (isLoading) return;
    // This removes the advice along with the message, because `useLogin` derives both from the
    // same failure.
    setErrorMessage(null);
    setTyped((others) => ({ ...others, [name]: text }));
  };
  // The tab contents receive this function too, and the button's `disabled` does not apply there.
  // That is why it checks for empty text and a running login itself.
  const submit = async (name: EWelcomeBackTabs) => {
    const text = cleanInput(typed[name]);
    if (!text || isLoading) return;
    dismissScreenKeyboard();
    setLoading(true);
    // Waiting here lets the loading state reach the screen before the login work starts.
    await waitForSpinner();
    // `tryLogin` catches login failures and shows them, so the next line runs after a failed login
    // as well and unlocks the form.
    await tryLogin(text, secretKinds[name]);
    setLoading(false);
  };
  const changeTab = (name: string) => {
    // The error is shared, so without this the other tab would show a message about text that is
    // not its own.
    setErrorMessage(null);
    Keyboard.dismiss();
    if (name in nothingTyped) setTab(name as EWelcomeBackTabs);
  };

  // Text of nothing but spaces counts as empty and keeps the button disabled.
  const isFilled = (name: EWelcomeBackTabs) => typed[name].trim() !== '';
  const { RecoveryPhrase: phrase, PrivateKey: key } = EWelcomeBackTabs;
  const shared = { onSubmitHandler: submit, errorMessages: errorMessage, advice };
  const tabs = [
    {
      name: phrase,
      label: translate('titles.recoveryPhrase'),
      content: (
        <RecoveryPhrase
          {...shared}
          recoveryPhrase={typed[phrase]}
          handleInputRecoveryPhrase={changeText(phrase)}
        />
      ),
    },
    {
      name: key,
      label: translate('titles.privateKey'),
      content: (
        <PrivateKey {...shared} privateKey={typed[key]} handleInputPrivateKey={changeText(key)} />
      ),
    },
  ];

  // It scrolls away, because large text and the keyboard would otherwise leave no room for the field.
  const header = (
    <>
      <Text role="heading" style={styles.title}>
        {translate('titles.welcomeBack')}
      </Text>
      <Text style={styles.description}>{translate('descriptions.enterKey')}</Text>
    </>
  );

  // `isLoading` covers the wait before `tryLogin` sets the status to pending. Meanwhile the
  // `untouchable` style also blocks touches on the tabs and fields.
  return (
    <View style={styles.page}>
      <BlurredCirclesBackground horizontalFlipped />
      <KeyboardDismissWrapper>
        <KeyboardAvoidingView
          behavior="padding"
          enabled={!inBrowser}
          keyboardVerticalOffset={MetricsSizes.medium}
          style={[styles.content, { paddingTop }, isLoading && styles.untouchable]}
        >
          <View ref={form} style={styles.form}>
            <CollapsibleTabs
              header={header}
              tabs={tabs}
              onTabChange={changeTab}
              renderTabBar={renderTabBar}
              style={styles.tabs}
            />
          </View>
          <Button
            title={translate('buttons.login')}
            theme={EButtonTheme.light}
            onPress={() => submit(tab)}
            disabled={!isFilled(tab) || isLoading || requestStatus === ERequestStatusType.pending}
            isLoading={isLoading}
            testID="WelcomeBack-SubmitButton"
          />
        </KeyboardAvoidingView>
      </KeyboardDismissWrapper>
    </View>
  );
}

/**
 * Defined outside the component, this function stays the same between renders. It may refer to
 * `styles` below, because it runs only after the module has loaded.
 */
const renderTabBar = (props: TabBarProps) => (
  <CustomTabBar
    {...props}
    wrapperStyle={styles.tabBar}
    tabStyle={styles.tab}
    indicatorStyle={styles.indicator}
    colors={{ active: Colors.white }}
  />
);

const styles = StyleSheet.create({
  page: { flex: 1, overflow: 'hidden', backgroundColor: Colors.black },
  content: {
    flex: 1,
    paddingHorizontal: MetricsSizes.medium,
    // This is a margin because KeyboardAvoidingView sets the bottom padding itself.
    marginBottom: layoutHelper.getSafeAreaBottomMargin(),
  },
  untouchable: { pointerEvents: 'none' },
  title: {
    fontFamily: FontFamily.inter.semiBold,
    fontSize: FontSize.subHuge,
    color: Colors.white,
  },
  description: {
    marginTop: MetricsSizes.small,
    marginBottom: MetricsSizes.regular,
    fontSize: FontSize.regular,
    lineHeight: LineHeight.large,
    color: Colors.philippineSilver,
  },
  form: { flex: 1 },
  tabs: { backgroundColor: Colors.transparent },
  tabBar: { backgroundColor: Colors.transparent },
  tab: { borderBottomWidth: 1, borderColor: Colors.gray34 },
  indicator: { height: 2, backgroundColor: Colors.white },
});
