import { useState } from 'react';
import { creatorText } from '@/lib/creatorText';
import { isSubstring } from '@/lib/isSubstring';
import { isRequestError, isRequestPending } from '@/lib/loadStatus';
import { useSelector } from '@/store/hooks';
import { nftCollectionInitLoadStatusSelector, nftCollectionsSelector } from '@/store/selectors/nft';
import type { SendNFTScreenProps } from '@/types/routes';
import { EScreens } from '@/types/screens';
import { NftRow } from '../NftRow';
import { ChoiceList, ChoiceSearch } from './ChoiceList';

export function ChooseCollection({ navigation }: SendNFTScreenProps<'ChooseCollection'>) {
  const held = useSelector(nftCollectionsSelector);
  const loadStatus = useSelector(nftCollectionInitLoadStatusSelector);
  const [query, setQuery] = useState('');
  const found = held
    .map(({ collection }) => collection)
    .filter(({ name, collection_name }) =>
      [name, collection_name].some((text) => isSubstring(text, query)),
    );
  return (
    <>
      <ChoiceSearch onSearch={(text) => setQuery(text.trim())} />
      <ChoiceList
        data={found}
        isLoading={isRequestPending(loadStatus)}
        hasFailed={isRequestError(loadStatus) && held.length === 0}
        keyExtractor={({ collection_name }) => collection_name}
        renderItem={({ item: { name, collection_name: collectionName, img } }) => (
          <NftRow
            title={creatorText(name)}
            leftTitleMultiline
            image={img}
            onPressHandler={() =>
              navigation.navigate(EScreens.ChooseTemplate, {
                collectionTitle: creatorText(name),
                collectionName,
              })
            }
          />
        )}
      />
    </>
  );
}
