import { ScrollView, StyleSheet, View } from 'react-native';
import { PressArea } from '@/components/UI/PressArea';
import { Text } from '@/components/UI/Text';
import { useAppContext } from '@/hooks/useAppContext';
import { currentAuthSelector } from '@/services/accounts/accountSelectors';
import { appService } from '@/services/appService';
import { toast } from '@/services/feedback/toast';
import { useDispatch, useSelector } from '@/store/hooks';
import { isTestNetworksEnabledSelector } from '@/store/selectors/settings';
import { setIsTestNetworksEnabledActionCreator } from '@/store/settings/actions';
import { Colors, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import { TEST_CHAINS } from '@/types/chains';
import { ESelectType, SelectRow } from './SelectRow';
import { Toggle } from './Toggle';

/** Lets the user choose the network. The whole wallet then starts again on it. */
export function NetworkScreen() {
  const translate = useTranslation();
  const dispatch = useDispatch();
  const { switchChain } = useAppContext();
  const actor = useSelector(currentAuthSelector)?.actor;
  const hasTestNetworks = useSelector(isTestNetworksEnabledSelector);
  const { chainName } = appService.wallet;
  const isOnTestNetwork = TEST_CHAINS.includes(chainName);

  const toggleTestNetworks = () => {
    if (isOnTestNetwork) {
      toast.error(translate('descriptions.switchMainNetworkWarning'), { duration: 2000 });
      return;
    }
    appService.settingsManager.setIsTestNetworksEnabled(!hasTestNetworks);
    dispatch(setIsTestNetworksEnabledActionCreator(!hasTestNetworks));
  };

  return (
    <ScrollView style={styles.page} contentContainerStyle={styles.content}>
      {appService.networkDict.map(({ key, value }) => (
        <SelectRow
          key={key}
          title={value}
          type={ESelectType.select}
          selected={key === chainName}
          disabled={key === chainName}
          callback={() => switchChain(key, dispatch, actor)}
          testID={`SelectRow-${key}`}
        />
      ))}
      <PressArea
        onPress={toggleTestNetworks}
        dimsOnPress={false}
        style={styles.testNetworks}
        role="switch"
        aria-checked={hasTestNetworks}
        testID="Network-testnetSwitch"
      >
        <View style={styles.texts}>
          <Text style={styles.title}>{translate('descriptions.enableTestNetworks')}</Text>
          {isOnTestNetwork && (
            <Text style={styles.hint}>{translate('descriptions.selectMainnetChain')}</Text>
          )}
        </View>
        <Toggle isOn={Boolean(hasTestNetworks)} disabled={isOnTestNetwork} />
      </PressArea>
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  page: { backgroundColor: Colors.white },
  content: { padding: MetricsSizes.medium, paddingTop: MetricsSizes.small },
  testNetworks: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: MetricsSizes.medium,
    marginTop: MetricsSizes.medium,
    padding: MetricsSizes.regular,
    borderRadius: 12,
    backgroundColor: Colors.grayLightest,
  },
  texts: { flex: 1, gap: MetricsSizes.tiny },
  title: {
    fontSize: FontSize.regular,
    lineHeight: LineHeight.large,
    color: Colors.eerieBlack,
  },
  hint: {
    fontSize: FontSize.small,
    lineHeight: LineHeight.medium,
    color: Colors.grey,
  },
});
