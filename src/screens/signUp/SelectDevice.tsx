/*
 * Lets the user pick where a passkey is to be created, or to go on without one, and forwards the
 * outcome to the recovery phrase step. Choosing a row only changes local state; the passkey is
 * requested on submission. A created passkey stays in the state of this screen, so coming back and
 * continuing with the same kind uses it again. The status guards against a second request while
 * one is running.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { choiceStyles } from '@/components/accounts/choiceStyles';
import { CheckIcon } from '@/components/Icons/CheckIcon';
import { KeyIcon } from '@/components/Icons/KeyIcon';
import { LaptopIcon } from '@/components/Icons/LaptopIcon';
import { YubikeyIcon } from '@/components/Icons/YubikeyIcon';
import { ErrorMessage } from '@/components/UI/ErrorMessage';
import { PressArea } from '@/components/UI/PressArea';
import { Text } from '@/components/UI/Text';
import { TextInput } from '@/components/UI/TextInput';
import { getErrorMessage } from '@/lib/errors';
import { cleanName } from '@/services/accounts/accountNames';
import { createAccountPasskey } from '@/store/account/passkeys';
import { Colors, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import type { DeviceStepResult } from '@/types/accounts';
import type { NewAccountScreenProps } from '@/types/routes';
import { EScreens } from '@/types/screens';
import { Description, Note, Step, StepButton, Title } from './Step';

/**
 * The method doubles as the switch for the rest of the screen: when it is undefined, no name field
 * is shown and no passkey is created. The constant assertion keeps the methods and translation
 * keys as literal types.
 */
const choices = [
  {
    method: 'platform',
    icon: <LaptopIcon />,
    title: 'signUp.thisDevice',
    subtitle: 'platforms.native',
  },
  {
    method: 'cross-platform',
    icon: <YubikeyIcon />,
    title: 'signUp.securityKey',
    subtitle: 'platforms.crossPlatform',
  },
  // Not every computer can create a passkey.
  {
    method: undefined,
    icon: <KeyIcon size={24} color={Colors.white} />,
    title: 'signUp.noPasskey',
    subtitle: 'signUp.phraseEachVisit',
  },
] as const;

/**
 * The step of the browser build that offers to create a passkey. Without a passkey, the user must
 * enter the phrase at each visit, because the browser does not store it.
 */
export function SelectDevice({ navigation, route }: NewAccountScreenProps<'SelectDevice'>) {
  const translate = useTranslation();
  // Holds the entry itself, not a copy, because the rows find the chosen one by comparing
  // references.
  const [chosen, setChosen] = useState<(typeof choices)[number]>(choices[0]);
  const [deviceName, setDeviceName] = useState('');
  // The passkey is kept for users who come back to this step. Otherwise they would create a second
  // one of the same kind.
  const [createdPasskey, setCreatedPasskey] = useState<DeviceStepResult>({});
  // Undefined means that nothing is running and nothing has failed since the last choice or
  // success.
  const [status, setStatus] = useState<'pending' | 'error'>();
  const { username, publicName } = route.params;
  const { method } = chosen;

  // Creating a passkey takes a while, and the user may have left this screen by then. Without the
  // check, the late result would pull them to the phrase step. The device's fields are added to
  // the earlier parameters, and an empty object adds none.
  const openNextStep = (device: DeviceStepResult) => {
    if (navigation.isFocused())
      navigation.navigate(EScreens.RecoveryPhrase, { ...route.params, ...device });
  };
  const submit = async () => {
    // The keyboard's submit key can call this while the button shows its spinner, so the button
    // alone would not prevent a second request.
    if (status === 'pending') return;
    if (!method) return openNextStep({});
    setStatus('pending');
    try {
      // On the first run the stored method is undefined and cannot equal the chosen one, so a
      // passkey is created. After one for 'platform', a second submission with 'platform' takes
      // the stored key, while 'cross-platform' creates another, which then takes its place in the
      // state.
      const decodedKey =
        createdPasskey.authenticationMethod === method
          ? createdPasskey.decodedKey
          : await createAccountPasskey({ name: username, displayName: publicName }, method);
      // Stored before the next step is opened, so the passkey is kept even if the user has moved
      // away meanwhile. The device name is left out because it may be edited between two
      // submissions.
      setCreatedPasskey({ decodedKey, authenticationMethod: method });
      setStatus(undefined);
      // Uses the local key, since the state set above is not visible in this run of the function.
      // The name is cleaned here and not while typing.
      openNextStep({ decodedKey, authenticationMethod: method, deviceName: cleanName(deviceName) });
    } catch (error) {
      // The details go to the debug log, and the user sees one general message whatever the cause.
      // The choice and the typed name are kept, so continuing again is a new attempt.
      debug.error('No passkey was created', getErrorMessage(error));
      setStatus('error');
    }
  };

  return (
    <Step
      testID="SelectDevice-TouchableArea"
      footer={
        <>
          {status === 'error' && <ErrorMessage message={translate('signUp.passkeyNotCreated')} />}
          <StepButton
            title={translate('buttons.continue')}
            onPress={submit}
            isLoading={status === 'pending'}
            testID="SelectDevice-SubmitButton"
          />
        </>
      }
    >
      <Title>{translate('titles.selectDeviceType')}</Title>
      <Description>{translate('signUp.passkey')}</Description>
      <View role="radiogroup" style={styles.choices}>
        {choices.map((choice) => (
          <PressArea
            key={choice.title}
            role="radio"
            aria-checked={choice === chosen}
            disabled={status === 'pending'}
            onPress={() => {
              setChosen(choice);
              // An error belonged to the earlier choice. The rows are disabled during a request,
              // so this cannot reset a pending status.
              setStatus(undefined);
            }}
            style={[choiceStyles.row, styles.choice, choice === chosen && choiceStyles.current]}
          >
            {choice.icon}
            <View style={choiceStyles.texts}>
              <Text style={choiceStyles.title}>{translate(choice.title)}</Text>
              <Text style={choiceStyles.subtitle}>{translate(choice.subtitle)}</Text>
            </View>
            {choice === chosen && <CheckIcon color={Colors.white} />}
          </PressArea>
        ))}
      </View>
      {method && (
        <>
          <TextInput
            value={deviceName}
            handleInputChange={setDeviceName}
            onSubmitHandler={submit}
            placeholder={translate('descriptions.deviceName')}
            autoCorrect={false}
            accessibilityLabel={translate('descriptions.deviceName')}
            testID="SelectDevice-TextInput"
          />
          <Note>{translate('descriptions.deviceNamePublic')}</Note>
        </>
      )}
    </Step>
  );
}

const styles = StyleSheet.create({
  choices: { gap: MetricsSizes.small, marginTop: MetricsSizes.regular },
  choice: { paddingVertical: MetricsSizes.tiny },
});
