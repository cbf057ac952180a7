import { useNavigation } from '@react-navigation/native';
import { memo, useCallback, useLayoutEffect, useMemo } from 'react';
import { StyleSheet } from 'react-native';
import { EmptyCollections } from '@/components/nft/EmptyCollections';
import { NftListItem, nftGrid } from '@/components/nft/NftListItem';
import { Text } from '@/components/UI/Text';
import { TabFlashList } from '@/components/UI/tabs/TabLists';
import { useFocusedTab } from '@/components/UI/tabs/tabsContext';
import { TOKENS_UPDATE_INTERVAL, useKeepUpToDate } from '@/hooks/useKeepUpToDate';
import { useLocalPagination } from '@/hooks/useLocalPagination';
import { isRequestError, isRequestPending } from '@/lib/loadStatus';
import { displayNumberAsAsset } from '@/lib/numbers/display';
import { useDispatch, useSelector } from '@/store/hooks';
import { setNFTActiveCollectionActionCreator } from '@/store/nft/actions';
import { NFT_COLLECTIONS_LOAD_LIMIT } from '@/store/nft/limits';
import { loadNFTCollections, loadNFTInventory } from '@/store/nft/operations';
import { nftCollectionWithStatusesSelector } from '@/store/selectors/nft';
import type { NftCollectionPrice, PricedNftCollection } from '@/store/selectors/nftPrices';
import { Colors, FontFamily, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import type { NftCollectionRecord } from '@/types/nft';
import type { WalletScreenProps } from '@/types/routes';
import { EScreens } from '@/types/screens';
import { EWalletRoutes } from './walletTabs';

const keyOf = ({ collection }: PricedNftCollection) =>
  `${collection.contract}:${collection.collection_name}`;

const renderCollection = ({ item, index }: { item: PricedNftCollection; index: number }) => (
  <NftCollectionItem
    collection={item.collection}
    assetsCount={Number(item.assets)}
    price={item.price}
    isEven={index % 2 === 1}
  />
);

/**
 * Lists the collections of which the account holds NFTs, and keeps them current while the list is
 * shown.
 */
export function NftCollections() {
  const translate = useTranslation();
  const dispatch = useDispatch();
  const { collections, initLoadStatus, updateStatus } = useSelector(
    nftCollectionWithStatusesSelector,
  );
  const load = useCallback(
    (isUpdate = false) => {
      dispatch(loadNFTCollections(isUpdate));
      dispatch(loadNFTInventory(isUpdate));
    },
    [dispatch],
  );
  // With `useEffect` the list would first say that the user has no collections.
  useLayoutEffect(() => load(), [load]);
  useKeepUpToDate(TOKENS_UPDATE_INTERVAL, () => load(true), useFocusedTab() === EWalletRoutes.nfts);

  const { items, onEndReached } = useLocalPagination({
    allItems: collections,
    limit: NFT_COLLECTIONS_LOAD_LIMIT,
    initialLoadStatus: initLoadStatus,
    autoRefreshLoadStatus: updateStatus,
  });
  // New data appear in `items` only when a load status or the number of collections changes. The prices
  // arrive without such a change, so only the length of `items` is used.
  const shown = useMemo(() => collections.slice(0, items.length), [collections, items.length]);

  return (
    <TabFlashList
      {...nftGrid}
      data={shown}
      keyExtractor={keyOf}
      renderItem={renderCollection}
      onEndReached={onEndReached}
      refreshing={isRequestPending(initLoadStatus)}
      onRefresh={() => load()}
      ListHeaderComponent={
        <Text role="heading" style={styles.title}>
          {translate('titles.collections')}
        </Text>
      }
      ListEmptyComponent={<EmptyCollections hasFailed={isRequestError(initLoadStatus)} />}
      contentContainerStyle={styles.content}
      testID="NftCollections"
    />
  );
}

interface ItemProps {
  collection: NftCollectionRecord;
  assetsCount: number;
  /** True for the right-hand card of a row. */
  isEven: boolean;
  price?: NftCollectionPrice;
}

const NftCollectionItem = memo(function NftCollectionItem(props: ItemProps) {
  const { collection, assetsCount, isEven, price } = props;
  const translate = useTranslation();
  const dispatch = useDispatch();
  const navigation = useNavigation<WalletScreenProps<'WalletMain'>['navigation']>();
  function open() {
    if (!navigation.isFocused()) return;
    dispatch(setNFTActiveCollectionActionCreator(collection.collection_name));
    navigation.navigate(EScreens.NFTCollectionDetails);
  }
  return (
    <NftListItem
      title={collection.name || collection.collection_name}
      desc={price ? displayNumberAsAsset(price.amount, price.symbol, price.precision, true) : '—'}
      subtitle={translate('item', { count: assetsCount })}
      img={collection.img}
      isEven={isEven}
      onPress={open}
    />
  );
});

const styles = StyleSheet.create({
  content: { paddingBottom: MetricsSizes.regular },
  title: {
    marginVertical: MetricsSizes.medium,
    marginHorizontal: MetricsSizes.large,
    fontFamily: FontFamily.inter.semiBold,
    fontSize: FontSize.medium,
    lineHeight: LineHeight.large,
    color: Colors.eerieBlack,
  },
});
