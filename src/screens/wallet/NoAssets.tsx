import { StyleSheet, View } from 'react-native';
import { Button, EButtonTheme } from '@/components/UI/Button';
import { LoadFailure } from '@/components/UI/LoadFailure';
import { Skeleton, SkeletonGroup } from '@/components/UI/Skeleton';
import { isRequestError } from '@/lib/loadStatus';
import { useSelector } from '@/store/hooks';
import { hasBalancesSelector } from '@/store/selectors/dataAvailability';
import { tokensLoadStatusSelector } from '@/store/selectors/heldAssets';
import { MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';

interface Props {
  reload: () => void;
  showAll: () => void;
}

/**
 * Replaces the list of assets while they are loading, after loading has failed, or when all are
 * hidden because they are zero.
 */
export function NoAssets({ reload, showAll }: Props) {
  const translate = useTranslation();
  const hasBalances = useSelector(hasBalancesSelector);
  const hasFailed = isRequestError(useSelector(tokensLoadStatusSelector));

  if (hasBalances) {
    return (
      <View style={styles.message}>
        <Button
          title={translate('buttons.showBalanceTokens')}
          theme={EButtonTheme.darkOutline}
          onPress={showAll}
        />
      </View>
    );
  }
  if (!hasFailed) return <LoadingRows />;
  return <LoadFailure reload={reload} testID="AssetsList-Failure" />;
}

const SKELETON_TITLE_WIDTHS = [96, 64, 120, 80, 104, 72];

const LoadingRows = () => (
  <SkeletonGroup aria-busy testID="AssetsList-Loading">
    {SKELETON_TITLE_WIDTHS.map((width) => (
      <View key={width} style={styles.row}>
        <Skeleton width={40} height={40} style={styles.icon} />
        <View style={styles.texts}>
          <Skeleton width={width} height={14} />
          <Skeleton width={48} height={12} />
        </View>
        <View style={[styles.texts, styles.right]}>
          <Skeleton width={72} height={14} />
          <Skeleton width={width * 0.7} height={12} />
        </View>
      </View>
    ))}
  </SkeletonGroup>
);

const styles = StyleSheet.create({
  message: {
    alignItems: 'center',
    paddingTop: MetricsSizes.extraHuge,
    paddingHorizontal: MetricsSizes.extraHuge,
  },
  // The height is that of a row in the list.
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    height: 74,
    marginHorizontal: MetricsSizes.large,
  },
  icon: { marginRight: MetricsSizes.regular, borderRadius: 20 },
  texts: { flex: 1, gap: MetricsSizes.small },
  right: { alignItems: 'flex-end' },
});
