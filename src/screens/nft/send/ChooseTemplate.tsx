import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import { StyleSheet } from 'react-native';
import { FiltersIcon } from '@/components/Icons/FiltersIcon';
import { ButtonIcon } from '@/components/UI/ButtonIcon';
import { creatorText } from '@/lib/creatorText';
import { isSubstring } from '@/lib/isSubstring';
import { isRequestError, isRequestPending } from '@/lib/loadStatus';
import { inBrowser } from '@/platform/target';
import { useDispatch, useSelector } from '@/store/hooks';
import { loadCollectionItems } from '@/store/nft/collectionDetails';
import { nftCollectionItemsSortedSelector } from '@/store/selectors/nft';
import { Colors, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import type { SendNFTScreenProps } from '@/types/routes';
import { EScreens } from '@/types/screens';
import { FiltersModal, type SheetHandle } from '../FiltersModal';
import { NftRow } from '../NftRow';
import { useSortOptions } from '../useSortOptions';
import { ChoiceList, ChoiceSearch } from './ChoiceList';

export function ChooseTemplate({ route, navigation }: SendNFTScreenProps<'ChooseTemplate'>) {
  const { collectionName } = route.params;
  const translate = useTranslation();
  const dispatch = useDispatch();
  const { list, loadStatus } = useSelector(nftCollectionItemsSortedSelector(collectionName));
  useEffect(() => void dispatch(loadCollectionItems(collectionName)), [dispatch, collectionName]);

  const filters = useRef<SheetHandle>(null);
  const sorting = useSortOptions(collectionName);
  useLayoutEffect(() => {
    const headerRight = () => (
      <ButtonIcon
        icon={<FiltersIcon color={Colors.white} />}
        onPress={() => filters.current?.open()}
        accessibilityLabel={translate('titles.sortBy')}
        style={inBrowser && styles.besideEdge}
      />
    );
    navigation.setOptions({ headerRight });
  }, [navigation, translate]);

  // A new sort order ends the search, although the search field keeps its text.
  const sortKey = sorting.defaultSelectedKey;
  const [search, setSearch] = useState({ query: '', sortKey });
  if (search.sortKey !== sortKey) setSearch({ query: '', sortKey });
  const found = list.filter(({ immutable_data }) =>
    isSubstring(immutable_data.name ?? '', search.query),
  );

  return (
    <>
      <ChoiceSearch onSearch={(query) => setSearch({ query, sortKey })} />
      <ChoiceList
        key={sortKey}
        data={found}
        isLoading={!loadStatus || isRequestPending(loadStatus)}
        hasFailed={isRequestError(loadStatus) && list.length === 0}
        keyExtractor={({ contract, template_id }) => `${contract}:${template_id}`}
        renderItem={({ item: { template_id: templateId, immutable_data } }) => (
          <NftRow
            title={creatorText(immutable_data.name)}
            leftTitleMultiline
            image={immutable_data.image}
            video={immutable_data.video}
            onPressHandler={() =>
              navigation.navigate(EScreens.ChooseAssets, { collectionName, templateId })
            }
          />
        )}
      />
      <FiltersModal ref={filters} {...sorting} />
    </>
  );
}

const styles = StyleSheet.create({ besideEdge: { marginRight: MetricsSizes.medium } });
