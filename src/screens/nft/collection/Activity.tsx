import { StyleSheet } from 'react-native';
import { EmptyList } from '@/components/UI/EmptyList';
import { TabFlashList } from '@/components/UI/tabs/TabLists';
import { useThrottle } from '@/hooks/useThrottle';
import { isRequestError, isRequestPending } from '@/lib/loadStatus';
import { useDispatch, useSelector } from '@/store/hooks';
import { loadMoreCollectionActivity } from '@/store/nft/collectionDetails';
import { nftCollectionActivitySelector } from '@/store/selectors/nft';
import { useTranslation } from '@/translations/translate';
import type { NftSaleRecord } from '@/types/nft';
import { ListSpinner } from '../ListSpinner';
import { ENFTHistoryActions, NftHistoryItem } from '../NftHistoryItem';

/** The minimum time between two requests for older sales, in milliseconds. */
const COLLECTION_ACTIVITY_THROTTLE = 500;

const keyOf = ({ sale_id, offer_id, created_at_time }: NftSaleRecord) =>
  `ActivityItem-${sale_id}:${offer_id}:${created_at_time}`;

function renderSale({ item: { assets, price, created_at_time } }: { item: NftSaleRecord }) {
  const { name, image } = assets[0]?.template?.immutable_data ?? {};
  return (
    <NftHistoryItem
      // Each row says for how much the NFT was sold, even if this account has bought it.
      action={ENFTHistoryActions.sold}
      title={name}
      image={image}
      date={created_at_time}
      price={price.amount}
      token={{ symbol: price.token_symbol, precision: price.token_precision }}
    />
  );
}

/** Lists the collection's sales in which the account took part, newest first. */
export function Activity({ collectionName }: { collectionName: string }) {
  const translate = useTranslation();
  const dispatch = useDispatch();
  const { list, updateStatus, loadMoreStatus } = useSelector((state) =>
    nftCollectionActivitySelector(state, collectionName),
  );
  const isRefreshing = isRequestPending(updateStatus);
  const isLoadingMore = isRequestPending(loadMoreStatus);
  const loadMore = useThrottle(() => {
    if (!isLoadingMore) dispatch(loadMoreCollectionActivity(collectionName));
  }, COLLECTION_ACTIVITY_THROTTLE);

  return (
    <TabFlashList
      data={list}
      keyExtractor={keyOf}
      renderItem={renderSale}
      onEndReached={list?.length ? loadMore : undefined}
      onEndReachedThreshold={0.5}
      refreshing={isRefreshing}
      onRefresh={() => dispatch(loadMoreCollectionActivity(collectionName, true))}
      ListFooterComponent={isLoadingMore ? ListSpinner : null}
      ListEmptyComponent={
        isRefreshing ? null : (
          <EmptyList
            title={translate(
              isRequestError(updateStatus) ? 'errors.rpcError' : 'titles.noActivityYet',
            )}
            wrapperStyle={styles.empty}
          />
        )
      }
      testID="NftCollection-Activity"
    />
  );
}

const styles = StyleSheet.create({ empty: { height: 'auto', paddingTop: 0 } });
