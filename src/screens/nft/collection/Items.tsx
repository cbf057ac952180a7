import { useNavigation } from '@react-navigation/native';
import { memo, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { EmptyCollections } from '@/components/nft/EmptyCollections';
import { NftListItem, nftGrid } from '@/components/nft/NftListItem';
import { TabFlashList } from '@/components/UI/tabs/TabLists';
import { useScrollFocusedTab } from '@/components/UI/tabs/useScrollFocusedTab';
import { useLocalPagination } from '@/hooks/useLocalPagination';
import { isRequestError, isRequestPending } from '@/lib/loadStatus';
import { useDispatch, useSelector } from '@/store/hooks';
import { setNFTActiveTemplateActionCreator } from '@/store/nft/actions';
import { loadCollectionItems } from '@/store/nft/collectionDetails';
import { NFT_TEMPLATES_DISPLAY_LIMIT } from '@/store/nft/limits';
import { nftCollectionItemsSortedSelector } from '@/store/selectors/nft';
import { MetricsSizes } from '@/theme/theme';
import type { NftTemplateRecord } from '@/types/nft';
import type { WalletScreenProps } from '@/types/routes';
import { EScreens } from '@/types/screens';
import { ListSpinner } from '../ListSpinner';
import { priceText } from '../templatePrice';

const keyOf = ({ contract, template_id }: NftTemplateRecord) => `${contract}:${template_id}`;

const renderTemplate = ({ item, index }: { item: NftTemplateRecord; index: number }) => (
  <TemplateCard template={item} isEven={index % 2 === 1} />
);

/** Lists the templates of which the account holds assets, in the chosen order. */
export function Items({ collectionName }: { collectionName: string }) {
  const dispatch = useDispatch();
  const { list, loadStatus, updateStatus, sort, order } = useSelector(
    nftCollectionItemsSortedSelector(collectionName),
  );
  const { items, onEndReached } = useLocalPagination({
    allItems: list,
    limit: NFT_TEMPLATES_DISPLAY_LIMIT,
    initialLoadStatus: loadStatus,
    refreshStatus: updateStatus,
    sort,
    order,
  });
  const { toFirstRow } = useScrollFocusedTab();
  // biome-ignore lint/correctness/useExhaustiveDependencies: after a new order the list starts at its top
  useEffect(toFirstRow, [sort, order]);

  // While there is no status, the load is about to begin.
  const isLoading = !loadStatus || isRequestPending(loadStatus);
  return (
    <TabFlashList
      {...nftGrid}
      data={items}
      keyExtractor={keyOf}
      renderItem={renderTemplate}
      onEndReached={onEndReached}
      refreshing={isRequestPending(updateStatus)}
      onRefresh={() => dispatch(loadCollectionItems(collectionName, true))}
      ListHeaderComponent={gap}
      ListFooterComponent={gap}
      ListEmptyComponent={
        isLoading ? ListSpinner : <EmptyCollections hasFailed={isRequestError(loadStatus)} />
      }
      testID="NftCollection-Items"
    />
  );
}

interface CardProps {
  template: NftTemplateRecord;
  /** True for the right-hand card of a row. */
  isEven: boolean;
}

const TemplateCard = memo(function TemplateCard({ template, isEven }: CardProps) {
  const dispatch = useDispatch();
  const navigation = useNavigation<WalletScreenProps<'NFTCollectionDetails'>['navigation']>();
  const { name, image, video } = template.immutable_data;
  const trimMantissa = true;
  function open() {
    if (!navigation.isFocused()) return;
    dispatch(setNFTActiveTemplateActionCreator(template.template_id));
    navigation.navigate(EScreens.NFTTemplate);
  }
  return (
    <NftListItem
      title={name}
      subtitle={priceText(template.price, trimMantissa)}
      img={image}
      video={video}
      isEven={isEven}
      onPress={open}
    />
  );
});

const styles = StyleSheet.create({ gap: { height: MetricsSizes.medium } });
const gap = <View style={styles.gap} />;
