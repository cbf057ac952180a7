import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { ErrorMessage } from '@/components/UI/ErrorMessage';
import { useSelector } from '@/store/hooks';
import { hasPricesSelector } from '@/store/selectors/dataAvailability';
import { isStakeOutdatedSelector } from '@/store/selectors/staking';
import { MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import { SectionTitle } from '../SectionTitle';
import { StakingItemRow } from './StakingItemRow';
import { useBalanceRow } from './useBalanceRow';
import { useRewardsRow } from './useRewardsRow';
import { useStakeRow } from './useStakeRow';
import { useUnstakeRow } from './useUnstakeRow';

/**
 * Shows how much of a stakeable coin is available, staked and being unstaked, and what it has
 * earned.
 */
export const StakingSection = memo(function StakingSection({ reload }: { reload: () => void }) {
  const translate = useTranslation();
  const hasFailed = useSelector(isStakeOutdatedSelector);
  const hasPrices = useSelector(hasPricesSelector);
  const rows = {
    balance: useBalanceRow(),
    stake: useStakeRow(),
    rewards: useRewardsRow(),
    unstake: useUnstakeRow(reload),
  };
  return (
    <View testID="Transfers-Stats">
      <SectionTitle>{translate('titles.stats')}</SectionTitle>
      {hasFailed ? (
        <ErrorMessage message={translate('errors.something_went_wrong')} style={styles.error} />
      ) : (
        Object.entries(rows).map(([key, row]) => (
          <StakingItemRow key={key} {...row} rightTitle={hasPrices ? row.rightTitle : undefined} />
        ))
      )}
    </View>
  );
});

const styles = StyleSheet.create({
  error: { marginTop: MetricsSizes.regular, marginHorizontal: MetricsSizes.large },
});
