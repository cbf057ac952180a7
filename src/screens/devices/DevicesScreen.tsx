import { type NavigationProp, useNavigation } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { BlurredCirclesBackground } from '@/components/UI/BlurredCirclesBackground';
import { Button, EButtonTheme } from '@/components/UI/Button';
import { Text } from '@/components/UI/Text';
import { useLogout } from '@/hooks/useLogout';
import { getErrorMessage } from '@/lib/errors';
import { formatNVXAccount } from '@/services/accounts/accountNames';
import { currentAuthSelector } from '@/services/accounts/accountSelectors';
import { toast } from '@/services/feedback/toast';
import { isEnteredKey } from '@/services/web/enteredKey';
import { setCurrentAuthSelectedWAKey } from '@/store/account/actions';
import { getDeviceKeys } from '@/store/account/browserKeys';
import { useDispatch, useRepositories, useSelector } from '@/store/hooks';
import { Colors, FontFamily, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import type { WaKeyRecord } from '@/types/accounts';
import { EBlockchains } from '@/types/chains';
import type { TabRoutes } from '@/types/routes';
import { EScreens } from '@/types/screens';
import { KeyForm } from './KeyForm';
import { KeyRow } from './KeyRow';

/**
 * Lists the keys with which the web build can sign. A typed key is kept in memory only, so the page
 * asks for it again after a reload.
 */
export function DevicesScreen() {
  const translate = useTranslation();
  const auth = useSelector(currentAuthSelector);
  const { deviceKeys, selectKey } = useDeviceKeys();
  const { logout } = useLogout();
  const selected = auth?.selectedWaKey;
  const rows = deviceKeys.map((key) => (
    <KeyRow
      key={key.fullKey}
      title={key.key_name || translate('devices.deviceKey')}
      subtitle={key.key.rpid}
      isSelected={key.fullKey === selected?.fullKey}
      onPress={() => selectKey(key)}
    />
  ));

  return (
    <View style={styles.page}>
      <BlurredCirclesBackground horizontalFlipped />
      <ScrollView contentContainerStyle={styles.content} keyboardShouldPersistTaps="handled">
        {selected ? (
          <>
            <Text role="heading" style={styles.title}>
              {translate('titles.devices')}
            </Text>
            {isEnteredKey(selected) && (
              <KeyRow
                title={translate('devices.typedKey')}
                subtitle={translate('devices.untilClosed')}
                isSelected
                onPress={async () => {}}
              />
            )}
            {rows}
          </>
        ) : (
          <>
            <Text role="heading" style={styles.title}>
              {translate('devices.enterAgain')}
            </Text>
            <Text style={styles.text}>
              {translate('devices.forgotten', { account: formatNVXAccount(auth?.actor) })}
            </Text>
            <KeyForm />
            {rows.length > 0 && <Text style={styles.text}>{translate('devices.orDevice')}</Text>}
            {rows}
            <Button
              title={translate('buttons.signout')}
              theme={EButtonTheme.lightOutline}
              onPress={logout}
              testID="Devices-SignOutButton"
            />
          </>
        )}
      </ScrollView>
    </View>
  );
}

function useDeviceKeys() {
  const navigation = useNavigation<NavigationProp<TabRoutes>>();
  const dispatch = useDispatch();
  const repositories = useRepositories();
  const auth = useSelector(currentAuthSelector);
  const [deviceKeys, setDeviceKeys] = useState<WaKeyRecord[]>([]);

  const actor = auth?.actor;
  // biome-ignore lint/correctness/useExhaustiveDependencies: every account has its own keys
  useEffect(() => {
    let isCurrent = true;
    setDeviceKeys([]);
    dispatch(getDeviceKeys()).then(
      (keys) => isCurrent && setDeviceKeys(keys),
      (error) => debug.error('The device keys were not loaded', getErrorMessage(error)),
    );
    return () => {
      isCurrent = false;
    };
  }, [dispatch, actor]);

  /** Selects a device key after checking that this browser can sign with it. */
  const selectKey = async (key: WaKeyRecord): Promise<void> => {
    if (!auth || repositories.family !== EBlockchains.NORVIX) return;
    try {
      await repositories.account.authenticateDevice(auth, key);
      dispatch(setCurrentAuthSelectedWAKey(key));
      if (!auth.selectedWaKey) navigation.navigate(EScreens.Wallet);
    } catch (error) {
      toast.error(getErrorMessage(error));
    }
  };
  return { deviceKeys, selectKey };
}

const styles = StyleSheet.create({
  page: { flex: 1, overflow: 'hidden', backgroundColor: Colors.black },
  content: {
    gap: MetricsSizes.regular,
    paddingTop: MetricsSizes.extraHuge,
    paddingHorizontal: MetricsSizes.medium,
    paddingBottom: MetricsSizes.large,
  },
  title: {
    fontFamily: FontFamily.inter.semiBold,
    fontSize: FontSize.subHuge,
    color: Colors.white,
  },
  text: {
    fontSize: FontSize.regular,
    lineHeight: LineHeight.large,
    color: Colors.philippineSilver,
  },
});
