import { SectionList, StyleSheet, View } from 'react-native';
import { CrossIcon } from '@/components/Icons/CrossIcon';
import { ButtonIcon } from '@/components/UI/ButtonIcon';
import { Header } from '@/components/UI/Header';
import { RefreshControl } from '@/components/UI/RefreshControl';
import { Text } from '@/components/UI/Text';
import { useRefreshByUserWithAbort } from '@/hooks/useRefreshByUserWithAbort';
import { useStatusBar } from '@/hooks/useStatusBar';
import { safelyGoBack } from '@/services/navigation';
import { loadActiveAsset } from '@/store/activeAsset/operations';
import { useDispatch, useSelector } from '@/store/hooks';
import { tavroValidationsSelector } from '@/store/selectors/stakingRewards';
import { Colors, FontFamily, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import type { WalletScreenProps } from '@/types/routes';
import { StakingRewardRow } from './StakingRewardRow';

/** Lists the account's delegations from the history of the active asset. */
export function StakingRewards({ navigation }: WalletScreenProps<'StakingRewards'>) {
  const translate = useTranslation();
  const dispatch = useDispatch();
  const data = useSelector(tavroValidationsSelector);
  const { isRefetchingByUser, refetchByUser } = useRefreshByUserWithAbort(() =>
    dispatch(loadActiveAsset({ isHistoryUpdate: true, isStakingUpdate: true })),
  );
  useStatusBar('light-content');

  return (
    <View style={styles.screen}>
      <Header
        title={translate('staking.stakingRewards')}
        headerLeft={
          <ButtonIcon
            icon={<CrossIcon color={Colors.white} />}
            onPress={safelyGoBack(navigation)}
            accessibilityLabel={translate('buttons.close')}
            testID="StakingRewards-Header-Back_Button"
          />
        }
      />
      <SectionList
        sections={data.length > 0 ? [{ title: translate('rewards.validation'), data }] : []}
        keyExtractor={({ nodeId, startTime }) => `RewardRow-${nodeId}:${startTime}`}
        renderItem={({ item }) => <StakingRewardRow item={item} />}
        renderSectionHeader={({ section }) => (
          <View style={styles.section}>
            <Text role="heading" style={styles.title}>
              {section.title}
            </Text>
          </View>
        )}
        stickySectionHeadersEnabled
        refreshControl={
          <RefreshControl
            refreshing={isRefetchingByUser}
            onRefresh={refetchByUser}
            tintColor={Colors.black}
          />
        }
        style={styles.list}
        testID="StakingRewards-List"
      />
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, overflow: 'hidden', backgroundColor: Colors.white },
  list: { backgroundColor: Colors.white },
  section: {
    paddingVertical: MetricsSizes.regular,
    paddingHorizontal: MetricsSizes.large,
    borderBottomWidth: 1,
    borderColor: Colors.whisper,
    backgroundColor: Colors.white,
  },
  title: { fontFamily: FontFamily.inter.medium },
});
