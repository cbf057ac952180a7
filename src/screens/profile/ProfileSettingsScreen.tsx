/*
 * Lets the user change the display name and the avatar of the current account. The screen takes
 * the auth record from the store and hands it to a form, which keeps only what was typed or picked
 * and derives the rest on each render. Both edits are compared with the record, and the values
 * that differ go out together in one `updateProfile` action. The outcome appears above the save
 * button, either as an error text or as a note that disappears after three seconds.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { InfoIcon } from '@/components/Icons/InfoIcon';
import { LockIcon } from '@/components/Icons/LockIcon';
import { getAvatarSource } from '@/components/UI/avatarSource';
import { Button } from '@/components/UI/Button';
import { Caption } from '@/components/UI/Caption';
import { ErrorMessage } from '@/components/UI/ErrorMessage';
import { FormPage } from '@/components/UI/FormPage';
import { ImageWithPreloader } from '@/components/UI/ImageWithPreloader';
import { LightTextInput } from '@/components/UI/LightTextInput';
import { Text } from '@/components/UI/Text';
import { useAccountId } from '@/hooks/useAccountId';
import { getFailureText } from '@/lib/errors';
import { cleanName, formatNVXAccount } from '@/services/accounts/accountNames';
import { currentAuthSelector } from '@/services/accounts/accountSelectors';
import { appService } from '@/services/appService';
import { updateProfile } from '@/store/account/updateProfile';
import { useDispatch, useSelector } from '@/store/hooks';
import { Colors, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import type { AuthRecord } from '@/types/accounts';
import { ProfileAvatarButton } from './ProfileAvatarButton';

const SUCCESS_NOTE_MS = 3000;

export function ProfileSettingsScreen() {
  const auth = useSelector(currentAuthSelector);
  // The key resets the form, so that text typed for one account is never saved for another.
  const id = useAccountId();
  return auth ? <ProfileForm key={id} auth={auth} /> : null;
}

/**
 * Mounted only while there is an auth record, so `auth` is never missing here. The edits live in
 * this component alone and are lost when it unmounts.
 */
function ProfileForm({ auth }: { auth: AuthRecord }) {
  const translate = useTranslation();
  const dispatch = useDispatch();
  // Until they are edited, the name and the avatar follow the account, whose profile may still be
  // loading.
  const [typedName, setTypedName] = useState<string>();
  const [pickedAvatar, setPickedAvatar] = useState<string>();
  // Undefined before the first save, after a failed one and once the success note has expired. A
  // failure is kept in `error` instead.
  const [status, setStatus] = useState<'updating' | 'updated'>();
  const [error, setError] = useState('');
  const { isNorvixWallet, isTavroWallet } = appService.wallet;

  // With `??`, a field that the user has emptied stays empty. With `||`, the old name would jump
  // back in as soon as the last letter was deleted.
  const text = typedName ?? auth.name ?? '';
  // Built from the typed text alone, so an untouched field does not count as a change. For an
  // account named "Ann", typing "Bob" gives a `displayName` of "Bob", while typing "Ann" again
  // gives undefined.
  const name = cleanName(typedName ?? '');
  // A name can be changed here, but not given to an account that has none.
  const displayName = name && auth.name && name !== auth.name ? name : undefined;
  // Picking the avatar that the account already has is no change, so it is left out of the update.
  const avatar = pickedAvatar === auth.avatar ? undefined : pickedAvatar;
  const isUpdating = status === 'updating';
  // One change is enough, and the other value is then sent as undefined.
  const canSave = Boolean(displayName || avatar) && !isUpdating;

  // The cleanup cancels the timer if another save starts within the 3000 ms or the form unmounts.
  // Otherwise the old timer would clear the 'updating' status of the later save.
  useEffect(() => {
    if (status !== 'updated') return;
    const timer = setTimeout(() => setStatus(undefined), SUCCESS_NOTE_MS);
    return () => clearTimeout(timer);
  }, [status]);

  const save = async () => {
    // The text field submits through this function as well, and the disabled state of the button
    // does not hold that back.
    if (!canSave) return;
    setStatus('updating');
    setError('');
    try {
      await dispatch(updateProfile({ displayName, avatar }));
      setStatus('updated');
    } catch (failure) {
      // The edits are still in the state, so the button is enabled again and the same values can
      // be sent once more.
      setStatus(undefined);
      setError(getFailureText(failure));
    }
  };

  return (
    <FormPage>
      <View style={styles.portrait}>
        <ImageWithPreloader
          source={getAvatarSource(pickedAvatar ?? auth.avatar)}
          imageStyle={styles.avatar}
          resizeMode="cover"
        />
        {isNorvixWallet && (
          <ProfileAvatarButton
            setAvatar={setPickedAvatar}
            setError={setError}
            isUpdating={isUpdating}
          />
        )}
      </View>
      {isNorvixWallet && <AccountName actor={auth.actor} />}
      <View style={styles.field}>
        <Caption>{translate('descriptions.changeDisplayName')}</Caption>
        <LightTextInput
          value={text}
          handleInputChange={setTypedName}
          onBlur={() => typedName && setTypedName(name)}
          onSubmitHandler={save}
          // Only Norvix accounts have an `actor`. Their names are read-only on Tavro networks.
          editable={!(isTavroWallet && auth.actor)}
          autoCorrect={false}
          accessibilityLabel={translate('descriptions.changeDisplayName')}
          testID="ProfileSettings-NameInput"
        />
      </View>
      <View style={styles.outcome}>
        {error !== '' && <ErrorMessage message={error} />}
        {status === 'updated' && (
          <Text role="status" style={[styles.note, styles.success]}>
            {translate('profileHasBeenUpdated')}
          </Text>
        )}
      </View>
      <Button
        title={translate('buttons.save')}
        onPress={save}
        disabled={!canSave}
        isLoading={isUpdating}
        testID="ProfileSettings-SaveButton"
      />
    </FormPage>
  );
}

/**
 * Shows the account name as plain text with a lock, and below it a hint that it cannot be changed.
 * `actor` may be undefined and is passed to the formatter as it is.
 */
function AccountName({ actor }: { actor?: string }) {
  const translate = useTranslation();
  return (
    <View style={styles.field}>
      <View style={styles.locked}>
        <Text style={styles.actor}>{formatNVXAccount(actor)}</Text>
        <LockIcon size={20} color={Colors.gray6f} />
      </View>
      <View style={styles.info}>
        <InfoIcon size={16} />
        <Text style={styles.note}>{translate('descriptions.accNameNotChange')}</Text>
      </View>
    </View>
  );
}

/**
 * Half of this is the corner radius: 80 by 80 with a radius of 40 gives a circle.
 */
const AVATAR_SIZE = 80;

/**
 * `outcome` grows into the spare height and aligns its content to the bottom, which puts messages
 * right above the save button. `success` follows `note` in the style array, so its colour wins.
 */
const styles = StyleSheet.create({
  portrait: { alignSelf: 'center', marginVertical: MetricsSizes.small },
  avatar: { width: AVATAR_SIZE, height: AVATAR_SIZE, borderRadius: AVATAR_SIZE / 2 },
  field: { gap: 8, marginBottom: MetricsSizes.small },
  locked: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 48,
    paddingHorizontal: MetricsSizes.regular,
    borderRadius: 8,
    backgroundColor: Colors.whiteSmoke,
  },
  actor: { flex: 1, fontSize: FontSize.regular, color: Colors.gray6f },
  info: { flexDirection: 'row', alignItems: 'center', gap: MetricsSizes.tiny },
  note: {
    flexShrink: 1,
    fontSize: FontSize.small,
    lineHeight: LineHeight.medium,
    color: Colors.blueGray,
  },
  outcome: { flexGrow: 1, justifyContent: 'flex-end' },
  success: { textAlign: 'center', color: Colors.green008C07 },
});
