import { useEffect, useMemo, useRef, useState } from 'react';
import { CollapsibleTabs } from '@/components/UI/tabs/CollapsibleTabs';
import { useStatusBar } from '@/hooks/useStatusBar';
import { creatorText } from '@/lib/creatorText';
import { HEADER_MIN_HEIGHT } from '@/platform/layout/constants';
import { layoutHelper } from '@/platform/layout/layoutHelper';
import { currentAuthSelector } from '@/services/accounts/accountSelectors';
import { useDispatch, useSelector } from '@/store/hooks';
import { loadCollectionDetails } from '@/store/nft/collectionDetails';
import { nftActiveCollectionSelector } from '@/store/selectors/nft';
import { useTranslation } from '@/translations/translate';
import { FiltersModal, type SheetHandle } from '../FiltersModal';
import { useSortOptions } from '../useSortOptions';
import { Activity } from './Activity';
import { ECollectionDetailsTabs } from './collectionTabs';
import { Items } from './Items';
import { PinnedHeader } from './PinnedHeader';
import { IMAGE_END, ScrollHeader } from './ScrollHeader';

/**
 * The page of the active collection: the account's items in it, and the sales in which the account
 * took part.
 */
export function CollectionDetails() {
  useStatusBar('dark-content');
  const translate = useTranslation();
  const dispatch = useDispatch();
  const active = useSelector(nftActiveCollectionSelector);
  // The collection stays on screen after its last NFT has been sent, and after a switch to an
  // account without any.
  const [collection] = useState(active);
  const name = collection.collection_name ?? '';
  const title = creatorText(collection.name || name);
  const actor = useSelector((state) => currentAuthSelector(state)?.actor);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each account has items of its own
  useEffect(() => void dispatch(loadCollectionDetails(name)), [dispatch, name, actor, active]);

  const filters = useRef<SheetHandle>(null);
  // This estimate is used until the title has been measured.
  const [titleEnd, setTitleEnd] = useState(IMAGE_END + 30);
  const tabs = useMemo(
    () => [
      {
        name: ECollectionDetailsTabs.items,
        label: translate('items'),
        content: <Items collectionName={name} />,
      },
      {
        name: ECollectionDetailsTabs.activity,
        label: translate('activity'),
        content: <Activity collectionName={name} />,
      },
    ],
    [translate, name],
  );

  return (
    <>
      <CollapsibleTabs
        tabs={tabs}
        header={<ScrollHeader collection={collection} title={title} onTitleEnd={setTitleEnd} />}
        estimatedHeaderHeight={layoutHelper.getCollectionDetailsHeaderHeight()}
        minHeaderHeight={HEADER_MIN_HEIGHT}
      >
        <PinnedHeader
          title={title}
          titleEnd={titleEnd}
          openFilters={() => filters.current?.open()}
        />
      </CollapsibleTabs>
      <FiltersModal ref={filters} {...useSortOptions(name)} topOffset={212} />
    </>
  );
}
