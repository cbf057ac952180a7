import { useEffect, useState } from 'react';
import { StyleSheet } from 'react-native';
import { ErrorMessage } from '@/components/UI/ErrorMessage';
import { SegmentedControlComponent } from '@/components/UI/SegmentedControlComponent';
import { TabScrollView } from '@/components/UI/tabs/TabLists';
import { isRequestError, isRequestPending } from '@/lib/loadStatus';
import { loadCharts } from '@/store/charts/operations';
import { EChartPeriods } from '@/store/charts/periods';
import { useDispatch, useSelector } from '@/store/hooks';
import { activeAssetTokenBaseSelector } from '@/store/selectors/activeAsset';
import { chartForPeriodAndSymbolSelector } from '@/store/selectors/charts';
import { marketPairsBySymbolSelector } from '@/store/selectors/dexMarkets';
import { MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import { SectionTitle } from '../SectionTitle';
import { Graph } from './Graph';
import { GraphHeader } from './GraphHeader';

const periods = Object.values(EChartPeriods);

/** The chart of the active asset's price on the exchange. */
export function PriceChart() {
  const translate = useTranslation();
  const dispatch = useDispatch();
  const { symbol = '' } = useSelector(activeAssetTokenBaseSelector);
  const pairs = useSelector(marketPairsBySymbolSelector(symbol));
  const [pair, setPair] = useState(pairs[0] ?? '');
  const [period, setPeriod] = useState<EChartPeriods>(EChartPeriods.day);
  useEffect(() => {
    dispatch(loadCharts(period, pair));
  }, [dispatch, period, pair]);

  const { data, initStatus } = useSelector(chartForPeriodAndSymbolSelector(period, pair));
  // While the prices of another period or pair load, the previous ones stay visible, but paler.
  const isLoading = data.length === 0 && (!initStatus || isRequestPending(initStatus));
  const [shownData, setShownData] = useState(data);
  if (!isLoading && shownData !== data) setShownData(data);

  return (
    <TabScrollView contentContainerStyle={styles.content} testID="PriceChart">
      <SectionTitle style={styles.title}>{translate('titles.priceChart')}</SectionTitle>
      <GraphHeader period={period} pair={pair} selectPair={setPair} />
      <Graph data={shownData} isStale={isLoading} />
      <SegmentedControlComponent
        values={periods}
        selectedIndex={periods.indexOf(period)}
        onValueChange={(value) => setPeriod(value as EChartPeriods)}
      />
      {isRequestError(initStatus) && (
        <ErrorMessage message={translate('errors.rpcError')} style={styles.error} />
      )}
    </TabScrollView>
  );
}

const styles = StyleSheet.create({
  content: { paddingHorizontal: MetricsSizes.medium, paddingBottom: MetricsSizes.medium },
  title: { marginHorizontal: 0, marginBottom: MetricsSizes.regular },
  error: { marginTop: MetricsSizes.regular },
});
