import { FlashList, type FlashListRef, type ListRenderItemInfo } from '@shopify/flash-list';
import { useCallback, useDeferredValue, useEffect, useMemo, useRef } from 'react';
import { ActivityIndicator, StyleSheet } from 'react-native';
import { isTokenFound } from '@/components/tokens/isTokenFound';
import { noScrollAnchoring } from '@/components/UI/noScrollAnchoring';
import { OutdatedNotice } from '@/components/UI/OutdatedNotice';
import { RefreshControl } from '@/components/UI/RefreshControl';
import { TOKENS_UPDATE_INTERVAL, useKeepUpToDate } from '@/hooks/useKeepUpToDate';
import { useRefreshByUserWithAbort } from '@/hooks/useRefreshByUserWithAbort';
import { isRequestError } from '@/lib/loadStatus';
import { keyboardDismissMode } from '@/platform/input/keyboardDismissMode';
import { W_HEIGHT } from '@/platform/layout/constants';
import { useDispatch, useSelector } from '@/store/hooks';
import { createSelector } from '@/store/selectors/createSelector';
import {
  divideTokensByRisk,
  type MarketTokenRecord,
  marketsTokensSelector,
} from '@/store/selectors/marketTokens';
import { getAllTokens, loadMarketsAndAssets } from '@/store/tokens/operations';
import { Colors, MetricsSizes } from '@/theme/theme';
import { MarketToken } from './MarketToken';

const lowRiskTokensSelector = createSelector(
  [marketsTokensSelector],
  (tokens) => divideTokensByRisk(tokens).lowRiskTokens,
);

const keyOf = ({ name, symbol, contract }: MarketTokenRecord) => `${name}-${symbol}-${contract}`;
/** The largest possible number of visible rows: each is at least 70 points high. */
const ROWS_IN_VIEW = Math.ceil(W_HEIGHT / 70);

function updateMarketsAndAssets() {
  const isUpdate = true;
  return loadMarketsAndAssets(isUpdate);
}

function useTokensKeepUpToDate(): void {
  const dispatch = useDispatch();
  const isActive = true;
  useKeepUpToDate(TOKENS_UPDATE_INTERVAL, () => dispatch(updateMarketsAndAssets()), isActive);
}

/**
 * Lists the tokens that match the query. Tokens that are traded too little for a meaningful price
 * are left out.
 */
export function TokenList({ query, testID }: { query: string; testID: string }) {
  const dispatch = useDispatch();
  const tokens = useSelector(lowRiskTokensSelector);
  const hasFailed = isRequestError(useSelector((state) => state.tokens.lastStatus));
  const found = useMemo(
    () => (query ? tokens.filter((token) => isTokenFound(token, query)) : tokens),
    [tokens, query],
  );
  // After each typed letter, the visible rows are rendered immediately. The rows below them, which the
  // list prepares for scrolling, are rendered later, so that typing stays smooth.
  const isNewSearch = useDeferredValue(query) !== query;
  const renderToken = useCallback(
    ({ item, index }: ListRenderItemInfo<MarketTokenRecord>) => (
      <MarketToken token={item} canRenderLater={isNewSearch && index >= ROWS_IN_VIEW} />
    ),
    [isNewSearch],
  );
  useTokensKeepUpToDate();
  const { isRefetchingByUser, refetchByUser } = useRefreshByUserWithAbort(() =>
    dispatch(getAllTokens()),
  );

  const list = useRef<FlashListRef<MarketTokenRecord>>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each search starts at the top
  useEffect(() => {
    list.current?.scrollToOffset({ offset: 0, animated: false });
  }, [query]);

  const isLoading = useSelector(({ tokens }) => tokens.all.length === 0 && !tokens.lastStatus);
  return (
    <>
      <FlashList
        ref={list}
        data={found}
        keyExtractor={keyOf}
        renderItem={renderToken}
        maintainVisibleContentPosition={noScrollAnchoring}
        keyboardDismissMode={keyboardDismissMode}
        keyboardShouldPersistTaps="handled"
        refreshControl={
          <RefreshControl refreshing={isRefetchingByUser} onRefresh={refetchByUser} />
        }
        ListEmptyComponent={
          isLoading ? <ActivityIndicator color={Colors.gray} style={styles.spinner} /> : null
        }
        testID={testID}
      />
      <OutdatedNotice
        isOutdated={hasFailed}
        reload={() => dispatch(updateMarketsAndAssets())}
        testID="Markets-RefreshNotice"
      />
    </>
  );
}

const styles = StyleSheet.create({ spinner: { marginTop: MetricsSizes.extraHuge } });
