/*
 * Builds the sort options of a collection from a fixed table. Each option joins a translated title
 * to a function that puts its sort and order into the store, and the stored pair comes back as the
 * key of the selected option. That key and the keys of the options must be built in the same way,
 * or no option would match the stored choice.
 */
import { useDispatch, useSelector } from '@/store/hooks';
import { setCollectionItemsSortActionCreator } from '@/store/nft/actions';
import { nftCollectionItemsSortAndOrderSelector } from '@/store/selectors/nft';
import { useTranslation } from '@/translations/translate';
import { EOrderTypes, ESortTypes } from '@/types/enums';

export interface NftSortOption {
  key: string;
  /** The translated title. */
  title: string;
  applySort: () => void;
}

/**
 * The order of the rows is the order of the options. `as const` makes each row a tuple, so that
 * the title, the sort and the order keep their own types when `config` takes them apart.
 */
const sorts = [
  ['filters.priceLowToHigh', ESortTypes.Price, EOrderTypes.asc],
  ['filters.priceHighToLow', ESortTypes.Price, EOrderTypes.desc],
  ['filters.alphaAtoZ', ESortTypes.Alphabetical, EOrderTypes.asc],
  ['filters.alphaZtoA', ESortTypes.Alphabetical, EOrderTypes.desc],
  ['filters.assetIdLowToHigh', ESortTypes.Id, EOrderTypes.asc],
  ['filters.assetIdHighToLow', ESortTypes.Id, EOrderTypes.desc],
] as const;

/**
 * Returns the props of a `FiltersModal` that sorts this collection's items on every screen that
 * lists them.
 */
export function useSortOptions(collectionName: string) {
  const translate = useTranslation();
  const dispatch = useDispatch();
  const stored = useSelector(nftCollectionItemsSortAndOrderSelector(collectionName));
  const config = sorts.map(
    ([title, sort, order]): NftSortOption => ({
      key: `${sort}:${order}`,
      title: translate(title),
      applySort: () =>
        dispatch(setCollectionItemsSortActionCreator({ collectionName, sort, order })),
    }),
  );
  return { config, defaultSelectedKey: `${stored.sort}:${stored.order}` };
}
